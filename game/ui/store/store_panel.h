// The store: boxes, packs, diamonds for a video; and a page for each pack and for the second keeper.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "game/framework/ui_base.h"
#include "game/ui/store/ad_pack.h"
#include "game/ui/store/diamond_videos.h"
#include "game/ui/store/gain_row.h"

namespace Orbek {

enum class StoreType : int { None, S_Offline, S_giftBag3, S_giftBag, CharacterPack };

struct StorePanelData : UIDataBase {
  StoreType storeType = StoreType::S_giftBag;
  bool returnStorePanel = false; // leaving the page leads back to all there is
  FIELDS(storeType, returnStorePanel)
};

// A tile that leads to something: a box, or a page of the store.
class GiftBoxItem : public Component {
public:
  enum class Leads : int { Crate, Chest, Vault, Builders, Keeper };
  Leads leads = Leads::Crate;
  Ref<Text> title_Text, down_Text, dec_Text; // its name; what it takes; a word about it
  Ref<Button> onClick_Btn;
  Ref<SceneObject> ads_obj; // a video opens it
  Maybe<Group> Face;        // of its button, grey while one waits
  Maybe<SceneObject> Waits; // says for what
  FIELDS(leads, title_Text, down_Text, dec_Text, onClick_Btn, ads_obj, Face, Waits)

  void OnCreate() override;
  void OnEnable() override { OnInit(); }
  void OnFrame() override;
  void OnInit();
};

// Diamonds for a video, or for several.
class DiamondAdFree : public Component {
public:
  int _rewardAmount = 10, _dailyExtraReward = 0, _watchAdRequire = 1;
  double _timeIntervalMins = 5;
  Ref<Text> numTxt, _claimTextEnable, _cdText;
  Ref<SceneObject> _dailyExtraObj, _adNotReadyObj;
  Ref<Button> getBtn;
  FIELDS(_rewardAmount, _dailyExtraReward, _watchAdRequire, _timeIntervalMins, numTxt, _claimTextEnable, _cdText,
         _dailyExtraObj, _adNotReadyObj, getBtn)

  void OnCreate() override;
  void OnFrame() override;

private:
  DiamondVideos Videos() const { return {_rewardAmount, _dailyExtraReward, _watchAdRequire, _timeIntervalMins}; }
};

// A hero of the heroes' pack, in the frame of his rarity: small with his pieces, or large without them.
class PackHero : public RowOf<Goods> {
public:
  Ref<Image> Frame, Face;
  Maybe<Text> Amount;
  FIELDS(Frame, Face, Amount)
  void Show() override;
};

// A round of a pack, by its place.
class PackStage : public RowOf<int> {
public:
  Rows<GainRow> RewardItems;
  Ref<Text> Videos;
  Ref<SceneObject> Lock, Claimed;
  Ref<Button> ClaimBtn;
  FIELDS(RewardItems, Videos, Lock, Claimed, ClaimBtn)
  void OnCreate() override;
  void Show() override;
};

class PackPage : public Component {
public:
  bool heroes = false;
  Rows<PackStage> Stages;
  Ref<Image> _progressImage;
  Ref<Button> _adButton;
  Ref<Text> _buttonText, _countdownText;
  Ref<SceneObject> _countdownObj;
  FIELDS(heroes, Stages, _progressImage, _adButton, _buttonText, _countdownText, _countdownObj)

  AdPack Pack() const { return heroes ? AdPack::Heroes() : AdPack::Resources(); }
  void ClaimReward(int stage);
  void ResetProgress();
  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;
};

class StorePanel : public UIWindow<StorePanelData> {
public:
  static constexpr int KeeperPrice = 888;
  Ref<SceneObject> Store1_obj, Store2_obj; // a page; all there is
  Ref<SceneObject> SecondKeeper, BuildersPack, HeroesPack;
  Ref<Rect> Panel;
  Ref<SceneObject> Boxes; // not before the guide has found the first one
  Ref<ScrollView> _Scroll_View;
  Ref<Text> jewelCount_Text;
  Ref<Button> CharacterPack_obj, _purchaseButton, Dim, Close_btn;
  Ref<SceneObject> Hired;           // the second keeper
  Rows<PackHero> Heroes, Portraits; // of the heroes' pack: on its tile, on its page
  Rows<GainRow> Also;               // what else it holds
  FIELDS_AFTER(UIBase, Store1_obj, Store2_obj, SecondKeeper, BuildersPack, HeroesPack, Panel, Boxes, _Scroll_View,
               jewelCount_Text, CharacterPack_obj, _purchaseButton, Dim, Close_btn, Hired, Heroes, Portraits, Also)

  static StorePanel* Open(StoreType page); // comes to the front when it is open already
  void ShowStore(StoreType storeType, bool returnStore);
  void SetScrollView(); // down to the diamonds
  GiftBoxItem* Crate() const;
  void OnInit() override;
  void OnShow() override;
  void OnHide() override { mPanelData = {}; } // next time it shows all there is

private:
  void RefreshJwele();
  void BuyKeeper();
  Tween count_;
  float shown_ = 0;
};

struct UIDiamondShopData : UIDataBase {
  std::function<void()> ByShop = {}; // once the store is open
};

// Too few diamonds: back, or to the store.
class UIDiamondShop : public UIWindow<UIDiamondShopData> {
public:
  Ref<Button> bg_Img, cancel_btn, go_btn, close_Btn;
  FIELDS_AFTER(UIBase, bg_Img, cancel_btn, go_btn, close_Btn)
  void OnInit() override;
  void OnShow() override { Object().MoveLast(); }
};

} // namespace Orbek
