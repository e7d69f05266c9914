// Small movements that objects of windows and of the island keep up by themselves.
#pragma once
#include "engine/motion/clip_player.h"
#include "engine/motion/tween.h"
#include "game/tables/orbek.h"

namespace Orbek {

class SelfRotate : public Component {
public:
  vec3 DirVector3{0, 0, 1};
  float RoateSpeed = 20; // degrees a second
  bool always = false;   // also in a window that stops the game
  FIELDS(DirVector3, RoateSpeed, always)
  void OnFrame() override;
};

// Turns, rests as long, and so on; each length is drawn anew.
class RotateWithInterval : public Component {
public:
  vec3 DirVector3{0, 0, 1};
  float RoateSpeed = 20, minInterTime = 0, maxInterTime = 1;
  bool startRoate = false;
  FIELDS(DirVector3, RoateSpeed, minInterTime, maxInterTime, startRoate)
  void StartRotate() { startRoate = true; }
  void StopRotate() { startRoate = false; }
  void OnStart() override;
  void OnFrame() override;

private:
  float time_ = 0, interval_ = 0;
};

// Turns an icon and lets it pulse.
class ComAnima : public Component {
public:
  bool isRotat = false, isScale = false;
  float speed_rotat = -20; // degrees a second
  vec2 max_min{1.2f, 0.8f};
  float speed_scale = 15;
  FIELDS(isRotat, isScale, speed_rotat, max_min, speed_scale)
  void OnFrame() override;
};

class Effect_IocnMove : public Component {
public:
  enum class EffectType : int { Rotate, Scale, Rotate360, yunScale };
  Ref<SceneObject> Icon;
  EffectType effectType = EffectType::Scale;
  FIELDS(Icon, effectType)
  void OnStart() override {
    if (Icon) ObjMoEffect(*Icon);
  }
  void ObjMoEffect(SceneObject& icon);
  void Paues(bool isPause = true);

private:
  Tween tween_;
  bool paused_ = false;
};
NAMES(Effect_IocnMove::EffectType, Rotate, Scale, Rotate360, yunScale)

// Bobs half a unit up and down for ever.
class UpDownAnim : public Component {
public:
  void OnStart() override;
};

// Plays a clip once in a while.
class PlayOnecAnim : public Component {
public:
  std::string m_animName;
  FIELDS(m_animName)
  void Init(const std::string& animName) { m_animName = animName, wait_ = 0; }
  void SetNextPlayTime();
  void PlayAnimation();
  void OnFrame() override;

private:
  float wait_ = 0;
};

// Idles, and strikes from time to time.
class SwitchTwoAnimation : public Component {
public:
  void Init(const std::string& idleClipName, const std::string& attackClipName);
  void StopAnimation();
  void OnFrame() override;

private:
  std::string idle_, attack_;
  bool started_ = false, attacking_ = false;
  float left_ = 0;
};

// Faces the way the camera looks: when it appears, or all the time.
class LookAtCamera : public Component {
public:
  void OnEnable() override;
};
class PricePosUI : public Component {
public:
  void OnLate() override;
};

} // namespace Orbek
