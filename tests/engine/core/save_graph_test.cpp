/*
 * Turns records into bytes and back, and checks that shared pointers and rings survive, that a
 * record may change its fields, and that damaged or forged bytes do no harm. The records name
 * their fields through FIELDS. The SaveGraph fixture gives each test a filled Player, its bytes
 * and a list of the lines logged.
 */
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/save_graph.h"
#include "engine/core/temporary_folder.h"
#include <cstring>

namespace ember {
namespace {

enum class Mood { Calm, Angry };

struct Spot {
  int x = 0, z = 0;
  bool operator==(const Spot&) const = default;
  FIELDS(x, z)
};
// Needed because Spot is a key in the heat map; equal spots give equal hashes, as the map
// requires.
struct SpotHash {
  size_t operator()(const Spot& spot) const { return size_t(spot.x * 31 + spot.z); }
};
struct Job {
  std::string name;
  int64_t count = 0;
  FIELDS(name, count)
};
struct Link {
  std::shared_ptr<Link> next;
  FIELDS(next)
};
struct Pirate {
  Mood mood = Mood::Calm;
  vec3 at{};
  FIELDS(mood, at)
};

namespace present {
// Holds many kinds of field at once. It lives in a namespace so that a changed record further down
// can bear the same name and be read from the same bytes.
struct Player {
  int lives = 3;
  int64_t diamonds = 0;
  float hunger = 1;
  double played = 0;
  bool open = false;
  std::string name;
  DateTime seen;
  std::optional<std::vector<int>> plots;
  std::optional<std::string> motto;
  std::shared_ptr<Pirate> guest;
  std::array<bool, 31> signedIn{};
  std::array<std::array<int, 2>, 2> board{};
  std::vector<std::shared_ptr<Job>> jobs, shown;
  OrderedMap<int, OrderedMap<std::string, Pirate>> raids;
  OrderedMap<Spot, float, SpotHash> heat;
  FIELDS(lives, diamonds, hunger, played, open, name, seen, plots, motto, guest, signedIn, board, jobs, shown, raids,
         heat)
};
} // namespace present
using present::Player;

// The values sit at edges: the lowest 64-bit number, a double too large for a float, a leap day,
// text beyond ASCII, and an optional list that is there but empty beside a motto that is not
// there.
Player MakePlayer() {
  Player player;
  player.lives = -2;
  player.diamonds = int64_t(-1) << 63;
  player.hunger = 0.1f;
  player.played = 1e300;
  player.open = true;
  player.name = "猴子";
  player.seen = DateTime::At(2024, 2, 29, 12);
  player.plots.emplace();
  player.guest = std::make_shared<Pirate>(Pirate{Mood::Angry, {1, 2, 3}});
  player.signedIn[30] = true;
  player.board[1][0] = 7;
  for (const char* name : {"chop", "dig"}) player.jobs.push_back(std::make_shared<Job>(Job{name, 1}));
  // The second job is shared with the jobs list, not copied, and a null pointer stands beside it.
  player.shown = {player.jobs[1], nullptr};
  // Key 2 goes in before 1, so that loading can show that the order of insertion is kept.
  player.raids[2]["north"].mood = Mood::Angry;
  player.raids[1];
  player.heat[{3, 4}] = 5;
  return player;
}

struct SaveGraph : testing::Test {
  std::vector<std::string> log;
  // Members start in the order they are declared: the listener needs log before it, and bytes
  // needs player.
  LogListener listener{[this](const LogLine& line) { log.push_back(line.text); }};
  Player player = MakePlayer();
  std::string bytes = GraphToBytes(player);
};

TEST_F(SaveGraph, ComesBackWhole) {
  auto loaded = GraphFromBytes<Player>(bytes);
  ASSERT_TRUE(loaded);
  // Equal bytes cover all the saved fields at once; the checks below look at single ones.
  EXPECT_EQ(GraphToBytes(*loaded), bytes);
  EXPECT_EQ(loaded->diamonds, player.diamonds);
  EXPECT_EQ(loaded->name, "猴子");
  EXPECT_EQ(loaded->seen, player.seen);
  ASSERT_TRUE(loaded->plots); // empty, yet there
  EXPECT_FALSE(loaded->motto);
  EXPECT_EQ(loaded->guest->at, vec3(1, 2, 3));
  EXPECT_TRUE(loaded->signedIn[30]);
  EXPECT_EQ(loaded->board[1][0], 7);
  EXPECT_EQ(loaded->raids.begin()->first, 2);
  EXPECT_EQ(loaded->heat.Get({3, 4}), 5);

  ASSERT_EQ(loaded->shown.size(), 2u);
  loaded->shown[0]->count = 50; // one record in two lists
  EXPECT_EQ(loaded->jobs[1]->count, 50);
}

TEST_F(SaveGraph, KeepsRingsAndLongChains) {
  Link first;
  first.next = std::make_shared<Link>();
  // The second link points to itself, so following the chain never reaches an end.
  first.next->next = first.next;
  auto loaded = GraphFromBytes<Link>(GraphToBytes(first));
  ASSERT_TRUE(loaded);
  EXPECT_EQ(loaded->next->next, loaded->next);
  // Links in a ring keep each other alive, so both rings are opened or their memory would never be
  // freed.
  first.next->next = loaded->next->next = nullptr;

  for (int i = 0; i < 5000; ++i) first.next = std::make_shared<Link>(first);
  loaded = GraphFromBytes<Link>(GraphToBytes(first));
  int length = 0;
  for (const Link* link = loaded.get(); link; link = link->next.get()) ++length;
  // The first link, the 5000 put behind it and the one left from the ring.
  EXPECT_EQ(length, 5002);
}

namespace later {
struct Player { // has lost the list that held the jobs first, gained a field, and changed the kinds of others
  int64_t lives = 9;
  int played = 8;
  std::string hat = "straw";
  std::vector<std::shared_ptr<Job>> shown;
  std::array<bool, 2> signedIn{};
  FIELDS(lives, played, hat, shown, signedIn)
};
} // namespace later

TEST_F(SaveGraph, FieldsMayComeAndGo) {
  // The played field was a double and is an int here, so the saved value is passed over and the
  // default 8 stays.
  auto loaded = GraphFromBytes<later::Player>(bytes);
  ASSERT_TRUE(loaded);
  EXPECT_EQ(loaded->lives, -2); // whole numbers may grow
  EXPECT_EQ(loaded->played, 8);
  EXPECT_EQ(loaded->hat, "straw");
  ASSERT_EQ(loaded->shown.size(), 2u);
  // This job was first met in the jobs list, which the new record lacks, yet shown must still find
  // it whole.
  EXPECT_EQ(loaded->shown[0]->name, "dig");

  EXPECT_TRUE(log.empty());

  EXPECT_FALSE(GraphFromBytes<Pirate>(bytes));
  EXPECT_THAT(log, testing::ElementsAre("读取Pirate数据失败:it is another record"));
}

TEST_F(SaveGraph, DamagedBytesAreRefused) {
  for (size_t length = 0; length < bytes.size(); ++length)
    ASSERT_FALSE(GraphFromBytes<Player>(std::string_view(bytes).substr(0, length))) << length;
  // One line for each length tried, from nothing up to one byte short.
  EXPECT_EQ(log.size(), bytes.size());
  EXPECT_EQ(log[0], "读取Player数据失败:the data is damaged");
  // Flips each single bit in turn: place 19, for example, is bit 3 of byte 2.
  for (size_t place = 0; place < bytes.size() * 8; ++place) {
    std::string flipped = bytes;
    flipped[place / 8] ^= char(1 << place % 8);
    ASSERT_FALSE(GraphFromBytes<Player>(flipped)) << place;
  }
  EXPECT_FALSE(GraphFromBytes<Player>(bytes + "x"));
}

TEST_F(SaveGraph, BytesThatSomebodyForgedDoNoHarm) {
  Random random;
  // A fixed seed makes a failure come back on the next run.
  random.Seed(1);
  for (int i = 0; i < 20'000; ++i) {
    std::string forged = bytes;
    // One to three bytes are changed, all from byte 18 on, behind the checksum.
    for (int changes = random.Int(1, 4); changes > 0; --changes)
      forged[size_t(random.Int(18, int(bytes.size())))] = char(random.Int(0, 256));
    // Sealed again, so that the checks behind the checksum are met.
    const uint64_t sum = GraphChecksum(std::string_view(forged).substr(18));
    // The checksum fills bytes 10 to 17 and covers what follows. The result of reading is ignored,
    // since a forged record may load or be refused.
    std::memcpy(forged.data() + 10, &sum, sizeof(sum));
    GraphFromBytes<Player>(forged);
  }
}

TEST_F(SaveGraph, GoesThroughAFile) {
  TemporaryFolder folder;
  EXPECT_TRUE(WriteGraph(folder.path / "PlayerData.data", player));
  auto loaded = ReadGraph<Player>(folder.path / "PlayerData.data");
  ASSERT_TRUE(loaded);
  EXPECT_EQ(loaded->name, player.name);
  EXPECT_FALSE(ReadGraph<Player>(folder.path / "none"));
  // The good round trip and the absent file together log a single line.
  EXPECT_EQ(log.size(), 1u);
}

} // namespace
} // namespace ember
