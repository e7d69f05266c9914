// What the parts of the game tell each other without knowing who listens.
#pragma once
#include "engine/core/event.h"
#include "game/tables/orbek.h"

namespace Orbek {

class AIFSMControl;
class BuildEfficiency;
class BuildInfoBase;
class BuildingBase;
enum class DeathType : int;
enum class TyType : int;

struct GameEventSystem {
  // The settlement has more or less of a resource, wherever it is kept: which one, and the difference. Other news about
  // amounts there is none; GlobalFunction::GetProp says how much there is.
  inline static Event<int, int> m_OnResMatChanage;

  // Buildings
  inline static Event<BuildingBase&, BuildEfficiency&> m_OnBuildMianefficiencyChanage;
  inline static Event<BuildInfoBase&> OnBuildFire;
  inline static Event<BuildInfoBase&> OnBuildNotFire;

  // Raids; buildings offer other things while one is on
  inline static Event<> OnStartInvade;
  inline static Event<> OnEndInvade;
  inline static Event<> OnNeedChanageBuildFunction;

  inline static Event<> OnHonorChanange; // fame was counted again
  inline static Event<AIFSMControl&> OnMonkeyDeath;
  inline static Event<TyType> OnKeJiChanage;
  inline static Event<> OnDayOrRightChanage;

  // What the main screen shows: who was lost, other news, and a gain that flies to its counter.
  inline static Event<DeathType> OnDeathNews;
  inline static Event<const std::string&> OnNews, OnBadNews;
  inline static Event<int, int> OnGetProp; // resource, amount

  // Cards, by card id
  inline static Event<int> OnRoleCardDebrisChanange;
  inline static Event<int> OnRoleCardLvChanange;
  inline static Event<int> OnRoleCardStarLvChanange;

  inline static Event<> OnBuyOfflineTimeComplete;
  inline static Event<int> OnMapChanage;         // the new chapter, as soon as its scene is on the way
  inline static Event<int> OnMapChanageComplete; // its villagers are in place; not for the first chapter of a run
};

} // namespace Orbek
