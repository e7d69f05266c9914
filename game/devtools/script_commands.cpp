// The commands of the framework.
#include "engine/content/content.h"
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "engine/ui/safe_area.h"
#include "engine/world/light.h"
#include "game/framework/input_test_mgr.h"
#include "game/framework/language_mgr.h"
#include "game/framework/ui_mgr.h"
#include "game/start/chapter_scene.h"
#include "game/start/game_command.h"
#include "game/start/jump_scene_panel.h"
#include "game/state/day_clock.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/world_tables.h"
#include <cstdio>
#include <cstdlib>
#include <ctime>

namespace Orbek {

GAME_COMMAND(light, "day|dusk|night|dawn", "another time of day, for the light and for everybody") {
  static constexpr std::array Names = {"day", "dusk", "night", "dawn"}; // the rows of PZBDayNight
  // The place in Names plus one is the row. An unknown word finds the end and becomes 5, which the
  // next line refuses.
  const int part = int(std::find(Names.begin(), Names.end(), arguments) - Names.begin()) + 1;
  if (part > 4) throw std::runtime_error("it should be day, dusk, night or dawn");
  const auto seconds = [](int row) { return PZBDayNight_DataGetter::GetDataByID(row).Proportion; };
  const bool day = part <= 2;
  DayClock& clock = DayClock::Ins();
  // When the clock stands in the other half of the day, it is set to 0 first, since the call after
  // it passes on a time but not which half is meant.
  if (GMData::Data().mDayData.isDayOrNight != day) clock.DaySetting(0);
  // The first part of a half gets the time of both its parts, the second just its own: day takes
  // rows 1 and 2, dusk row 2, night rows 3 and 4, dawn row 4.
  clock.DaySetting(seconds(part) + (part % 2 ? seconds(part + 1) : 0));
  for (MainLight* light : World::Get().Scene().GetAllBelow<MainLight>()) light->Turn(arguments, 0);
}

GAME_COMMAND(scene, "NAME", "another scene, such as Sheet with all buildings") {
  // Asked beforehand, so that a mistyped name ends here with a message and the present scene
  // stays.
  if (!Use<Content>().Template(arguments)) throw std::runtime_error("there is no such scene");
  LoadScene(arguments);
}

GAME_COMMAND(show, "WINDOW {RECORD}", "opens a window, with its record as JSON") {
  // Splits at the first space, so the record may contain more of them. Without a space, end is the
  // whole length and the record stays empty.
  const size_t end = std::min(arguments.find(' '), arguments.size());
  const std::string name = arguments.substr(0, end), record = arguments.substr(end);
  UIMgr& windows = UIMgr::Ins();
  const std::clock_t began = std::clock();
  // A window that isn't there yet is loaded before it is shown, so that its record is in place
  // when ShowUI runs. The time measured includes this loading, so a second opening can be quicker.
  if (!windows.GetUIByAllUIDic(name)) windows.PreLoadUI(name);
  if (UIBase* window = windows.GetUIByAllUIDic(name); window && !record.empty()) window->ReadData(ParseJson(record));
  const UIBase* window = windows.ShowUI(name);
  if (!window) throw std::runtime_error("there is no such window");
  const double took = 1000.0 * double(std::clock() - began) / CLOCKS_PER_SEC; // of the processor: others may be busy
  std::printf("%s opened in %.1f ms\n", name.c_str(), took);
  // The script goes on when the window has finished opening. The Ref ends the wait too if the
  // window goes away meanwhile.
  Use<Script>().Wait([window = Ref(window)] { return window && window->Opening(); });
}

GAME_COMMAND(hide, "WINDOW", "closes it") { UIMgr::Ins().HideUI(arguments); }

GAME_COMMAND(click, "WINDOW/ELEMENT", "a click on a button of an open window, such as UIBuCreat/m_CloseBtn") {
  SceneObject* element = UIMgr::Ins().Element(arguments);
  // The name may be that of an element around the button. A missing element and one without a
  // button give the same message.
  Button* button = element ? element->GetBelow<Button>() : nullptr;
  if (!button) throw std::runtime_error("there is no such button to be seen");
  if (!button->Interactable()) throw std::runtime_error("it can't be pressed now");
  // Raises the click directly, with no touch, so it works even when something covers the button.
  // The finger command tests whether it can be reached.
  button->clicked();
}

GAME_COMMAND(chapter, "NUMBER", "sails to another chapter") {
  const int chapter = std::atoi(arguments.c_str());
  // Text that is no number becomes 0 and has to pass this test like any other chapter.
  if (!Map_DataGetter::GetData().Has(chapter)) throw std::runtime_error("there is no such chapter");
  UIMgr::Ins().ShowUI<JumpScenePanel>({.chapterID = chapter});
}

GAME_COMMAND(language, "NUMBER", "another language, by its row in the table of languages") {
  // Set first, because ChangeLanguage is told nothing and the texts are renewed after it. The
  // number isn't compared with the table here.
  PlayerDataMgr::data->playerGameLanguageID = std::atoi(arguments.c_str());
  LanguageMgr::ChangeLanguage();
  LanguageMgr::SetLanguageMgrText();
}

GAME_COMMAND(notch, "TOP,BOTTOM", "the phone covers so many pixels of the picture there") {
  float top = 0, bottom = 0;
  // What can't be read stays 0, so "100" alone covers the top and leaves the bottom free.
  std::sscanf(arguments.c_str(), "%f,%f", &top, &bottom);
  const float height = Use<Input>().ScreenSize().y;
  // Shares of the height, counted from below: "100,50" on 2000 pixels leaves the range from 0.025
  // to 0.95.
  SafeArea::Set({{0, bottom / height}, {1, 1 - top / height}});
}

GAME_COMMAND(switch, "NAME",
             "turns a developer's switch on or off, in the debug model: closeMonster, isResOne_hp ...") {
  using Switches = InputTestMgr;
  // Holds the addresses of the switches, so flipping through the map changes the switch itself.
  static const std::map<std::string, bool*> all = {{"isCloseGuide", &Switches::isCloseGuide},
                                                   {"closeMonster", &Switches::closeMonster},
                                                   {"isAIState", &Switches::isAIState},
                                                   {"isOneAI", &Switches::isOneAI},
                                                   {"isResOne_hp", &Switches::isResOne_hp},
                                                   {"isCloseBuildTest", &Switches::isCloseBuildTest},
                                                   {"m_DebugBuild", &Switches::m_DebugBuild},
                                                   {"m_CloseOffline", &Switches::m_CloseOffline},
                                                   {"m_CloseCreatBuild", &Switches::m_CloseCreatBuild}};
  const auto found = all.find(arguments);
  if (found == all.end()) throw std::runtime_error("there is no such switch");
  // Some switches count in the debug model alone, and g_CloseOffline even clears its own outside
  // it. The model is set when a switch is turned off as well.
  GameConfig::GameSetting().gameModel = GameModel::Debug;
  *found->second = !*found->second;
}

GAME_COMMAND(guide, "[STEP]", "guides lead again from the next island on; a step such as 104 at its next occasion") {
  InputTestMgr::isCloseGuide = false;
  // Without its entry the step no longer counts as done. With no argument this asks for step 0.
  PlayerDataMgr::GetGuideRateDic().Remove(std::atoi(arguments.c_str()));
}

// At once: the first villager would bring the guide along.
SCRIPT_COMMAND(noguide, "", "every guide counts as finished", InChapter) {
  // The loop below reaches just the steps that already have an entry; this switch stands for the
  // others.
  InputTestMgr::isCloseGuide = true;
  for (auto& [step, done] : PlayerDataMgr::GetGuideRateDic()) done = true;
  PlayerDataMgr::GetStoreSave().unlockBox = true;
}

} // namespace Orbek
