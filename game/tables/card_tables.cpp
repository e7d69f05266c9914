#include "game/tables/card_tables.h"

namespace {

template <class Getter> const CardLevel& Row(int level) { return Getter::GetDataByID(level); }

// In the order of CardNpcType.
constexpr const CardLevel& (*kCards[])(int level) = {
    Row<PZBNpcLumberjack_DataGetter>,    Row<PZBNpcBeliever_DataGetter>,
    Row<PZBNpcSharpShooter_DataGetter>,  Row<PZBNpcBaker_DataGetter>,
    Row<PZBNpcBushhunter_DataGetter>,    Row<PZBNpcVikingWarrior_DataGetter>,
    Row<PZBNpcGoldenWarrior_DataGetter>, Row<PZBNpcPriest_DataGetter>,
    Row<PZBNpcWitchDoctor_DataGetter>,   Row<PZBNpcWiseMan_DataGetter>,
    Row<PZBNpcBigFarmer_DataGetter>,     Row<PZBNpcArchitect_DataGetter>,
    Row<PZBNpcTrader_DataGetter>,        Row<PZBNpcStone_DataGetter>,
    Row<PZBNpcSawmilling_DataGetter>,    Row<PZBNpcCoal_DataGetter>,
    Row<PZBNpcFish_DataGetter>,          Row<PZBNpcIron_DataGetter>,
    Row<PZBNpcJJZS_DataGetter>,          Row<PZBNpcNVW_DataGetter>,
    Row<PZBNpcXMR_DataGetter>,           Row<PZBNpcBJ_DataGetter>};

} // namespace

const CardLevel* FindCardLevel(int card, int level) {
  const int place = card - int(CardNpcType::Lumberjack);
  return place >= 0 && place < int(std::size(kCards)) ? &kCards[place](level) : nullptr;
}

float PZB_SkillLevel_PropertyBase::Effect(int skill) const {
  using Row = PZB_SkillLevel_PropertyBase;
  static constexpr float Row::*columns[] = {
      &Row::effectSkill1,  &Row::effectSkill2,  &Row::effectSkill3,  &Row::effectSkill4,  &Row::effectSkill5,
      &Row::effectSkill6,  &Row::effectSkill7,  &Row::effectSkill8,  &Row::effectSkill9,  &Row::effectSkill10,
      &Row::effectSkill11, &Row::effectSkill12, &Row::effectSkill13, &Row::effectSkill14, &Row::effectSkill15,
      &Row::effectSkill16, &Row::effectSkill17, &Row::effectSkill18, &Row::effectSkill19, &Row::effectSkill20,
      &Row::effectSkill21, &Row::effectSkill22, &Row::effectSkill23, &Row::effectSkill24};
  return skill >= 1 && skill <= int(std::size(columns)) ? this->*columns[skill - 1] : 0;
}

const std::vector<float>& PZB_EquipLevel_PropertyBase::Effect(int equipment) const {
  using Row = PZB_EquipLevel_PropertyBase;
  static constexpr std::vector<float> Row::*columns[] = {
      &Row::effectEQ1,  &Row::effectEQ2,  &Row::effectEQ3,  &Row::effectEQ4,  &Row::effectEQ5,  &Row::effectEQ6,
      &Row::effectEQ7,  &Row::effectEQ8,  &Row::effectEQ9,  &Row::effectEQ10, &Row::effectEQ11, &Row::effectEQ12,
      &Row::effectEQ13, &Row::effectEQ14, &Row::effectEQ15, &Row::effectEQ16, &Row::effectEQ17, &Row::effectEQ18,
      &Row::effectEQ19, &Row::effectEQ20, &Row::effectEQ21, &Row::effectEQ22, &Row::effectEQ23, &Row::effectEQ24};
  static const std::vector<float> none;
  return equipment >= 1 && equipment <= int(std::size(columns)) ? this->*columns[equipment - 1] : none;
}
