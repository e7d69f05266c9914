// Over those who fight: hit points, and the numbers of blows. They stand in the world.
#pragma once
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/orbek.h"

namespace Orbek {

enum class AiStype : int { monster, animal, soldier, goldenSoldier, Dog, build };

// Comes with a blow, stays for a moment and fades. Its owner keeps it.
class MonsterHpUI : public Component {
public:
  Ref<Image> HP_Filled, HPbg_Filled;
  Ref<Group> alpha;
  Ref<Text> text;
  FIELDS(HP_Filled, HPbg_Filled, alpha, text)

  void OnShow(int curHp, int maxHp, SceneObject* follow = nullptr);
  void Over(); // stays as it is
  void Death();
  void OnFrame() override;

private:
  Ref<SceneObject> ui_pos;
  bool begin = false; // it shows
};

// Rises and returns to its pool.
class WoundedText : public Component {
public:
  vec4 critColor{1, .8f, .2f, 1}, ownColor{.91f, .36f, .26f, 1}; // ownColor: what one loses oneself, with a white rim
  Ref<Text> hitText;
  Ref<Group> alpha;
  Ref<SceneObject> critIcon;
  FIELDS(critColor, ownColor, hitText, alpha, critIcon)

  void SetText(AiStype type, const std::string& hit, bool crit);
  void SetText(const std::string& hit); // of an animal
  void OnFrame() override;

private:
  void Rise(vec4 color, const std::string& hit, float from, float height, float seconds);
};

} // namespace Orbek
