// The look of a figure: face, fur and hair, clothes and tools by technology, and what is carried. Figures are one
// monkey with models that ride on it; see objects/workers/Monkey.yaml.
#pragma once
#include "engine/world/model.h"
#include "game/tables/building_kind.h"

namespace Orbek {

enum class ModeComToolType : int { chuizi01, futou, gao, spear }; // hammer, axe, pick

class AIMode : public Component {
public:
  Ref<Model> Figure, Look, Hat, Tool, Load;
  FIELDS(Figure, Look, Hat, Tool, Load)

  int mode_id = 0;  // row of PZBPlayerMode
  int build_id = 0; // table id of the building whose workers he looks like; -1: none

  // Dresses him; a look that he has already stays.
  void OnStart(int id, int g_BuildID);
  using Component::OnStart;
  void SetHead();
  void SetUpMode(int index = -1); // row of PZBTechnologyMode; -1: what has been researched
  void SetBody(int lv);
  void SetWeapon(int lv);

  void SetTool(ModeComToolType tool);
  void SetHildTool(); // empty hands, nothing on the back
  void SetHildItemMT();
  void SetItemMT(ModeItemType item);
  void SetItemMT(const std::string& item); // a model that one carries

  void OnCreate() override;

private:
  static void Put(const Ref<Model>& on, const std::string& model);
  std::string trade_; // his building's tool
  int curBody = 0, cuWeapon = 0;
};

} // namespace Orbek
