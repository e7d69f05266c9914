// Treasure boxes: what each draws from, and what can be drawn.
#pragma once
#include "game/tables/table.h"

struct PZBBox_PropertyBase {
  int ID = 0; // 1 normal, 2 advanced, 3 rare
  std::string Bz;
  TextId name, des;
  std::vector<int> MustId, ProbabilityID; // pools: always, by their chance
  int AdvancedMaxNum = 0, RAREMaxNum = 0; // most new cards of rarity 1, of rarity 2
  FIELDS(ID, Bz, name, des, MustId, ProbabilityID, AdvancedMaxNum, RAREMaxNum)
};
TABLE(PZBBox, 1)

struct PZBCardPool_PropertyBase {
  int ID = 0;
  std::string Bz;
  std::string IconFloder, IconName;
  TextId name, des;
  TextId addResId;       // caption under the icon
  int CardPoolNum = 0;   // draws
  float probability = 0; // percent
  FIELDS(ID, Bz, IconFloder, IconName, name, des, addResId, CardPoolNum, probability)
};
TABLE(PZBCardPool, 1)

struct PZBCardReward_PropertyBase {
  int ID = 0;
  int resId = 0; // pool
  std::string Bz;
  int RewardType = 0;  // 1 a card, 2 minutes of production, 3 an amount
  int RewardID = 0;    // card or resource
  float RewardNum = 0; // for a card that is owned: pieces
  float MinGetNum = 0; // type 2: at least
  int weight = 0;
  FIELDS(ID, resId, Bz, RewardType, RewardID, RewardNum, MinGetNum, weight)
};
TABLE(PZBCardReward, 1)
