// Hero cards: who they are, how they grow, and what they can do.
#pragma once
#include "game/tables/table.h"

enum class CardNpcType {
  Lumberjack = 1001,
  Believer,
  SharpShooter,
  Baker,
  Bushhunter,
  VikingWarrior,
  GoldenWarrior,
  Priest,
  WitchDoctor,
  WiseMan,
  BigFarmer,
  Architect,
  Trader,
  NpcStone,
  NpcSawmilling,
  NpcCoal,
  NpcFish,
  NpcIron,
  Npc_jjzs,
  Npc_nw,
  Npc_xmr,
  Npc_bj,
};

struct PZBSpecialRole_PropertyBase {
  int ID = 0; // CardNpcType
  std::string Bz;
  int jop = 0, Skill = 0, Equip = 0; // rows of their tables
  std::string EquipIcon;             // read by nothing
  int isMelee = 0;                   // 0 fights hand to hand, 1 from afar
  TextId name;
  TextId desBulid;     // in a building; {0} bonus in percent
  TextId des, CurrDes; // {0} how many of them there are
  TextId AddDes;       // {0} bonus; empty: no line
  TextId SkillDes;
  int rarity = 0; // 1 normal, 2 advanced, 3 rare
  std::string head, Minimg, Bigimg, img, SkillImg;
  std::vector<int> needBuildLv; // pairs: building, level
  std::string slNpcMode;        // model
  int musicId = 0;              // felling trees; 0: the usual sound
  FIELDS(ID, Bz, jop, Skill, Equip, EquipIcon, isMelee, name, desBulid, des, CurrDes, AddDes, SkillDes, rarity, head,
         Minimg, Bigimg, img, SkillImg, needBuildLv, slNpcMode, musicId)
};
TABLE(PZBSpecialRole, 2) // chapter 3 reads the second copy

struct PZB_PlayJob_PropertyBase {
  int ID = 0;
  std::string Bz;
  std::string icon;
  TextId name;
  std::vector<float> jobAdd; // read by nothing
  FIELDS(ID, Bz, icon, name, jobAdd)
};
TABLE(PZB_PlayJob, 1)

struct DRoleAdvanceLv_PropertyBase {
  int ID = 0; // card
  std::string Bz;
  int StarLv = 0;
  int MaxLv = 0;                         // highest level with this star
  int AdvanceGemNum = 0, CardDebris = 0; // price of the next star
  FIELDS(ID, Bz, StarLv, MaxLv, AdvanceGemNum, CardDebris)
};
TABLE(DRoleAdvanceLv, 1)

// A card at a level. Each card has a table of its own.
struct CardLevel {
  int ID = 0; // level
  std::string Bz, img;
  int modelColor = 0; // read by nothing
  std::string modelName;
  int transforNum = 0; // how many of them walk the island
  float CardAdd = 0;   // bonus, mostly a share
  int UpLvExpGem = 0;  // price of the next level
  int Capability = 0;  // strength, for comparing
  int hp = 0, atk = 0, sp = 0, def = 0;
  FIELDS(ID, Bz, img, modelColor, modelName, transforNum, CardAdd, UpLvExpGem, Capability, hp, atk, sp, def)
};
// The card's row at a level; nothing for an id that is no card.
const CardLevel* FindCardLevel(int card, int level);

struct PZBNpcBeliever_PropertyBase : CardLevel {
  std::string ShowStr; // the bonus in words
  FIELDS_AFTER(CardLevel, ShowStr)
};
struct PZBNpcGoldenWarrior_PropertyBase : CardLevel {
  // The golden soldier on the map. Hp is his, hp the card's.
  float attackCD = 0, damage = 0;
  int Hp = 0;
  FIELDS_AFTER(CardLevel, attackCD, damage, Hp)
};
struct PZBNpcPriest_PropertyBase : CardLevel {
  float vit = 0, eliminate = 0; // chances to wake a villager, to heal one
  FIELDS_AFTER(CardLevel, vit, eliminate)
};
struct PZBNpcWitchDoctor_PropertyBase : CardLevel {
  float CardTime = 0; // seconds between cures
  FIELDS_AFTER(CardLevel, CardTime)
};
TABLE(PZBNpcBeliever, 1)
TABLE(PZBNpcGoldenWarrior, 1)
TABLE(PZBNpcPriest, 1)
TABLE(PZBNpcWitchDoctor, 1)

#define CARD_TABLE(NAME)                                                                                               \
  using NAME##_PropertyBase = CardLevel;                                                                               \
  TABLE(NAME, 1)
