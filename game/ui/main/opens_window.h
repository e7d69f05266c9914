// On a button, beside or inside it: a click opens a window. While there is no such window, the object isn't there.
//
//   - {use: kit/btn-round, name: m_PeopleMgrBtn, OpensWindow: {window: UIPeopleMgr}}
#pragma once
#include "engine/core/object.h"
#include "game/framework/orbek.h"

namespace Orbek {

class OpensWindow : public Component {
public:
  std::string window;
  std::string event;    // what analytics call the click
  bool byItself = true; // false: others decide whether it opens
  FIELDS(window, event, byItself)
  void OnCreate() override;
  void OnEnable() override;
};

} // namespace Orbek
