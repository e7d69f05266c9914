// Knows all wild nodes: the nearest free one of a kind, and where the revealed land ends.
#pragma once
#include "game/map/wild_mine.h"

namespace Orbek {

struct Grld {
  int _index_x = 0, _index_z = 0;
};

class WMMgr : public Singleton<WMMgr> {
public:
  using Nodes = std::vector<Ref<WildMine>>;

  // The nearest that nobody has claimed; it is claimed now. A zero point stands for the gate.
  WildMine* GetWildMine(WildMinesType kind, vec3 point);
  bool IsCollection(WildMinesType kind) const; // there is one
  std::vector<Grld> GetNullGrld();             // the border of the revealed land
  const Nodes& Of(WildMinesType kind) const { return kinds_[size_t(kind)]; }

  // ---- the nodes' side ----
  void Register(WildMine& node, bool growsBack);
  void Remove(WildMine& node);
  bool GetIsCreate(int x, int z) const; // not gone for good
  void SetCenterPos(int x, int z);      // looks at this cell and its neighbours in one of the next frames
  void WmMsgIsCanColle(WildMine& node, bool isRepetition);
  void ResRecover();    // a level of the lighthouse is done
  void SetAllResShow(); // the wall has changed

  void OnFrame() override;

private:
  WildMine* Nearest(WildMinesType kind, vec3 point) const;
  std::array<Nodes, 7> kinds_;
  Nodes res_pro_rebirth;
};

} // namespace Orbek
