// On a button, beside or inside it: a click opens a window.
//
//   - {use: kit/btn-round, name: m_PeopleMgrBtn, OpensWindow: {window: UIPeopleMgr}}
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace Orbek {

class OpensWindow : public Component {
public:
  std::string window;
  std::string event; // what analytics call the click
  FIELDS(window, event)
  void OnCreate() override;
  void Check(ContentCheck& check) override;
};

} // namespace Orbek
