// Words that rise over the world and go by themselves.
#pragma once
#include "engine/core/routine.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/tables/orbek.h"

namespace Orbek {

// What a speech bubble (game/scene/speech.h) and a rising text have in common: they unfold, stay, fade, and return to
// their pool.
class PassingText : public Component {
public:
  float FADE_TIME = 0.4f; // unfolding, and fading
  Ref<Text> msgLabel;
  Ref<Image> msgBackground;
  FIELDS(FADE_TIME, msgLabel, msgBackground)

  void StartAnimate(const std::string& msgStr);
  void Death(const std::string& msgStr); // a longer word, that rises less
  void StopAnimate();

  int _id = -1; // free for whoever spawns it: the resource whose icon it shows

protected:
  virtual Routine Stay() = 0;         // between unfolding and fading
  virtual void Leave() {}             // as the fading begins
  vec3 Size() const { return size_; } // of the template: those over the island are small
  float UP_HEIGHT = 80;
  float CD_TIME = 1.2f;

private:
  void OnCreate() override { size_ = Where().LocalScale(); }
  Routine Pass();
  vec3 size_{1};
};

// A number with its icon that rises as it fades.
class FlutterText : public PassingText {
private:
  Routine Stay() override;
  void Leave() override;
};

// The same inside a window: rises, hangs for a moment, fades.
class UIFlutterText : public Component {
public:
  Ref<Text> text;
  FIELDS(text)
  void Init(const std::string& hurt) { text->Set(hurt); }
  void OnCreate() override;
  void OnFrame() override;

private:
  float speed_ = 5; // in the world: 120 canvas units are one of it
  float hold_ = 0.7f, alpha_ = 1;
};

} // namespace Orbek
