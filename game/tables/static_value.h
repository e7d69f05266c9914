// Ids and names that the code means by themselves.
#pragma once
#include "game/tables/orbek.h"

namespace Orbek {

struct StaticValue {
  // Resources
  static constexpr int DiamPropID = 1;
  static constexpr int RouPropID = 2; // meat
  static constexpr int WoodPropID = 3;
  static constexpr int IronPropID = 5;
  static constexpr int AdvancedWoodPropID = 6;
  static constexpr int AdvancedIronPropID = 7;
  static constexpr int SoupPropID = 12;
  static constexpr int GlobPropID = 13;    // gold
  static constexpr int MapFragPropID = 14; // kept for the account, not for a chapter
  static constexpr int ExpGemID = 15;
  static constexpr int AdvanceGem = 16;
  static constexpr int AdvancedCoalPropID = 17;

  // Kinds of buildings
  static constexpr int m_LightBuildID = 1001;
  static constexpr int m_HomeBuildID = 1002;
  static constexpr int m_WoodBuildID = 1003;
  static constexpr int m_FishBuildID = 1004;
  static constexpr int m_FarmlandBuildID = 1005;
  static constexpr int m_StoneBuildID = 1008;
  static constexpr int m_IronBuildID = 1009;
  static constexpr int m_SmelterBuildID = 1010;
  static constexpr int m_HuntingBuildID = 1011;
  static constexpr int m_DefenseTowerBuildID = 1012;
  static constexpr int m_BarracksBuildID = 1013;
  static constexpr int m_HospitalBuildID = 1014;
  static constexpr int m_SawMillBuildID = 1018;
  static constexpr int m_CanteenBuildID = 1019;
  static constexpr int m_CroplandBuildID = 1020;
  static constexpr int m_BigHomeBuildID = 1021;
  static constexpr int m_BaseBoatBuildID = 1023;
  static constexpr int m_CoalBuildID = 1025;
  static constexpr int m_GleanBuildID = 1031;

  // Picking in the scene
  static constexpr float m_MaxRayDistance = 500;
  static constexpr int m_FloorLayer = 13;
  static constexpr int m_BuildLayer = 10;

  // Archives of icons
  static constexpr const char* RoleIconABName = "SpecialRoleIcon";
  static constexpr const char* RoleBigIconABName = "SpecialRoleBigIcon";
  static constexpr const char* RoleMinIconABName = "SpecialRoleMinIcon";
  static constexpr const char* RoleSkillIconABName = "SpecialRoleSkillIcon";
  static constexpr const char* PropIconABName = "Props";
  static constexpr const char* PropBigIconABName = "Props_BigIcon";
  static constexpr const char* PropMainIconABName = "Props_MainIcon";
  static constexpr const char* ToolIconABName = "ToolIcon";
  static constexpr const char* BuildAddPropertyABName = "BuildAddProperty";
  static constexpr const char* AxeToolName = "Tool_01";
  static constexpr const char* GleanName = "Tool_02";
  static constexpr const char* swordName = "Tool_03";
  static constexpr const char* DraftToolName = "Tool_04";

  // Rarity of heroes: the text of its name, and its colour
  static constexpr int m_RoleNormalStr[] = {1, 53}, m_RoleAdvancedStr[] = {1, 54}, m_RoleRareStr[] = {1, 55};
  static constexpr const char* m_RoleNormalColor = "74BDF5";
  static constexpr const char* m_RoleAdvancedColor = "F391FF";
  static constexpr const char* m_RoleRaredColor = "FEF72D";
};

} // namespace Orbek
