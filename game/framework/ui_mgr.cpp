#include "game/framework/ui_mgr.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/core/read_fields.h"
#include "engine/core/template.h"
#include "engine/core/words.h"
#include "engine/ui/canvas.h"
#include "game/framework/asset_mgr.h"
#include "game/framework/rows.h"

namespace Orbek {
COMPONENT(UIMgr)

void UIMgrLoader::Init() {
  if (!World::Get().Persistent().Child("UIRoot") && !World::Get().Scene().Find("UIRoot")) {
    SceneObject* root = AssetMgr::Ins().LoadResource("ModulesAssets/UIRoot");
    if (!root) return;
    root->name = "UIRoot";
  }
  UIMgr::Ins().Init();
}

void UIMgr::Init() {
  Object().Survive();
  for (const std::string& name : PreLoadPanelName)
    if (!name.empty()) PreLoadUI(name);
  InWorld().sceneLoaded.Listen(*this, [this](SceneObject&) { ClearWaitList(); });
}

void UIMgr::PreLoadUI(const std::string& panelName) {
  const std::string key = Lower(panelName);
  if (dicAllUI_.Contains(key)) return LogInfo(key + ":该面板已经预加载过!");
  UIBase* window = Load(panelName);
  if (!window) return LogError("加载" + panelName + "失败！");
  dicAllUI_.Set(key, window);
  window->PreLoad();
  LogInfo("预加载面板:" + panelName);
}

UIBase* UIMgr::Load(const std::string& panelName) {
  const std::string key = Lower(panelName);
  auto pattern = AssetMgr::Ins().LoadObjPfefab(panelName);
  if (!pattern) return LogError("加载prefab == null:" + key + "失败!"), nullptr;
  // Built without running anything: the window is dressed and hung first.
  auto object = Build(World::Get(), *pattern, LogMistake);
  UIBase* window = object->Get<UIBase>();
  if (!window) return LogError("请在" + key + "上挂载脚本！"), nullptr;
  Rect* rect = Rect::Of(*object);
  if (!rect) return LogError("加载" + key + "失败！"), nullptr;
  object->name = panelName;
  object->SetActive(false);
  levels[int(window->uiLevel)]->Adopt(std::move(object));
  rect->Fill();
  return window;
}

UIBase* UIMgr::ShowUI(const std::string& panelName, const UIDataBase* data, bool forceShow) {
  const std::string key = Lower(panelName);
  Ref<UIBase> window = GetUIByAllUIDic(panelName);
  if (!window) RemoveDic(panelName); // its object may have been destroyed
  if (dicShowingUI_.Contains(key) && !forceShow) {
    LogInfo(key + ":该面板已经显示出来了!");
    return window.get();
  }
  if (!window) window = Load(panelName);
  if (!window) return LogError("加载" + panelName + "失败！"), nullptr;

  if (window->showMode != UIShowMode::DoNothing) HideAllUI(window->showMode == UIShowMode::HideAll);
  dicAllUI_.Set(key, window);
  dicShowingUI_.Set(key, window);
  if (std::find(initPanelList_.begin(), initPanelList_.end(), key) == initPanelList_.end()) {
    window->Init();
    initPanelList_.push_back(key);
  }
  window->Show(data);
  return window.get();
}

void UIMgr::HideUI(const std::string& panelName, const std::function<void()>& action) {
  const std::string key = Lower(panelName);
  const Ref<UIBase> window = dicShowingUI_.Get(key);
  if (!window) return;
  window->Hide(action); // it still counts as open while the action runs
  dicShowingUI_.Remove(key);
  CheckIsNeedShowWaitedUI();
}

// ---- windows that wait for others to close ----

bool UIMgr::OnlyOpen(const std::vector<std::string>& among) const {
  return !dicShowingUI_.empty() && std::all_of(dicShowingUI_.begin(), dicShowingUI_.end(), [&](auto& open) {
    return open.second && (open.second->uiLevel == UILevel::WorldToScreen ||
                           std::find(among.begin(), among.end(), open.second->Object().name) != among.end());
  });
}
bool UIMgr::IsCanShowUI(const std::string& panelName, std::function<void()> show,
                        const std::vector<std::string>& among) {
  if (among.empty() || OnlyOpen(among)) return true;
  if (!dicShowingUI_.empty()) waiting_.Set(panelName, {std::move(show), among});
  return false;
}
void UIMgr::CheckIsNeedShowWaitedUI() {
  const auto now = waiting_;
  for (auto& [name, wait] : now) {
    if (!OnlyOpen(wait.among)) continue;
    waiting_.Remove(name);
    wait.show();
  }
}

// ---- several at once ----

void UIMgr::HideWhere(const std::function<bool(const UIBase&)>& wanted) {
  const Windows open = dicShowingUI_; // windows close others when they close
  for (auto& [key, window] : open) {
    if (window && !wanted(*window)) continue;
    if (window && dicShowingUI_.Contains(key)) window->Hide({});
    dicShowingUI_.Remove(key);
  }
}
void UIMgr::HideAllUI(bool isHideAbove) {
  const UILevel lowest = isHideAbove ? UILevel::Bottom : UILevel::View; // never the widgets over the island
  HideWhere([=](const UIBase& window) { return window.uiLevel >= lowest; });
}
void UIMgr::HideOthers(const UIBase& than) {
  HideWhere([&](const UIBase& window) { return &window != &than && window.uiLevel >= UILevel::View; });
}
void UIMgr::HideUILevel(UILevel level) {
  HideWhere([=](const UIBase& window) { return window.uiLevel == level; });
}
void UIMgr::HideAllUI_oftenShow() {
  HideWhere([](const UIBase& window) { return !window.oftenShow; });
}
bool UIMgr::ViewCleared() const {
  return std::any_of(dicShowingUI_.begin(), dicShowingUI_.end(),
                     [](auto& open) { return open.second && open.second->clearsView; });
}
int UIMgr::GetShowUICount() const {
  int count = 0;
  for (auto& [key, window] : dicShowingUI_)
    if (window && !window->oftenShow) ++count;
  return count;
}

float UIMgr::BelowTitle() {
  constexpr float Highest = 1180, LowerBy = 26, Title = 64; // kit/page
  return (CanvasSize().y + Highest) / 2 - LowerBy - Title;
}

UIBase* UIMgr::GetUIByAllUIDic(const std::string& panelName) const { return dicAllUI_.Get(Lower(panelName)).get(); }
UIBase* UIMgr::Open(const std::string& panelName) const { return dicShowingUI_.Get(Lower(panelName)).get(); }

SceneObject* UIMgr::Element(std::string_view address) const {
  const size_t end = std::min(address.find('/'), address.size());
  const UIBase* window = Open(std::string(address.substr(0, end)));
  if (!window || end == address.size()) return window ? &window->Object() : nullptr;
  const auto find = [&] {
    SceneObject* element = &window->Object();
    for (std::string_view path = address.substr(end + 1); element && !path.empty();) { // each name at any depth
      const size_t next = std::min(path.find('/'), path.size());
      element = element->Find(path.substr(0, next));
      path.remove_prefix(std::min(next + 1, path.size()));
    }
    return element;
  };
  SceneObject* element = find();
  if (!element) {
    elementMissed();
    element = find();
  }
  return element && element->Active() ? element : nullptr;
}

void UIMgr::RemoveDic(const std::string& panelName) {
  const std::string key = Lower(panelName);
  dicShowingUI_.Remove(key);
  dicAllUI_.Remove(key);
  std::erase(initPanelList_, key);
}
void UIMgr::Unload(const std::string& panelName) {
  UIBase* window = GetUIByAllUIDic(panelName);
  if (!window) return;
  window->Object().Destroy();
  AssetMgr::Ins().UnloadAsset(panelName);
  RemoveDic(panelName);
}
void UIMgr::ClearUIRoot() {
  for (size_t level = size_t(UILevel::Bottom); level < levels.size(); ++level)
    for (auto& window : levels[level]->Children()) window->Destroy();
  initPanelList_.clear();
  dicAllUI_.clear();
  dicShowingUI_.clear();
  ClearWaitList();
}

} // namespace Orbek
