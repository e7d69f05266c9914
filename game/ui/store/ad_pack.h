// Packs that open stage by stage while one watches videos. Once in a game.
#pragma once
#include "engine/core/date.h"
#include "game/rewards/goods.h"
#include "game/rewards/sdk_ad_mgr.h"

namespace Orbek {

class AdPack {
public:
  struct Stage {
    int videos = 0; // watched in all
    std::vector<Goods> goods;
  };
  enum State { Locked, Due, Claimed };

  static AdPack Resources();               // its own videos count
  static AdPack Heroes();                  // every video of the game counts
  static std::vector<Goods> HeroesShown(); // who is in that pack, with how many pieces

  const std::vector<Stage>& Stages() const { return stages_; }
  std::vector<Goods> ResourcesInAll() const; // summed over the stages
  State Of(size_t stage) const;
  static bool SomethingDue(); // a stage of any pack waits to be claimed
  int Watched() const { return *watched_; }
  int NextGoal() const; // videos for the next stage; 0 when all were watched
  int SecondsToVideo() const;
  // How far the bar goes that ends in the middle of the last stage; they all have the same height.
  float Progress() const;

  void Watch(std::function<void()> then) const;
  std::vector<int> Claim(size_t stage) const; // returns the new heroes; does nothing unless it is due

private:
  AdPack(std::vector<Stage> stages, int& watched, int& claimed, DateTime& ready, AdTypeID place)
      : stages_(std::move(stages)), watched_(&watched), claimed_(&claimed), ready_(&ready), place_(place) {}
  std::vector<Stage> stages_;
  int *watched_, *claimed_;
  DateTime* ready_;
  AdTypeID place_;
};

} // namespace Orbek
