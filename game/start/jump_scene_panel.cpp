#include "game/start/jump_scene_panel.h"
#include "engine/core/format.h"
#include "game/framework/game_event_system.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/music_mgr.h"
#include "game/framework/pool_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/start/chapter_scene.h"
#include "game/start/scene_loader.h"
#include "game/state/cd_mgr.h"
#include "game/state/day_clock.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/resource_tables.h"
#include "game/tables/world_tables.h"
#include "game/villagers/loads.h"

namespace Orbek {
COMPONENT(JumpScenePanel)
namespace {

// Shared goods travel along; everything else stays on its island.
void CarryResources(const AyDataInfo& from, AyDataInfo& to, int chapter) {
  for (const auto& row : PZBMainRes_DataGetter::GetArray(chapter))
    if (const int64_t* held = from.mBasicItems_total.Find(row.ID); held && row.IsUniversal == 1) {
      to.mBasicItems_total.Set(row.ID, *held);
      if (*held > 0) to.Meet(row.ID);
    }
}

// Their templates say so.
void UnloadWindowsOfTheIsland() {
  for (const auto& level : UIMgr::Ins().levels)
    for (const auto& window : level->Children())
      if (window->tag == "Island") UIMgr::Ins().Unload(window->name);
}

} // namespace

void JumpScenePanel::OnShow() {
  curLoadedValue_ = 0;
  m_startLoad_ = true;
  icon_img->SetSprite(Format("loading/chapter_{0}", mPanelData.chapterID));
  ChapterNum_Text->Set(std::to_string(mPanelData.chapterID));
  Desc_Text->Set(LanguageMgr::GetNewTranstion(Map_DataGetter::GetDataByID(mPanelData.chapterID).Name));
}

// Late: what looks at the old island now and then has done so in this frame.
void JumpScenePanel::OnLate() {
  if (!m_startLoad_) return;
  curLoadedValue_ = SceneLoader::Creep(curLoadedValue_, curLoadedValue_ < 30 ? 0.5f : curLoadedValue_ < 90 ? 1 : 2);
  if (curLoadedValue_ >= 99.99f) {
    curLoadedValue_ = 100;
    m_startLoad_ = false;
    LoadScene();
  }
  Fill_img->Set(curLoadedValue_ / 100);
}

void JumpScenePanel::LoadScene() {
  // What is still in flight arrives in the chapter that it belongs to.
  Use<Tweens>().CompleteAll();
  PutAllLoadsBack();
  UIMgr::Ins().HideOthers(*this);

  const int previous = PlayerDataMgr::CurChapterID(), next = mPanelData.chapterID;
  DayClock::Ins().SwitchMap();
  CDMgr::LeaveChapter();
  PlayerDataMgr::data->S_OfflineTime = TimeHelp::Now(); // nobody was away
  PlayerDataMgr::data->moduleRequest.curChapterID = next;
  CarryResources(GMData::Data(previous), GMData::Data(next), next);
  PlayerDataMgr::GetChapterData(next); // made at the first visit

  UnloadWindowsOfTheIsland();
  PoolMgr::Ins().DespawnAll();
  MusicMgr::Ins().ForgetPlaces();
  LoadChapter(next);
  GameEventSystem::OnMapChanage(next);
}

} // namespace Orbek
