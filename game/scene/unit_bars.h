// Over those who fight: hit points, and the numbers of blows. They stand in the world.
#pragma once
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/tables/orbek.h"

namespace Orbek {

enum class AiStype : int { monster, animal, soldier, goldenSoldier, Dog, build };

// Comes with a blow, stays for a moment and fades. Its owner keeps it.
class MonsterHpUI : public Component {
public:
  Ref<Image> HP_Filled, HPbg_Filled;
  Ref<Group> alpha;
  Ref<Text> text;
  Maybe<SceneObject> whitehp_obj, UIzhakai_obj; // a shield before the hit points; the mark when it has just burst
  Maybe<Image> whitehp1_img, whitehp2_img;
  FIELDS(HP_Filled, HPbg_Filled, alpha, text, whitehp_obj, UIzhakai_obj, whitehp1_img, whitehp2_img)

  // The one that somebody keeps, made at his first blow. Null when there is no such template.
  static MonsterHpUI* Need(Ref<MonsterHpUI>& kept, vec3 at, const char* look = "monsterHpUI");
  void OnShow(int curHp, int maxHp, SceneObject* follow = nullptr);
  void OnShield(int left, int whole, int maxHp, SceneObject* follow); // which takes the blows first
  void Over();                                                        // stays as it is
  void Death();
  void OnFrame() override;

private:
  Ref<SceneObject> ui_pos;
  bool begin = false; // it shows
};

// Rises and returns to its pool. Blows that fall together on one place share a number, or nobody could read them.
class WoundedText : public Component {
public:
  vec4 critColor{1, .8f, .2f, 1}, ownColor{.91f, .36f, .26f, 1}; // ownColor: what one loses oneself, with a white rim
  Ref<Text> hitText;
  Ref<Group> alpha;
  Ref<SceneObject> critIcon;
  FIELDS(critColor, ownColor, hitText, alpha, critIcon)

  void SetText(AiStype type, const std::string& hit, bool crit);
  void SetText(const std::string& hit);              // of an animal
  void Stand(AiStype of, int hit, int side);         // after SetText: whose it is; -1: left of its place, 1: right
  bool Add(vec3 at, AiStype of, int hit, bool crit); // one more blow there? true: it's in this number
  bool Near(vec3 at) const;
  int Side() const { return side_; }
  void OnFrame() override;

private:
  void Rise(vec4 color, const std::string& hit, float from, float height, float seconds, float part = 1);
  vec3 from_{0};
  AiStype of_{};
  int sum_ = 0, side_ = 0;
};

} // namespace Orbek
