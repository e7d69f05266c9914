// The darkness over the island: clear round the lighthouse and the defence towers, darker by night.
#pragma once
#include "engine/world/ground.h"
#include "game/framework/singleton.h"

namespace Orbek {

// Lies on the object of the darkness. The picture is painted anew only when a light comes, moves or goes.
class FOWMgr : public Singleton<FOWMgr> {
public:
  static constexpr int textureSize = 800; // texels
  static constexpr float Extent = 100;    // units that they cover
  float gradientFactor = 0.3f;            // soft part of a circle's radius

  void OnInit();
  void BeginRender(); // paints the picture anew
  // How dark it is where no light reaches, from 0. Day and night turn it.
  float UnexploredAlpha();
  void SetUnexploredAlpha(float alpha);

  void OnFrame() override;

  // Paints one circle into the picture's red: full inside, fading towards the edge, the brighter value stays.
  static void PaintCircle(std::vector<uint8_t>& rgba, int size, vec2 middle, float radius, float gradient);

private:
  Material& Look();
  float wanted_ = 0, speed_ = 0; // the darkness that it glides to, and how much a second
};

} // namespace Orbek
