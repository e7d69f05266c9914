// Bars over buildings.
#pragma once
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/scene/world_ui.h"
#include "game/tables/static_value.h"

namespace Orbek {

// Hit points. A blow shortens the front at once; what it took off shrinks away behind it.
class WUI_BuildHPBar : public WorldUISign {
public:
  Ref<Image> m_ImagBar, m_ImagBarBG;
  Ref<Text> m_BarDes;
  FIELDS(m_ImagBar, m_ImagBarBG, m_BarDes)
  int Weight() const override { return 3; }
  void SetData(float _Curr, float _Max, bool _isSelect); // _isSelect: nothing shrinks
};

// How far a building is.
class WUI_CreatBuildBar : public WorldUISign {
public:
  Ref<Slider> m_Slider;
  Ref<Text> m_Des;
  FIELDS(m_Slider, m_Des)
  int Weight() const override { return 3; }
  void SetData(float _Curr, float _Max);
};

// The first material that a site still lacks.
class WUI_CreatMatBar : public WorldUISign {
public:
  Ref<Image> m_Icon;
  Ref<Slider> m_Slider;
  Ref<Text> m_Des;
  FIELDS(m_Icon, m_Slider, m_Des)
  int Weight() const override { return 3; }
  void SetData(const OrderedMap<int, int>& have, const OrderedMap<int, int>& need);

private:
  int shown_ = 0;
};

// How far a worker is.
class WUI_WorkerCircle : public WorldUIBase {
public:
  Ref<Image> m_ImagBar;
  FIELDS(m_ImagBar)
  void OnUpdate() override; // from afar it is small: there are many
};

// How far a batch is.
class WUI_CoalCreat : public WorldUIBase {
public:
  Ref<Image> m_ImagBar;
  FIELDS(m_ImagBar)
  void SetData(float _Curr, float _Max);
};

} // namespace Orbek
