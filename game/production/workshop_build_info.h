// A building where villagers work inside. A new trade gives its formulas and what is special about its cycle.
#pragma once
#include "game/production/crew.h"
#include "game/production/production_build_info.h"

namespace Orbek {

class WorkshopBuildInfo : public ProductionBuildInfo {
public:
  virtual std::vector<float> PhaseTimes() const { return {GetCurCDTime()}; } // seconds
  // Whether a cycle may begin here. It pays what it needs. Asked again and again while it says no.
  virtual bool Begin(Crew::Hand&, WorkPlace&) { return true; }
  virtual void Finish(vec3 at, int workers); // the cycle is done
  virtual void OnPhase(int /*place*/) {}     // another phase has begun there, or the work goes on
  virtual void OnBreak(int /*place*/) {}
  // Whether the crew may leave for this need.
  virtual bool LetsGo(RestType) const { return true; }

  float SongAdds(const WorkSong& song) const override { return song.harvest * song.speed; }
  void MsgAdv(AdvAllType kind, bool ended) override;
  int g_Trouble() const override;
  void Check(ContentCheck& check) override;
};

} // namespace Orbek
