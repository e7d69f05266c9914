// Hands out what the archives hold. The rest of the game names assets by their archive and name.
#pragma once
#include "engine/content/content.h"
#include "engine/text/font.h"
#include "game/framework/singleton.h"

namespace Orbek {

class AssetMgr : public Singleton<AssetMgr> {
public:
  std::shared_ptr<const Font> ThaiFont; // for the one language that needs its own

  void Init();

  // The template of the archive that has its name; null when there is none.
  std::shared_ptr<const Node> LoadObjPfefab(const std::string& name);
  SceneObject* LoadGameobj(const std::string& name); // a new instance of it
  // An instance of a template among the built-in resources; null when there is none.
  SceneObject* LoadResource(const std::string& path);
  // Null without a word: many icons are optional.
  std::shared_ptr<const Sprite> LoadTexture(const std::string& abName, const std::string& textureName);
  OrderedMap<std::string, std::shared_ptr<const Sprite>> LoadAllTexture(const std::string& abName);
  std::shared_ptr<const std::string> LoadAsset(const std::string& abName, const std::string& assetName);
  void UnloadAsset(const std::string& abName) { Use<Content>().Release(abName); }
  void ForceUnloadAsset(const std::string& abName) { Use<Content>().ForceRelease(abName); }

  // The text of a table as nodes; Nothing when there is none.
  static Node GetExcleData(const std::string& assetName);
  // A text from a downloaded archive. Nothing when there is none, or unless the settings prefer downloads.
  static std::optional<std::string> Downloaded(const std::string& archive, const std::string& assetName);
};

} // namespace Orbek
