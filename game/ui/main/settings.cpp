/*
 * Switches music and sound effects, chooses the language and opens the pages of the law. OnInit
 * wires the buttons and fills the languages once. A click changes MusicMgr or the player's data
 * first, and then ShowPanel reads them back, so the window keeps no copy that could differ. A
 * language row reports through the shared event chosen.
 */
#include "game/ui/main/settings.h"
#include "engine/platform/publishing.h"
#include "game/framework/game_config.h"
#include "game/framework/language_mgr.h"
#include "game/framework/music_mgr.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/world_tables.h"

namespace Orbek {
COMPONENT(LanguageSettingItem)
COMPONENT(UISetting)

void LanguageSettingItem::OnCreate() {
  selectBtn->clicked.Listen(*this, [this] { chosen(item); });
}
void LanguageSettingItem::Show() { countryNameText->Set(LanguageConfig_DataGetter::GetDataByID(item).CountryName); }

void UISetting::OnInit() {
  ClosedBy({m_CloseBigBtn, m_CloseBtn});
  m_OpenOrCloseMusicBtn->clicked.Listen(*this, [this] { OpenOrCloseMusic(); });
  m_OpenOrCloseSoundBtn->clicked.Listen(*this, [this] { OpenOrCloseSound(); });
  m_OpenOrCloseLanguageBtn->clicked.Listen(
      *this, [this] { m_LanguageSetWindow->SetActive(!m_LanguageSetWindow->ActiveSelf()); });
  LanguageSettingItem::chosen.Listen(*this, [this](int language) { OnSelectClick(language); });
  // Each lambda gets its own copy of the address, as the list of pairs ends with the loop.
  for (auto [button, address] : {std::pair(secretAgreementButton, privacy), {userAgreementButton, terms}}) {
    button->Object().SetActive(!address.empty());
    button->clicked.Listen(*this, [address = address] { Use<Publishing>().OpenAddress(address); });
  }

  // One address is enough to keep the section. This stands in OnInit because the height shrinks
  // from what it is: 904 becomes 800, and a second run would take another 104.
  if (privacy.empty() && terms.empty()) {
    Law->SetActive(false);
    Panel->SetHeight(Panel->Height() - 104);
  }

  std::vector<const LanguageConfig_PropertyBase*> offered;
  // Order 0 keeps a language out of the list; equal orders stay as in the table.
  for (const auto& row : LanguageConfig_DataGetter::GetArray())
    if (row.Order != 0) offered.push_back(&row);
  std::stable_sort(offered.begin(), offered.end(), [](auto* a, auto* b) { return a->Order < b->Order; });
  std::vector<int> ids;
  for (const auto* row : offered) ids.push_back(row->ID);
  m_LanguageItemParent.Fill(ids);
}

void UISetting::OnShow() {
  Object().MoveLast();
  m_LanguageSetWindow->SetActive(false);
  ShowPanel();
}

void UISetting::ShowPanel() {
  const bool music = !MusicMgr::Ins().IsPauseBG(), sound = !MusicMgr::Ins().g_isPauseEffect();
  MusicIcon->grey = !music;
  m_OpenMusicBtnObj->SetActive(music);
  m_CloseMusicBtnObj->SetActive(!music);
  SoundIcon->grey = !sound;
  m_OpenSoundBtnObj->SetActive(sound);
  m_CloseSoundBtnObj->SetActive(!sound);
  m_CurrLanguage->Set(LanguageConfig_DataGetter::GetDataByID(PlayerDataMgr::data->playerGameLanguageID).CountryName);
}

void UISetting::OpenOrCloseMusic() {
  auto& sounds = MusicMgr::Ins();
  if (sounds.IsPauseBG()) sounds.ResumBG();
  else sounds.PauseBG();
  ShowPanel();
}
void UISetting::OpenOrCloseSound() {
  auto& sounds = MusicMgr::Ins();
  if (sounds.g_isPauseEffect()) sounds.ResumEffect();
  else sounds.PauseEffect();
  ShowPanel();
}

void UISetting::OnSelectClick(int language) {
  m_LanguageSetWindow->SetActive(false);
  // Stores and compares in one step, so choosing the present language again reloads nothing.
  if (std::exchange(PlayerDataMgr::data->playerGameLanguageID, language) == language) return;
  GameConfig::GameSetting().gameLanguageID = language;
  // Takes no argument, so both IDs are written before it.
  LanguageMgr::ChangeLanguage();
  LanguageMgr::SetLanguageMgrText();
  ShowPanel();
}

} // namespace Orbek
