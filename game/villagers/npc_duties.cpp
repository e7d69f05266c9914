// Duties of hired hands and heroes.
#include "engine/core/random.h"
#include "game/buildings/building_mgr.h"
#include "game/buildings/lighthouse.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/ai_tips_control.h"
#include "game/villagers/npc_states.h"

namespace Orbek {
namespace {

constexpr float Looks = 3;     // seconds between two looks for work
constexpr float Treatment = 2; // seconds

// Builds wherever hands are missing.
class ArchitectDuty : public NpcDuty {
  using NpcDuty::NpcDuty;
  bool OnFrame(float passed) override { return Due(passed, Looks) && owner.Bulid(); }
};

// Keeps the lighthouse's fire.
class BelieverDuty : public NpcDuty {
  using NpcDuty::NpcDuty;
  bool OnFrame(float passed) override {
    const auto& fire = BuildingMgr::Ins().m_LightHouseBuildInfo;
    return Due(passed, Looks) && fire && fire->g_NeedMatNum() >= 1 && owner.Wish(NpcFSMStateType::Hamal);
  }
};

template <class Table> const auto& LevelOf(CardNpcType hero) {
  const CardData* card = GMData::GetCard(int(hero));
  return Table::GetDataByID(card ? card->lv : 1);
}

// Blesses the whole village now and then: some wake up rested, some are well again.
class PriestDuty : public NpcDuty {
  using NpcDuty::NpcDuty;
  bool OnFrame(float passed) override {
    const auto& level = LevelOf<PZBNpcPriest_DataGetter>(CardNpcType::Priest);
    if (!blesses_) {
      if (!Due(passed, level.CardAdd)) return false;
      blesses_ = true;
      owner.StopMove();
      if (owner.aIAmControl) owner.aIAmControl->SetNPCEffPlay();
    }
    owner.Play(AAnimeType::_cure);
    if (!Due(passed, Treatment)) return true;
    blesses_ = false;
    if (owner.aIAmControl) owner.aIAmControl->SetNPCEffPause();
    owner.Play(AAnimeType::_idle);
    std::vector<Ref<SceneObject>> rested, healed;
    for (const auto& one : std::vector(AIMgr::Ins()._AllAI)) {
      if (!one) continue;
      if (ruleRandom.Float(0, 1) < level.vit) {
        one->_sleepValue = AIAttribute::_StrengthValue();
        rested.push_back(&one->Object());
      }
      if (ruleRandom.Float(0, 1) < level.eliminate) {
        one->_HealthValue = AIAttribute::_HealthValue();
        healed.push_back(&one->Object());
      }
    }
    MapCWMgr::Ins().BulletPar(owner.Object(), rested, false);
    MapCWMgr::Ins().BulletPar(owner.Object(), healed, true);
    return true;
  }
  bool blesses_ = false;
};

// Visits who lies ill at home. His medicine mostly helps.
class WitchDoctorDuty : public NpcDuty {
  using NpcDuty::NpcDuty;
  bool OnFrame(float passed) override {
    const auto& level = LevelOf<PZBNpcWitchDoctor_DataGetter>(CardNpcType::WitchDoctor);
    if (!owner.patient) {
      if (!Due(passed, seeks_ ? Looks : level.CardTime)) return false;
      owner.patient = Patient();
      seeks_ = !owner.patient;
      stage_ = Stage::Begins;
      if (!owner.patient) return false;
    }
    BuildingBase* home = owner.patient->Home();
    if (!home || owner.patient->_HealthValue > 0) return owner.patient = nullptr, false;
    if (stage_ == Stage::Begins) {
      stage_ = Stage::Walks;
      owner.SetMove(NpcMove::Gait::run, home->GetMinimumGrid(owner.Where().Position()), home->Where().Position(),
                    [this] { Treat(); });
    }
    if (stage_ != Stage::Treats) return true;
    owner.Play(AAnimeType::_cure);
    time_ += passed;
    if (!std::exchange(thrown_, thrown_ || time_ >= Treatment / 2) && thrown_)
      MapCWMgr::Ins().BulletPar(owner.Object(), home->Object());
    if (time_ < Treatment) return true;
    owner.Play(AAnimeType::_idle);
    if (ruleRandom.Float(0, 1) < level.CardAdd) owner.patient->_HealthValue = AIAttribute::_HealthValue();
    else owner.patient->Wish(FSMStateType::Death, DeathType::healing);
    owner.patient = nullptr;
    return true;
  }

  void Treat() {
    stage_ = Stage::Treats;
    time_ = 0;
    thrown_ = false;
    if (owner.npcUI) owner.npcUI->SetBar(Treatment);
  }
  static AIFSMControl* Patient() {
    for (const auto& one : AIMgr::Ins()._AllAI)
      if (one && one->_HealthValue <= 0 && one->mFSMStateType() == FSMStateType::Rest && !AIMgr::Ins().IsTaken(*one))
        return one.get();
    return nullptr;
  }

  enum class Stage { Begins, Walks, Treats } stage_ = Stage::Begins;
  bool seeks_ = false, thrown_ = false; // nobody was ill: he looks more often; the medicine flies
  float time_ = 0;
};

} // namespace

std::unique_ptr<NpcDuty> DutyOf(NpcMove& owner) {
  switch (owner._CardNpcType()) {
  case CardNpcType::Architect:
    return std::make_unique<ArchitectDuty>(owner);
  case CardNpcType::Believer:
    return std::make_unique<BelieverDuty>(owner);
  case CardNpcType::Priest:
    return std::make_unique<PriestDuty>(owner);
  case CardNpcType::WitchDoctor:
    return std::make_unique<WitchDoctorDuty>(owner);
  default:
    return nullptr;
  }
}

} // namespace Orbek
