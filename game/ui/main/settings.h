// Sounds, language, and the pages of the law.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/framework/ui_base.h"

namespace Orbek {

// A language to choose, by its row.
class LanguageSettingItem : public RowOf<int> {
public:
  Ref<Text> countryNameText;
  Ref<Button> selectBtn;
  FIELDS(countryNameText, selectBtn)
  void OnCreate() override;
  void Show() override;
  // Shared by all rows: a click sends the row's language ID, and UISetting listens once for all of
  // them.
  inline static Event<int> chosen;
};

class UISetting : public UIBase {
public:
  Ref<Button> m_CloseBigBtn, m_CloseBtn, m_OpenOrCloseMusicBtn, m_OpenOrCloseSoundBtn, m_OpenOrCloseLanguageBtn;
  Ref<Button> secretAgreementButton, userAgreementButton;
  Ref<Image> MusicIcon, SoundIcon;
  // Of each pair one is active, as MusicMgr says: Open while it plays, Close while it is paused.
  Ref<SceneObject> m_OpenMusicBtnObj, m_CloseMusicBtnObj, m_OpenSoundBtnObj, m_CloseSoundBtnObj;
  Ref<Text> m_CurrLanguage;
  // Folded at each opening and after a choice; its button turns it on and off.
  Ref<SceneObject> m_LanguageSetWindow;
  // Filled once in OnInit, sorted by Order.
  Rows<LanguageSettingItem> m_LanguageItemParent;
  Ref<Rect> Panel;
  Ref<SceneObject> Law;
  std::string privacy, terms; // addresses; without them the window ends above their buttons
  FIELDS_AFTER(UIBase, m_CloseBigBtn, m_CloseBtn, m_OpenOrCloseMusicBtn, m_OpenOrCloseSoundBtn,
               m_OpenOrCloseLanguageBtn, secretAgreementButton, userAgreementButton, MusicIcon, SoundIcon,
               m_OpenMusicBtnObj, m_CloseMusicBtnObj, m_OpenSoundBtnObj, m_CloseSoundBtnObj, m_CurrLanguage,
               m_LanguageSetWindow, m_LanguageItemParent, Panel, Law, privacy, terms)

  void OnInit() override;
  void OnShow() override;

private:
  // Reads the state anew; whatever changes it calls this afterwards.
  void ShowPanel();
  void OpenOrCloseMusic();
  void OpenOrCloseSound();
  // Does nothing but fold the list when the language stays the same.
  void OnSelectClick(int language);
};

} // namespace Orbek
