// Knows all wild nodes: the nearest free one of a kind, and where the revealed land ends.
#pragma once
#include "engine/core/event.h"
#include "game/map/wild_mine.h"

namespace Orbek {

struct Grld {
  int _index_x = 0, _index_z = 0;
};

class WMMgr : public Singleton<WMMgr> {
public:
  using Nodes = std::vector<Ref<WildMine>>;

  // The nearest that nobody is after. A zero point stands for the gate.
  WildMine* GetWildMine(WildMinesType kind, vec3 point) const;
  bool IsCollection(WildMinesType kind) const { return GetWildMine(kind, vec3(0)); } // there is one
  int Left(WildMinesType kind) const;                                                // also those that are taken
  const std::vector<Grld>& GetNullGrld(); // the border of the land that one can see and walk on
  const Nodes& Of(WildMinesType kind) const;

  // Static, so that listeners need not wait for the chapter.
  inline static Event<WildMine&> OnStroke; // before it counts
  inline static Event<WildMine&> OnUsedUp; // by that stroke

  // ---- the nodes' side ----
  void Register(WildMine& node, bool onTheEdge); // of the revealed land
  void Remove(WildMine& node);
  void WaitFor(WildMine& node) { waiting_.push_back(&node); } // to grow back
  static bool GetIsCreate(int x, int z);                      // not gone for good
  void LandChanged() { borderKnown_ = false; }
  void ResRecover();    // the lighthouse sees farther now
  void SetAllResShow(); // the wall has changed

  void OnFrame() override;

private:
  std::array<Nodes, 7> kinds_;
  Nodes res_pro_rebirth, waiting_; // on the edge; used up
  std::vector<Grld> border_;
  bool borderKnown_ = false;
};

} // namespace Orbek
