#include "game/ui/store/get_goods_panel.h"
#include "engine/motion/tween.h"
#include "game/framework/language_mgr.h"
#include "game/framework/math_tools.h"
#include "game/framework/music_mgr.h"
#include "game/rewards/sdk_ad_mgr.h"
#include "game/tables/offer_tables.h"
#include "game/ui/store/ad_pack.h"
#include "game/ui/store/ui_res_eff.h"
#include "texts/2.h"
#include "texts/52.h"

namespace Orbek {
COMPONENT(GetGoodsPanel)
namespace {
constexpr size_t Gift = 6;   // its place among the amounts of diamonds, after the packs
constexpr float Abreast = 4; // as many fit at their full size
} // namespace

void GetGoodsPanel::OnInit() { ClosedBy({Buy_btn, Close_btn}); }

void GetGoodsPanel::OnShow() {
  Object().MoveLast();
  const bool keeper = mPanelData.goods == GoodsType::offline, pack = mPanelData.goods == GoodsType::cardGiftPack2;
  const bool diamonds = !keeper && !pack;
  Icon2_obj->SetActive(keeper);
  Offline_obj->SetActive(keeper);
  Crad_obj->SetActive(pack);
  Icon_img->Object().SetActive(diamonds);
  jewelCount_Text->Object().SetActive(diamonds);
  LanguageMgr::SetTranstion(Head_Text.get(), keeper ? texts::t52::keeper : texts::t2::reward);
  MusicMgr::Ins().PlayMusicEff(SoundType::Store_Buy);
  if (mPanelData.goods == GoodsType::jewel_sign) SDK_AD_Mgr::SendData("Checkin_Reward_Get");
  const bool named = !mPanelData.all.empty();
  if (diamonds) {
    const int num =
        named ? mPanelData.all.front().num : Store_DataGetter::GetDataByID(StoreRow::Diamonds).count.at(Gift);
    jewelCount_Text->Set("+" + MathToolss::GetLongString(num));
  }
  if (!pack) return;

  std::vector<Goods> all; // a new hero comes before his pieces
  for (const Goods& goods : named ? mPanelData.all : AdPack::HeroesShown()) {
    const auto& fresh = mPanelData.unlockID;
    if (std::find(fresh.begin(), fresh.end(), goods.id) != fresh.end()) all.push_back({goods.id, 1});
    all.push_back(goods);
  }
  Content_trans.Fill(all);
  Crad_obj->transform.SetLocalScale(std::min(1.f, Abreast / float(std::max<size_t>(1, all.size()))));
  float delay = 0.3f;
  for (GainRow* row : Content_trans.All()) {
    Tween(Showing()).Unscaled().Delay(delay).Scale(*row, 1, 0.25f).From(0).Ease(Ease::OutBack);
    delay += 0.2f;
  }
}

void GetGoodsPanel::OnHide() {
  if (mPanelData.goods != GoodsType::offline) ShowGains(mPanelData.all);
}

} // namespace Orbek
