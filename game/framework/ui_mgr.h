// Opens and closes windows by their class. A window is loaded with its first showing and stays for the run.
#pragma once
#include "game/framework/singleton.h"
#include "game/framework/ui_base.h"

namespace Orbek {

class UIMgr : public Singleton<UIMgr> {
public:
  std::vector<std::string> PreLoadPanelName;
  std::array<Ref<SceneObject>, 7> levels; // where windows hang, in the order of UILevel
  FIELDS(PreLoadPanelName, levels)

  void Init();
  void PreLoadUI(const std::string& panelName);

  template <class T> T* ShowUI() { return dynamic_cast<T*>(ShowUI(World::NameOf(typeid(T)))); }
  template <class T> T* ShowUI(const typename T::Data& data) {
    return dynamic_cast<T*>(ShowUI(World::NameOf(typeid(T)), &data));
  }
  // An open window isn't shown again: its record is lost. Null when it can't be loaded.
  UIBase* ShowUI(const std::string& panelName, const UIDataBase* data = nullptr, bool forceShow = false);

  // The action runs at once, not at the end of the closing animation; not at all when the window isn't open.
  template <class T> void HideUI(std::function<void()> action = {}) { HideUI(World::NameOf(typeid(T)), action); }
  void HideUI(const std::string& panelName, const std::function<void()>& action = {});
  void HideAllUI(bool isHideAbove);    // false: those of the level Bottom stay
  void HideOthers(const UIBase& than); // but for those of the levels below View
  void HideUILevel(UILevel level);
  void HideAllUI_oftenShow();
  bool ViewCleared() const;   // an open window wants to see the island
  int GetShowUICount() const; // without those that are often shown
  static float BelowTitle();  // a height on the canvas: title and cross of the highest windows lie above it

  // The loaded instance, open or not; the open one. Null when there is none.
  template <class T> T* GetUIByAllUIDic() const { return dynamic_cast<T*>(GetUIByAllUIDic(World::NameOf(typeid(T)))); }
  template <class T> T* GetUIByShowingUIDic() const { return dynamic_cast<T*>(Open(World::NameOf(typeid(T)))); }
  UIBase* GetUIByAllUIDic(const std::string& panelName) const;
  bool IsOpen(const std::string& panelName) const { return Open(panelName) != nullptr; }

  // What the guide, tasks, scripts and tests point at: an element of an open window by its address, such as
  // "UICanteen/m_UpBuildBtn" or "UIBuCreat/Entry1003/m_CreatBtn". Null while it isn't there to be seen.
  SceneObject* Element(std::string_view address) const;

  // Whether a window may open now: when no others than those named are open. If not, it opens as soon as that is so.
  // Of several records for one class of window the last one counts.
  template <class T> bool IsCanShowUI(const typename T::Data& data, const std::vector<std::string>& among) {
    return IsCanShowUI(
        World::NameOf(typeid(T)), [this, data] { ShowUI<T>(data); }, among);
  }
  void ClearWaitList() { waiting_.clear(); }

  // Forgets a window whose object was destroyed; the next showing loads it anew.
  void RemoveDic(const std::string& panelName);
  // Destroys a window and releases its archive.
  void Unload(const std::string& panelName);
  template <class T> void Unload() { Unload(World::NameOf(typeid(T))); }
  // Destroys all windows but those of the world's widgets, and forgets them all.
  void ClearUIRoot();

private:
  using Windows = OrderedMap<std::string, Ref<UIBase>>; // by lower-case class name
  struct WaitParam {
    std::function<void()> show;
    std::vector<std::string> among;
  };
  bool IsCanShowUI(const std::string& panelName, std::function<void()> show, const std::vector<std::string>& among);
  bool OnlyOpen(const std::vector<std::string>& among) const;
  void CheckIsNeedShowWaitedUI();
  UIBase* Load(const std::string& panelName);
  UIBase* Open(const std::string& panelName) const;
  void HideWhere(const std::function<bool(const UIBase&)>& wanted);
  Windows dicAllUI_, dicShowingUI_;
  std::vector<std::string> initPanelList_;
  OrderedMap<std::string, WaitParam> waiting_; // by class name
};

struct UIMgrLoader {
  static void Init(); // the root of all windows, once a run
};

} // namespace Orbek
