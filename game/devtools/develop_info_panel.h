// Lists of facts: about the application and its machine, and how much memory goes where.
#pragma once
#include "engine/ui/text.h"
#include "game/framework/rows.h"
#include "game/framework/singleton.h"

namespace Orbek {

class DevelopInfoRow : public RowOf<std::string> {
public:
  void Show() override { GetBelow<Text>()->Set(item); }
};

class DevelopPanelBase : public Component {
public:
  Rows<DevelopInfoRow> itemParentTrans;
  FIELDS(itemParentTrans)

protected:
  void ResgisterItem(const std::string& key, const std::string& value);
  void ShowItems();

private:
  std::vector<std::string> items_;
};

class DevelopOtherPanel : public DevelopPanelBase {
public:
  void OnStart() override;
};

class DevelopProfilerPanel : public DevelopPanelBase {
public:
  void OnEnable() override; // and every second from then on
};

} // namespace Orbek