CARD_TABLE(PZBNpcLumberjack)
CARD_TABLE(PZBNpcSharpShooter)
CARD_TABLE(PZBNpcBaker)
CARD_TABLE(PZBNpcBushhunter)
CARD_TABLE(PZBNpcVikingWarrior)
CARD_TABLE(PZBNpcWiseMan)
CARD_TABLE(PZBNpcBigFarmer)
CARD_TABLE(PZBNpcArchitect)
CARD_TABLE(PZBNpcTrader)
CARD_TABLE(PZBNpcStone)
CARD_TABLE(PZBNpcSawmilling)
CARD_TABLE(PZBNpcCoal)
CARD_TABLE(PZBNpcFish)
CARD_TABLE(PZBNpcIron)
CARD_TABLE(PZBNpcJJZS)
CARD_TABLE(PZBNpcNVW)
CARD_TABLE(PZBNpcXMR)
CARD_TABLE(PZBNpcBJ)
#undef CARD_TABLE

struct PZB_Skill_PropertyBase {
  int ID = 0;
  std::string Bz;
  int MeleeAttackEF = 0; // 1: the strike shows at the hero
  std::string cardicon;
  TextId name, desc;     // {0} strength, {1} skillEffect
  float skillCd = 0;     // the hero's attacks between two uses
  float skillEffect = 0; // turns
  std::string efCast, efFlightIng, efContinue, efHit;
  int musicId = 0;
  FIELDS(ID, Bz, MeleeAttackEF, cardicon, name, desc, skillCd, skillEffect, efCast, efFlightIng, efContinue, efHit,
         musicId)
};
TABLE(PZB_Skill, 1)

struct PZB_SkillLevel_PropertyBase {
  int ID = 0; // level
  std::string Bz;
  int needStarLv = 0;        // star that the next level needs
  std::vector<int> expIdNum; // price of the next level
  float effectSkill1 = 0, effectSkill2 = 0, effectSkill3 = 0, effectSkill4 = 0, effectSkill5 = 0, effectSkill6 = 0,
        effectSkill7 = 0, effectSkill8 = 0, effectSkill9 = 0, effectSkill10 = 0, effectSkill11 = 0, effectSkill12 = 0,
        effectSkill13 = 0, effectSkill14 = 0, effectSkill15 = 0, effectSkill16 = 0, effectSkill17 = 0,
        effectSkill18 = 0, effectSkill19 = 0, effectSkill20 = 0, effectSkill21 = 0, effectSkill22 = 0,
        effectSkill23 = 0, effectSkill24 = 0;
  float Effect(int skill) const; // strength of a skill, 1 to 24; 0 for any other
  FIELDS(ID, Bz, needStarLv, expIdNum, effectSkill1, effectSkill2, effectSkill3, effectSkill4, effectSkill5,
         effectSkill6, effectSkill7, effectSkill8, effectSkill9, effectSkill10, effectSkill11, effectSkill12,
         effectSkill13, effectSkill14, effectSkill15, effectSkill16, effectSkill17, effectSkill18, effectSkill19,
         effectSkill20, effectSkill21, effectSkill22, effectSkill23, effectSkill24)
};
TABLE(PZB_SkillLevel, 1)

struct PZB_Equip_PropertyBase {
  int ID = 0;
  std::string Bz;
  std::string equipicon;
  TextId name;
  FIELDS(ID, Bz, equipicon, name)
};
TABLE(PZB_Equip, 1)

struct PZB_EquipLevel_PropertyBase {
  int ID = 0; // level
  std::string Bz;
  int needStarLev = 0;
  std::vector<int> expIdNum;
  // Pairs: 1 hit points, 2 attack, 3 speed, 4 defence; up to 9 a share, above it an amount.
  std::vector<float> effectEQ1, effectEQ2, effectEQ3, effectEQ4, effectEQ5, effectEQ6, effectEQ7, effectEQ8, effectEQ9,
      effectEQ10, effectEQ11, effectEQ12, effectEQ13, effectEQ14, effectEQ15, effectEQ16, effectEQ17, effectEQ18,
      effectEQ19, effectEQ20, effectEQ21, effectEQ22, effectEQ23, effectEQ24;
  const std::vector<float>& Effect(int equipment) const; // bonuses of a piece, 1 to 24; none for any other
  FIELDS(ID, Bz, needStarLev, expIdNum, effectEQ1, effectEQ2, effectEQ3, effectEQ4, effectEQ5, effectEQ6, effectEQ7,
         effectEQ8, effectEQ9, effectEQ10, effectEQ11, effectEQ12, effectEQ13, effectEQ14, effectEQ15, effectEQ16,
         effectEQ17, effectEQ18, effectEQ19, effectEQ20, effectEQ21, effectEQ22, effectEQ23, effectEQ24)
};
TABLE(PZB_EquipLevel, 1)
