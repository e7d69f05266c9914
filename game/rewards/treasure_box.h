// Treasure boxes: what comes out, and when the normal one may be opened again.
#pragma once
#include "game/rewards/goods.h"
#include <vector>

namespace Orbek {

enum class BoxRewardType : int { Normal = 1, Advanced, Rare }; // rows of PZBBox
enum class RewardAddType : int { New, Add };                   // Add: pieces of a card that one has
enum class RewardType : int { Res, Role };

struct ShowRewardData {
  RewardAddType m_RewardAddType{};
  RewardType m_RewardType{};
  int m_RewardID = 0, m_AddNum = 0;
  int m_CurrResNUm = 0; // what one had before: of the resource, or of the card's pieces
  bool operator==(const ShowRewardData&) const = default;
};

// Draws and pays. Everything is the player's before anything of it is shown.
std::vector<ShowRewardData> OpenBoxReward(BoxRewardType box);

// What one draw from a pool of the box may bring now, and how likely; together 1.
struct BoxChance {
  Goods goods;
  float part = 0;
};
std::vector<BoxChance> BoxOdds(BoxRewardType box, int pool);

// The normal box opens free a few times in a period; in between a video opens it, if some time has passed since the
// last one. The store, the window and the sign on the main screen ask here.
struct NormalBox {
  enum Way { Free, Video, Wait };
  static Way Now();
  static int SecondsToFree();
  static int SecondsToVideo();
  static void Opened(Way way); // counts it
};

} // namespace Orbek
