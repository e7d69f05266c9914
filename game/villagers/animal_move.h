// How an animal gets about, and what it is up to.
#pragma once
#include "engine/motion/clip_player.h"
#include "engine/nav/nav.h"
#include "game/framework/state_machine.h"
#include "game/villagers/animal.h"

namespace Orbek {

enum class AnimalFSMType : int { None, _idle, _attack, _death, _flee, _ActiveAttack };

class AnimalMove : public Component {
public:
  Ref<Animal> animal;
  Ref<AnimalToAttack> _Attack_AI; // whom it goes for
  bool _flee = false;             // after its own bite: faster

  bool Wish(AnimalFSMType state) { return machine.Wish(state); }
  AnimalFSMType aFSMType() const { return machine.Wished(); }

  void RandomRangeMove(std::function<void()> mComplete); // somewhere on the land round the wall
  void SpMove(vec3 _moveTarget, std::function<void()> mComplete, float _Distance);
  void StopMove();
  bool _IsMove() const { return moves_; }
  void SetSpeed(float speed, float clipSpeed);
  void Init_Rotate(vec3 target);

  void Play(const char* clip, const char* otherwise = "idle");
  bool Bites() const; // its clip of attack is playing
  float BiteLength();

  void OnCreate() override;
  void OnStart() override;
  void OnFixed() override { machine.Apply(); }
  void OnFrame() override;
  void OnLate() override { machine.Update(); }

private:
  StateMachine<AnimalFSMType> machine{AnimalFSMType::None, AnimalFSMType::_death};
  Ref<Agent> m_Agent;
  Ref<ClipPlayer> clips_;
  vec3 _moveTarget{0};
  float m_Distance = 0.8f, clipSpeed_ = 1, still_ = 0;
  std::function<void()> MoveComplete;
  bool moves_ = false;
};

} // namespace Orbek
