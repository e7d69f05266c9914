// What something costs, on kit/cost and kit/material: icon, amount, and whether one has it. It follows the stock.
//
//   Rows<Price> m_UpLvMatsParent;                              // several
//   m_UpLvMatsParent.Fill(Price::List(building.m_MainMats()));
//   Ref<Price> Cost;                                           // one
//   Cost->Set(StaticValue::DiamPropID, 45);
#pragma once
#include "engine/core/ordered_map.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/framework/rows.h"

namespace Orbek {

struct Cost {
  int resource = 0, number = 0;
  bool operator==(const Cost&) const = default;
};

class Price : public RowOf<Cost> {
public:
  Ref<Image> icon;
  Ref<Text> amount;
  Maybe<SceneObject> Short;      // lit while one has too little
  bool stock = true;             // what one has stands before it, "1,240 / 900"
  std::string lacking = "short"; // the colour while one has too little
  FIELDS(icon, amount, Short, stock, lacking)

  static constexpr int Fame = 0; // stands for a resource: the settlement must have it, and keeps it
  void Set(int resource, int number);
  bool Enough() const;

  static std::vector<Cost> List(const OrderedMap<int, int>& resources);
  static std::vector<Cost> List(const std::vector<int>& pairs); // resource, amount, resource, amount ...
  // The same; but first comes fame, and while that is missing nothing else matters.
  static std::vector<Cost> Of(const OrderedMap<int, int>& resources, int fame);

  static void TellShort(const Rows<Price>& prices); // the first that one can't pay, and that a tap on it leads on

  void OnCreate() override;
  void Show() override;

private:
  int Held() const;
};

} // namespace Orbek
