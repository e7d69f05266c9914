// Offers, chests and the store.
#include "game/tables/card_tables.h"
#include "game/tables/check/check.h"
#include "game/tables/offer_tables.h"

namespace ember::check {

// Checks what is offered to the player: offers, chests and their stages for each chapter from 1 to
// 3, then the store, which has one copy. In each part the contents of rows are judged inside the
// lambdas, and separate loops with Has see to it that the rows with fixed numbers exist. Many
// columns are flat lists of pairs, walked in steps of two.
void Offers(Report& report) {
  for (int chapter = 1; chapter <= 3; ++chapter) {
    Rows<PZB_IntervalAdv_DataGetter>(
        report, chapter, [&](const PZB_IntervalAdv_PropertyBase& row, const Subject& subject) {
          subject.Text("title", row.title);
          subject.Text("Des1", row.Des1);
          // Only an offer that runs for a time needs this second text; a gift has effTime 0.
          if (row.effTime > 0) subject.Text("Des2", row.Des2);
          // The mtID that a gift must have: 2 for offer 1, 3 for offer 4. 0 means that the offer
          // is no gift.
          const int gift = row.ID == 1 ? 2 : row.ID == 4 ? 3 : 0;
          subject.Rule(row.ID >= 1 && row.ID <= 4, "there are the offers 1 to 4");
          // Both the rule and its message depend on gift. Offer 4 passes with effTime 0 and mtID
          // 3, while offer 2 with effTime 0 is reported.
          subject.Rule(gift ? row.effTime == 0 && row.mtID == gift : row.effTime > 0,
                       gift ? "this is a gift: effTime 0 and mtID " + std::to_string(gift)
                            : "effTime should be the seconds that it lasts");
          std::set<int> seen;
          // The first number of each pair is the resource, made an int to compare it. {3, 10, 5,
          // 20, 3, 5} is reported at its third pair.
          for (size_t i = 0; i + 1 < row.pre.size(); i += 2)
            subject.Rule(seen.insert(int(row.pre[i])).second, "pre names a resource twice");
          // A building and its level. A shorter list asks for no building and is no mistake.
          if (row.buildIdLv.size() >= 2) subject.Building("buildIdLv", row.buildIdLv[0], row.buildIdLv[1], chapter);
        });
    Rows<PZB_ResidentAdv_DataGetter>(
        report, chapter, [&](const PZB_ResidentAdv_PropertyBase& row, const Subject& subject) {
          subject.Text("title", row.title);
          subject.Text("Des1", row.Des1);
          subject.Rule(row.DiamExpNum.size() == 6 && row.moveSp2.size() == 6 && row.effNum2.size() == 6 &&
                           row.addRes.size() == 6,
                       "DiamExpNum, moveSp2, effNum2 and addRes should have six steps");
          // Step 0 is 1.5, step 2 is 1.7. The small tolerance is needed because tenths are not
          // exact in a float, so a plain comparison could reject a correct row.
          for (size_t i = 0; i < row.effNum2.size(); ++i)
            subject.Rule(std::abs(row.effNum2[i] - 1.5f - 0.1f * float(i)) < 0.001f,
                         "effNum2 should be 1.5, 1.6 …, as the window says");
          subject.Rule(row.effTime > 0 && row.maxTime >= row.effTime, "maxTime should not be below effTime");
        });
    Rows<PZB_SpecialAdv_DataGetter>(report, chapter,
                                    [&](const PZB_SpecialAdv_PropertyBase& row, const Subject& subject) {
                                      // The loop doesn't know which of the three it holds, so the
                                      // message names them together.
                                      for (auto* text : {&row.title1, &row.title2, &row.title3})
                                        subject.Text("each of title1 to 3", *text);
                                      for (auto* text : {&row.Des1, &row.Des2, &row.Des3})
                                        subject.Text("each of Des1 to 3", *text);
                                      subject.Pairs("canIdWeight", row.canIdWeight);
                                      // Weights stand at the odd places. The length is tested
                                      // first, so an empty list is reported without being read.
                                      subject.Rule(row.canIdWeight.size() >= 2 && row.canIdWeight[1] > 0,
                                                   "canIdWeight should begin with a weight above 0");
                                      // Chests stand at the even places: {1, 50, 3, 20} has the
                                      // chests 1 and 3. Only one number is read in each step, so
                                      // the plain bound is enough and a last chest without a
                                      // weight is looked at, too.
                                      for (size_t i = 0; i < row.canIdWeight.size(); i += 2)
                                        subject.Rule(row.canIdWeight[i] >= 1 && row.canIdWeight[i] <= 3,
                                                     "canIdWeight: there are the chests 1 to 3");
                                    });
    Rows<PZB_LuckyBox_DataGetter>(report, chapter, [&](const PZB_LuckyBox_PropertyBase& row, const Subject& subject) {
      subject.Text("title1", row.title1);
      subject.Text("Des1", row.Des1);
      if (row.buildIdLv.size() >= 2) subject.Building("buildIdLv", row.buildIdLv[0], row.buildIdLv[1], chapter);
    });
    // With the rule above that allows only 1 to 4, and Rows reporting doubles, a chapter that
    // passes has exactly these four offers.
    for (int offer : {1, 2, 3, 4})
      if (!Has<PZB_IntervalAdv_DataGetter>(offer, chapter))
        report.Say("PZB_IntervalAdv", chapter, "offer " + std::to_string(offer) + " is missing");
    // Declared inside the loop so that each chapter starts from 0; the first Stage must therefore
    // be above 0.
    int stage = 0;
    Rows<PZB_LuckyBoxStage_DataGetter>(report, chapter,
                                       [&](const PZB_LuckyBoxStage_PropertyBase& row, const Subject& subject) {
                                         subject.Rule(row.Stage > stage, "Stage should ascend");
                                         // Set even after a mistake, so each row is held against
                                         // the one before it. With 1, 5, 3, 4 only the 3 is
                                         // reported. Gaps are allowed.
                                         stage = row.Stage;
                                       });
    if (!Has<PZB_ResidentAdv_DataGetter>(1, chapter)) report.Say("PZB_ResidentAdv", chapter, "row 1 is missing");
    if (!Has<PZB_SpecialAdv_DataGetter>(1, chapter)) report.Say("PZB_SpecialAdv", chapter, "row 1 is missing");
    if (!Has<PZB_LuckyBox_DataGetter>(1, chapter)) report.Say("PZB_LuckyBox", chapter, "row 1 is missing");
  }
  Rows<Store_DataGetter>(report, -1, [&](const Store_PropertyBase& row, const Subject& subject) {
    if (row.id == StoreRow::Diamonds) subject.Rule(row.count.size() == 7, "count should be seven amounts");
    if (row.id == StoreRow::AdvancedBox || row.id == StoreRow::RareBox)
      subject.Rule(row.pisces > 0, "pisces should be the price in diamonds");
    // Ends the rules for this row only; Rows goes on with the next. Rules for other rows belong
    // above this line.
    if (row.id != StoreRow::HeroesPack) return;
    subject.Rule(row.giftId.size() == 3 && row.count.size() == 3 && row.give.size() == 3,
                 "giftId, count and give should be three heroes and their pieces");
    // Runs whatever the length of the list is, so wrong heroes are named even when the rule above
    // has failed.
    for (int hero : row.giftId)
      subject.Rule(Has<PZBSpecialRole_DataGetter>(hero), "giftId: there is no hero " + std::to_string(hero));
  });
  for (int row : {StoreRow::Diamonds, StoreRow::AdvancedBox, StoreRow::RareBox, StoreRow::HeroesPack})
    if (!Has<Store_DataGetter>(row)) report.Say("Store", -1, "row " + std::to_string(row) + " is missing");
}

} // namespace ember::check
