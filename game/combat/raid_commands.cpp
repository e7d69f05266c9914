// Raids for scripts.
#include "engine/core/random.h"
#include "game/buildings/build_info_base.h"
#include "game/buildings/building_mgr.h"
#include "game/combat/defense_tower.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_box_award.h"
#include "game/combat/monster_controller.h"
#include "game/combat/sea_rover.h"
#include "game/combat/soldier_camp_build.h"
#include "game/framework/raycast_mgr.h"
#include "game/scene/gm_wall.h"
#include "game/start/game_command.h"
#include "game/state/day_clock.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_mgr.h"

namespace Orbek {

// SeaRover::ToNight still decides whether a raid begins; this only clears what would hold it back,
// so the sail, the warning and the landing take their usual course.
GAME_COMMAND(raid, "[WAVE]", "it is dusk, a sail comes up, and in 12 seconds they land, if a watchtower stands") {
  if (!GMData::Data().mDayData.isDayOrNight) DayClock::Ins().DaySetting(0); // everybody is up again
  PlayerDataMgr::SetCurGuideRate(GuideStep::guideOver);
  PlayerDataMgr::GetGuideRateDic()[int(GuideStep::Build_Tower)] = true;
  MonsterController::Ins().Init();
  SeaRoverSave& raid = PlayerDataMgr::GetSeaRoverSave();
  // atoi gives 0 for an empty or unreadable argument, and then the wave stays as it was.
  if (const int wave = std::atoi(arguments.c_str())) raid.InvadeBoNum = wave;
  // ToNight lowers this by one and goes on at 0, so 1 means this very dusk. A duskDay of -1
  // matches no day, so today's dusk counts even if it was counted before.
  raid.intervalDay = 1;
  raid.duskDay = -1;
  DayData& day = GMData::Data().mDayData;
  day.dayNum = std::max(SeaRover::QuietNights(), day.dayNum);
  DayClock::Ins().DaySetting(12);
}
GAME_COMMAND(raiders, "NUMBER", "so many of this wave are ashore at once, more than would land together") {
  const MonsterInvasion_PropertyBase& wave = PlayerDataMgr::GetCurMonsterInvasion();
  const auto places = MonsterController::Ins().createPosList();
  auto& raiders = PlayerDataMgr::GetMonsterList();
  // Those already ashore count too: with 3 there, "5" adds two. An id of 0 is passed over but uses
  // up its number, so fewer may come.
  for (int number = int(raiders.size()), wanted = std::atoi(arguments.c_str()); number < wanted; ++number) {
    // The wave lists kind and amount in turn, so only even places are kinds: with four entries,
    // numbers 0, 1 and 2 read places 0, 2 and 0.
    const int id = wave.monsterType[size_t(number) * 2 % wave.monsterType.size()];
    if (id == 0 || places.empty()) continue;
    const vec3 at = places[size_t(number) % places.size()]->transform.Position();
    auto save = std::make_shared<MonsterSave>(MonsterSave::Raider(id, wave));
    save->m_CreatPosX = at.x + ruleRandom.Float(-1, 1);
    save->m_CreatPosZ = at.z + ruleRandom.Float(-1, 1);
    raiders.push_back(save);
    MonsterController::Ins().CreateMonster(save);
  }
}
GAME_COMMAND(loot, "", "what this wave would leave lies before the gate, and is tapped") {
  MonsterBoxAward::Drop(GMWall::Ins().Gate->transform.Position() + vec3(0, 0, 2));
  // Boxes that still lie there from earlier are tapped as well.
  for (MonsterBoxAward* box : World::Get().Persistent().GetAllBelow<MonsterBoxAward>())
    RaycastMgr::tapped(box->Object());
}
GAME_COMMAND(golden, "", "the golden warrior joins") {
  if (!GMData::GetCard(CardNpcType::GoldenWarrior)) GMData::AddCard(int(CardNpcType::GoldenWarrior));
  MonsterController::Ins().CreateGoldenSoldier(0);
}
GAME_COMMAND(guards, "N", "so many newcomers go to each tower and barracks") {
  // A copy, so that the loop holds even if the list of buildings changes while people settle.
  const std::vector<Ref<BuildingBase>> all = BuildingMgr::Ins().m_AllBuilds;
  for (const auto& building : all) {
    const BuildInfoBase& behaviour = *building->m_BuildInfoBase;
    if (!behaviour.Get<DefenseTower>() && !behaviour.Get<SoldierCamp_build>()) continue;
    for (int left = std::atoi(arguments.c_str()); left > 0; --left) {
      AIMgr::Ins().Settle();
      building->m_BuildInfoBase->AddMonskey();
    }
  }
}

} // namespace Orbek
