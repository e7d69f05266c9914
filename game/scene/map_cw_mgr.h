// What turns up on the map to be tapped: a fruit basket, a chest, a lucky box. And what flies and floats over the
// island: rewards on their way, words, projectiles.
#pragma once
#include "engine/ui/image.h"
#include "engine/world/particles.h"
#include "game/framework/floating_text.h"
#include "game/framework/singleton.h"
#include "game/rewards/goods.h"
#include "game/tables/offer_tables.h"
#include <list>

namespace Orbek {

class DialogWorld;
class WildMine;

// A box, in one of several looks.
class AdvBox : public Component {
public:
  Ref<Particles> AdvBoxSystem;
  std::vector<Ref<SceneObject>> AdvBoxMode;
  FIELDS(AdvBoxSystem, AdvBoxMode)
  void Show(int look = 1); // from 1
  void Hide() { Object().SetActive(false); }
};

class MapCWMgr : public Singleton<MapCWMgr> {
public:
  Ref<Particles> guolan; // the fruit basket
  Ref<AdvBox> AdvBox_, LuckyBox;
  Ref<SceneObject> parabol_Tran, _FlutterText_Tran; // what flies, what floats
  Ref<SceneObject> ai_tips_Tran, AnimalTran, Animal_Hp_Tran;
  FIELDS(guolan, AdvBox_, LuckyBox, parabol_Tran, _FlutterText_Tran, ai_tips_Tran, AnimalTran, Animal_Hp_Tran)

  inline static bool isInti = false;       // the chapter has been on the screen for a moment
  OrderedMap<std::string, float> aiTipsCd; // what villagers said last, and when

  // ---- things to tap ----
  void SetGuoLan(vec3 pos);
  void AddGuoLan();                             // pays
  void SetAdvBox(vec3 pos, bool isPos = false); // isPos: somewhere outside the wall
  void SetLuckyBox() { LuckyBox->Show(); }
  // The settlement has gained so much, at this place.
  inline static Event<vec3, int, int> OnIncome;
  // They were tapped; the windows of the offers listen.
  inline static Event<> OnAdvBox, OnLuckyBox;

  // ---- rewards: icons fly to the end, and a word tells what they were ----
  void AddParaBol(int id, int num, SceneObject& start_pos, SceneObject& end_pos);    // only shows
  void Bring(int id, int num, SceneObject& start_pos, SceneObject& end_pos);         // the same, for an income
  void AllAddParaBol(int id, int num, SceneObject& start_pos, SceneObject& end_pos); // pays when the last has landed
  std::list<Goods> unpaid; // until then; every save holds them

  // ---- projectiles of heroes ----
  void BulletPar(SceneObject& start_pos, const std::vector<Ref<SceneObject>>& end_pos, bool show);
  void BulletPar(SceneObject& start_pos, SceneObject& end_pos);

  // ---- words; `y` is how far above, in units of the interface ----
  // A bubble; none beside somebody who speaks already, nor where nobody sees it.
  DialogWorld* ParabolComplete(SceneObject& move_pos, const std::string& name);
  void ComIconMoveY(SceneObject& end_pos, int id, const std::string& name, float y);
  void ComIconMoveY(SceneObject& end_pos, const std::string& icon, const std::string& name, float y);
  void ComTextMoveY(SceneObject& end_pos, int id, const std::string& name, float y) {
    ComIconMoveY(end_pos, id, name, y);
  }
  void UIComIconMoveY(SceneObject& end_pos, int id, const std::string& name, float y); // in a window
  void ComUIIconMoveY(SceneObject& end_pos, const std::string& name);
  void AIDeathMoveY(SceneObject& end_pos, const std::string& name, float y);

  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override { isInti = false; }

private:
  void OnTap(SceneObject& tapped);
  void OnStroke(WildMine& node);
  void OnUsedUp(WildMine& node);
  bool DrawAdvBox();
  void LuckyBoxUpData();
  void Fly(int id, SceneObject& start, SceneObject& end, float seconds, std::function<void()> then = {});
  void Shoot(const std::string& projectile, const char* trail, SceneObject& start, SceneObject& end, float seconds);
  void Gain(SceneObject& at, int id, int num);
  void Yield(vec3 at, int id, int num);
  void Drop(vec3 at, int id);
  std::vector<Ref<DialogWorld>> speaking_;
  bool luckyBoxThere_ = false;
};

} // namespace Orbek
