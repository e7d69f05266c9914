/*
 * Paints circles of light round the shining buildings into a picture, and fades the darkness with
 * day and night. The two don't depend on each other: events of shining buildings repaint the whole
 * picture, while the day clock only sets a goal and a speed that OnFrame follows. Both end in the
 * same material, reached through Look.
 */
#include "game/map/fow_mgr.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_mgr.h"
#include "game/state/day_clock.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/building_kind.h"
#include "game/tables/constants.h"
#include "game/tables/defence_tables.h"

namespace Orbek {
COMPONENT(FOWMgr)

void FOWMgr::OnInit() {
  gradientFactor = Const_DataGetter::Data().NightExceFactor;
  const auto follow = [this](const BuildingBase& light) {
    if (KindOf(light.m_BuildFunType()).shines) BeginRender();
  };
  BuildingMgr::OnBuildCreatOrUpLevelCallBack.Listen(*this, [=](BuildFunType, BuildingBase& light) { follow(light); });
  BuildingMgr::OnBuildMoveCallBack.Listen(*this, [=](BuildingBase& light, vec3) { follow(light); });
  BuildingMgr::OnBuildDesCallBack.Listen(*this, follow);
  BeginRender();
  // Starts clear, so a game that begins at night glides into the dark from here.
  SetUnexploredAlpha(0);
  const auto turn = [this](bool day, float speed) {
    wanted_ = day ? 0 : Const_DataGetter::Data().NightFactor;
    speed_ = speed;
  };
  turn(GMData::Data().mDayData.isDayOrNight, .3f);
  DayClock::turned.Listen(*this, [=](bool day) { turn(day, day ? .8f : .2f); });
}

void FOWMgr::BeginRender() {
  std::vector<uint8_t> rgba(size_t(textureSize) * textureSize * 4);
  const auto light = [&](const BuildingBase& building, int texels) {
    // 800 texels over 100 units make 8 a unit, with the world's origin in the middle of the
    // picture: x = 10 lands on texel 480. The radius is in texels already and isn't scaled.
    const vec3 at = building.Where().Position() * (float(textureSize) / Extent) + textureSize / 2.f;
    PaintCircle(rgba, textureSize, {at.x, at.z}, float(texels), gradientFactor);
  };
  for (const auto& building : BuildingMgr::Ins().m_AllBuilds) {
    const BuildFunType kind = building->m_BuildFunType();
    if (!KindOf(kind).shines) continue;
    // A lighthouse without level data gets no circle.
    if (kind != BuildFunType::LightHouse)
      light(*building, DefenseTower_DataGetter::GetDataBySameID(building->g_BuildID(), building->g_BuildLevel() - 1)
                           .illuminateRange);
    else if (const auto* level = building->g_DataLvInfo()) light(*building, level->SafetyDistance);
  }

  auto picture = std::make_shared<Picture>();
  picture->Set(ivec2(textureSize), rgba);
  Look().Set("_MainTex", std::move(picture));
}

void FOWMgr::PaintCircle(std::vector<uint8_t>& rgba, int size, vec2 middle, float radius, float gradient) {
  // Cut to the picture, so a circle that reaches over the edge doesn't write outside the array.
  const ivec2 from = glm::max(ivec2(RoundEven(middle.x - radius), RoundEven(middle.y - radius)), ivec2(0));
  const ivec2 to = glm::min(ivec2(RoundEven(middle.x + radius), RoundEven(middle.y + radius)), ivec2(size));
  const vec2 center(RoundEven(middle.x), RoundEven(middle.y));
  for (int z = from.y; z < to.y; ++z)
    for (int x = from.x; x < to.x; ++x) {
      const float distance = glm::length(vec2(x, z) - center);
      if (distance >= radius) continue;
      const float soft = std::max(gradient, 1e-4f);
      // With radius 100 and gradient 0.3 the light is full up to a distance of 70, about half at
      // 85 and gone at 100. The lower bound on "soft" prevents a division by zero.
      const float light = std::clamp((1 - distance / radius) / soft, 0.f, 1.f) * 255;
      uint8_t& red = rgba[(size_t(z) * size_t(size) + size_t(x)) * 4];
      // Overlapping circles don't add up: 150 and 40 stay 150. But a texel that already has 200 or
      // more becomes 255 as soon as another circle covers it.
      red = red >= 200 ? 255 : std::max(red, uint8_t(light));
    }
}

// ---- how dark it is ----

Material& FOWMgr::Look() { return Object().GetOrAdd<Darkness>().OwnMaterial(); }
float FOWMgr::UnexploredAlpha() { return Look().Color("_Unexplored").a; }
void FOWMgr::SetUnexploredAlpha(float alpha) { Look().Set("_Unexplored", vec4(0, 0, 0, alpha)); }

void FOWMgr::OnFrame() {
  const float now = UnexploredAlpha();
  // The speed is per second, so the pace doesn't depend on the frame rate. Once the goal is
  // reached the material is left alone.
  if (now != wanted_) SetUnexploredAlpha(MoveTowards(now, wanted_, speed_ * World::Get().clock.Delta()));
}

} // namespace Orbek
