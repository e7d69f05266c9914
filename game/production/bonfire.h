// Keeps the buildings around it from freezing while it burns. Its villagers bring the fuel, by night, too.
#pragma once
#include "game/buildings/build_info_base.h"

namespace Orbek {

class NewBonfire : public BuildInfoBase {
public:
  Ref<SceneObject> NewBonfireRadius; // a ring as wide as its warmth reaches, also seen while something else is placed
  FIELDS_AFTER(BuildInfoBase, NewBonfireRadius)

  static constexpr float Burns = 60; // seconds, a load of fuel
  int m_NeedMatID() const { return m_DataLvInfo()->FirePropID; }
  int g_CurrRealNeedNum() const { return m_DataLvInfo()->FireCost; } // a load
  int g_NeedCreatNum() const;                                        // missing for the next one
  float g_CurrCreatTime() const;                                     // seconds for which the present one has burned
  void AddCoalMat(int _Num);

  void OnCreate() override;
  void StartSelectPos() override;
  void OnCreatSave() override;
  void OnBuildUpData() override;
  void OnLick() override;
  void OnCloseSelect() override;

private:
  void SetFire(bool isfire);
  void ShowRadius(bool show);
};

} // namespace Orbek
