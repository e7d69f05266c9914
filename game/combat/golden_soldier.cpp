/*
 * Sets up the golden warrior from his saved record and his card's level, heals him in quiet times
 * and notes his death. The record is shared with the saved game, so each change of curHp is
 * followed by KeepHp. OnBegin needs the lighthouse to stand already, since he starts beside it and
 * raiders are measured from it.
 */
#include "game/combat/golden_soldier.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/put_building.h"
#include "game/combat/monster_ai_invade.h"
#include "game/combat/monster_controller.h"
#include "game/framework/game_event_system.h"
#include "game/framework/pool_mgr.h"
#include "game/map/map_view_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/constants.h"

namespace Orbek {
COMPONENT(GoldenSoldier)

void GoldenSoldier::OnBegin(std::shared_ptr<GoldenSoldierSave> save) {
  soldierSave = std::move(save);
  const CardData* card = GMData::GetCard(CardNpcType::GoldenWarrior);
  // Without a card he fights with the numbers of row 1.
  const auto& row = PZBNpcGoldenWarrior_DataGetter::GetDataByID(card ? card->lv : 1);
  GameEventSystem::OnRoleCardLvChanange.Listen(*this, [this](int hero) {
    if (hero != int(CardNpcType::GoldenWarrior)) return;
    const auto& learned = PZBNpcGoldenWarrior_DataGetter::GetDataByID(GMData::GetCard(hero)->lv);
    AiInfo.attackCD = learned.attackCD;
    AiInfo.damage = learned.damage;
    // The wounds stay the same, only the limit moves: 40 of 100 becomes 70 of 130.
    AiInfo.curHp += learned.Hp - std::exchange(AiInfo.MaxHp, learned.Hp);
    KeepHp();
  });
  const auto& speed = Const_DataGetter::Data().GoldSoldierSpeed;
  // At least 1 health, so a record with 0 doesn't bring him back already fallen; a saved value
  // above the row's limit is cut to it.
  AiInfo = {.aiStype = AiStype::goldenSoldier,
            .beginAttackRange = 1.5f,
            .attackCD = row.attackCD,
            .walkSpeed = speed[0],
            .runSpeed = speed[1],
            .MaxHp = row.Hp,
            .curHp = std::clamp(soldierSave->curHp, 1, row.Hp),
            .damage = row.damage};
  Begin(BuildingMgr::Ins().m_LightHouseBuild->GetMinimumGrid_rand());
  MonsterController::Ins().AddDefender(*this);
}

void GoldenSoldier::OnFrame() {
  if (!begin) return;
  const float passed = InWorld().clock.Delta();
  const vec3 lighthouse = BuildingMgr::Ins().m_LightHouseBuild->Where().Position();
  const float reach = 2 * MapViewMgr::Ins().g_MaxSafetyDistance();
  monsters_.Step(MonsterController::Ins()._monsterAiList(), [&](const MonsterAi_Invade& raider) {
    // Measured from the lighthouse and not from himself, so that he isn't lured far away.
    return raider.begin && glm::distance(raider.Where().Position(), lighthouse) <= reach;
  });
  Defender::OnFrame();

  const auto& all = Const_DataGetter::Data();
  const bool calm = !PlayerDataMgr::IsInvade() && !ISCombat();
  // A raid or a fight sets this back to zero, and with it the progress towards the next healing,
  // which starts only after GetOutOfWarTime.
  getOutOfWar_ = calm ? getOutOfWar_ + passed : 0;
  recBloodTime_ = getOutOfWar_ > all.GetOutOfWarTime ? recBloodTime_ + passed : 0;
  if (recBloodTime_ <= all.GoldSoldierRecBlood[0]) return;
  recBloodTime_ = 0;
  // The second number is a percentage of full health, rounded down: 5 of 250 gives 12 a step.
  AiInfo.curHp =
      std::min(AiInfo.MaxHp, AiInfo.curHp + Truncate(all.GoldSoldierRecBlood[1] * 0.01f * float(AiInfo.MaxHp)));
  KeepHp();
}

void GoldenSoldier::Fall() {
  // Written to the record first, because the object itself goes back to the pool at the end.
  soldierSave->isDie = true;
  soldierSave->reviveTime = float(Const_DataGetter::Data().goldenSoldierReviveCD);
  auto& all = MonsterController::Ins();
  // Taken off the list before he disappears, or raiders could still choose him.
  all.RemoveDefender(*this);
  all.Puff(Where().Position());
  PoolMgr::Ins().Despawn(&Object());
}

} // namespace Orbek
