#include "game/villagers/strokes.h"
#include "engine/core/format.h"
#include "game/framework/language_mgr.h"
#include "game/map/wild_mine.h"
#include "game/scene/map_cw_mgr.h"
#include "game/state/adv_buff.h"
#include "game/villagers/ai_am_control.h"
#include "game/villagers/ai_attribute.h"

namespace Orbek {

bool Strokes::Land(WildMine& node, AIAmControl* body, const AIAttribute& able, float seconds) {
  if (body) {
    body->gathers = int(node.wildMinesType);
    body->PlayAnimation(AAnimeType::_collec);
  }
  if ((since_ += seconds) < able._ColleSpeed()) {
    node.PlayAnim();
    return false;
  }
  since_ = 0;
  return true;
}

int StrikeNode(WildMine& node, float strength, int id, SceneObject& by, int musicId, const char* doubled) {
  const int gained = node.more.Add(float(node.ToWorkNum(strength, id, &by, musicId)) * AdvBuff::Gathering());
  if (gained <= 0) return 0;
  const std::string name = LanguageMgr::GetNewTranstion(PZBMainRes_DataGetter::GetDataByID(id).name);
  const char* reads = AdvBuff::GetAdBuff(AdvAllType::DoubleDrop) > 1 ? doubled : "{0}+{1}";
  MapCWMgr::Ins().ComIconMoveY(by, id, Format(reads, name, gained), 50);
  return gained;
}

} // namespace Orbek
