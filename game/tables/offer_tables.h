// Offers for a video or diamonds, the gold chest, and the store.
#pragma once
#include "game/tables/table.h"

// Offers that take turns: 1 meat, 2 double drops, 3 quick feet, 4 wood.
struct PZB_IntervalAdv_PropertyBase {
  int ID = 0;
  std::string beiz;
  std::vector<float> pre;     // pairs: resource, factor: held back while there is plenty of it
  std::vector<int> buildIdLv; // building and level that it needs
  int btnShowTime = 0;        // seconds on show
  int invCd1 = 0, invCd2 = 0; // the second: seconds between its effect and its return
  int DiamExpNum = 0;
  int effTime = 0;                // seconds; 0: a gift
  float effNum1 = 0, effNum2 = 0; // the second: factor
  int mtID = 0, mtNumMin = 0;     // gift: resource, least amount
  TextId title, Des1, Des2;
  FIELDS(ID, beiz, pre, buildIdLv, btnShowTime, invCd1, invCd2, DiamExpNum, effTime, effNum1, effNum2, mtID, mtNumMin,
         title, Des1, Des2)
};
TABLE(PZB_IntervalAdv, 3)

// The offer that is always there. Its lists go by how often it was taken in a row.
struct PZB_ResidentAdv_PropertyBase {
  int ID = 0;
  std::string beiz;
  TextId Name;
  int effTime = 0, maxTime = 0; // seconds a take, at most
  std::vector<int> DiamExpNum;
  std::vector<float> moveSp1, moveSp2; // the second: speed
  std::vector<float> effNum1, effNum2; // the second: work
  TextId title, Des1, Des2;
  std::vector<float> addRes; // yields
  FIELDS(ID, beiz, Name, effTime, maxTime, DiamExpNum, moveSp1, moveSp2, effNum1, effNum2, title, Des1, Des2, addRes)
};
TABLE(PZB_ResidentAdv, 3)

// The chest on the map, in three kinds.
struct PZB_SpecialAdv_PropertyBase {
  int ID = 0;
  std::string beiz;
  TextId Name;
  int intervalCD1 = 0, intervalCD2 = 0; // the second: seconds between two
  std::vector<int> canIdWeight;         // pairs: kind, weight
  int effTime = 0;                      // seconds that it stays
  TextId title1, title2, title3, Des1, Des2, Des3;
  FIELDS(ID, beiz, Name, intervalCD1, intervalCD2, canIdWeight, effTime, title1, title2, title3, Des1, Des2, Des3)
};
TABLE(PZB_SpecialAdv, 3)

struct PZB_LuckyBox_PropertyBase {
  int ID = 0;
  std::string beiz;
  std::vector<int> buildIdLv;
  int intervalCD1 = 0, intervalCD2 = 0; // the second: seconds between two
  TextId title1, Des1;
  int gold = 0; // on top of the curve
  FIELDS(ID, beiz, buildIdLv, intervalCD1, intervalCD2, title1, Des1, gold)
};
TABLE(PZB_LuckyBox, 3)

// Gold by prosperity, for the chest and as gold a minute.
struct PZB_LuckyBoxStage_PropertyBase {
  int ID = 0;
  int Stage = 0;                 // up to this prosperity
  float ctGold = 0, popGold = 0; // for a point of prosperity, for a villager
  FIELDS(ID, Stage, ctGold, popGold)
};
TABLE(PZB_LuckyBoxStage, 3)

struct StoreRow {
  enum { Diamonds = 2, AdvancedBox, RareBox, HeroesPack = 6 };
};
struct Store_PropertyBase {
  int id = 0;
  std::string bz;
  std::vector<int> giftId, count, give; // what, how much, what is shown
  int pisces = 0;                       // diamonds
  std::vector<int> freeDownTime;        // read by nothing
  FIELDS(id, bz, giftId, count, give, pisces, freeDownTime)
};
TABLE(Store, 1)
