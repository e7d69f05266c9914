#pragma once
#include "engine/ui/button.h"
#include "game/tables/orbek.h"

namespace Orbek {

// A row in a window that says what it is about when it is tapped: a resource, or two texts of its template.
class ShowAddPropertyDesItem : public Component {
public:
  std::vector<int> m_PropertyTittleLanguage, m_PropertyDesLanguage;
  Ref<SceneObject> m_ShowPos; // where the description opens
  FIELDS(m_PropertyTittleLanguage, m_PropertyDesLanguage, m_ShowPos)

  void SetData(int _PropID) { m_CurrShowPropID = _PropID; }
  void OnCreate() override;

private:
  void ShowAddDes() const;
  std::optional<int> m_CurrShowPropID;
};

} // namespace Orbek
