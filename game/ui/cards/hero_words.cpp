/*
 * Decides whether a hero can come and what it does for the present island, and puts both into
 * words for the hero windows. BuildIsHave and BuildingNeeded read the same flat list of buildings
 * and levels; HelpOf first asks HelpsHere and then picks the number that fits the hero's trade.
 */
#include "game/ui/cards/hero_words.h"
#include "engine/core/rounding.h"
#include "game/buildings/building_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/state/player_data_mgr.h"
#include "texts/207.h"
#include "texts/53.h"

namespace Orbek {

const Hero& HeroOf(int id) { return PZBSpecialRole_DataGetter::GetDataByID(id); }

bool BuildIsHave(const Hero& hero) {
  // The list holds pairs: {12, 2, 15, 1} asks for building 12 with 2, then 15 with 1. Writing i +
  // 1 < size keeps an empty list from wrapping below zero; such a hero can always come.
  for (size_t i = 0; i + 1 < hero.needBuildLv.size(); i += 2)
    if (!BuildingMgr::Ins().GetBuildLv(hero.needBuildLv[i], hero.needBuildLv[i + 1])) return false;
  return true;
}
std::string BuildingNeeded(const Hero& hero) {
  if (hero.needBuildLv.size() < 2) return "";
  const int building = hero.needBuildLv[0];
  // Chapters 1 and 2 are searched; when neither has the building, 3 is taken without a check.
  int chapter = 1; // it may be one of another island
  while (chapter < 3 && !DBuildingInfo_DataGetter::GetData(chapter).Has(building)) ++chapter;
  const auto& name = DBuildingInfo_DataGetter::GetDataByID(building, chapter).Name;
  return LanguageMgr::GetNewTranstion(texts::t53::needs, LanguageMgr::GetNewTranstion(name), hero.needBuildLv[1]);
}

bool HelpsHere(const Hero& hero) {
  const auto works = [&](int chapter) {
    return std::ranges::count(DBuildingInfo_DataGetter::GetArray(chapter), hero.ID, &DBuildingInfo_PropertyBase::spNpc);
  };
  // A hero named by no building on the three islands isn't tied to one, so its help counts
  // everywhere. One who works only on the second helps there and not on the first.
  const bool somewhere = works(1) || works(2) || works(3);
  return !hero.AddDes.empty() && (works(PlayerDataMgr::CurChapterID()) || !somewhere);
}

std::string HelpOf(const CardData& card) {
  const Hero& hero = HeroOf(card.id);
  if (!HelpsHere(hero)) return "";
  const auto help = [&]() -> std::string {
    // A share of 0.22 becomes 22; a half goes to the even neighbour, so 12.5 becomes 12.
    const int percent = RoundEven(card.GetSkAdd() * 100);
    switch (CardNpcType(card.id)) {
    case CardNpcType::Believer:
      // Believers and priests take their number from a table row for their level, not from
      // percent.
      return PZBNpcBeliever_DataGetter::GetDataByID(card.lv).ShowStr;
    case CardNpcType::Priest:
      return Format("{0}%", RoundEven(PZBNpcPriest_DataGetter::GetDataByID(card.lv).vit * 100));
    case CardNpcType::Lumberjack: // their lines have the sign themselves
    case CardNpcType::Baker:
      return std::to_string(percent);
    default:
      return Format("{0}%", percent);
    }
  }();
  // Wells and wreckers ask his advice as well; only the third island has them.
  if (CardNpcType(card.id) == CardNpcType::WiseMan && PlayerDataMgr::CurChapterID() == 3)
    return LanguageMgr::GetNewTranstion(texts::t207::moss_helps_more, help);
  return LanguageMgr::GetNewTranstion(hero.AddDes, help);
}

std::string HasOf(int64_t has, int64_t needs) {
  // Having exactly enough is green: 5 of 5 passes, 4 of 5 is red.
  return Format("<color={0}>{1}</color>/{2}", has >= needs ? "#7BE85A" : "#FF8A7A", MathToolss::GetLongString(has),
                MathToolss::GetLongString(needs));
}

} // namespace Orbek
