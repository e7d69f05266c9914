// How much of the island the lighthouse shows: revealed cells, clouds, walkable ground, and where the camera may go.
#pragma once
#include "engine/world/ground.h"
#include "game/framework/singleton.h"
#include "game/map/grid_map_data.h"

namespace Orbek {

// Lies on the clouds' object.
class MapViewMgr : public Singleton<MapViewMgr> {
public:
  // What a level of the lighthouse grants, in the order of its calls:
  void Init(vec3 centerPos); // where it stands
  void SetViewDistance(int viewDistance, float yunViewDistance, int creatDistance);
  void SetSafetyDistance(int safetyDistance, float yunSafetyDistance);
  void SetMoveDistance(const std::vector<int>& distances); // left, right, top, bottom
  // The building ground alone, after the wall has grown.
  void SetGrid(int creatDistance);

  float g_MaxSafetyDistance() const { return maxSafetyDistance_; } // radius of the revealed land
  MapGrid* g_CenterGrid() const { return m_CenterGrid; }
  vec3 g_CenterPos() const { return m_CenterPos; }
  float g_CurrViewDistance() const { return m_CurrViewDistance; }
  bool IsClear(vec3 point) const; // no clouds hide what lies there
  void OnFrame() override;

private:
  static constexpr int m_OffsetDistance = 8; // cells on top of the lighthouse's own
  struct Size {                              // glides to its target within a second
    float now = 0, target = 0, speed = 0;
    void Aim(float to) { target = to, speed = std::abs(now - to); }
    bool Glide(float seconds); // false when it is there
  };
  void SetWalkable();
  float Clear() const; // radius without clouds
  MapGrid* m_CenterGrid = nullptr;
  vec3 m_CenterPos{0};
  float m_CurrViewDistance = 0, maxSafetyDistance_ = 0;
  Size view_, safety_;
};

} // namespace Orbek
