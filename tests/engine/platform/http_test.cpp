/*
 * Sends real requests to a small server run by the test and looks both at the results and at what
 * the server was asked. It covers downloads that are resumed or begun anew, the hosts that plain
 * http may reach, and failures, which come back as an empty result, false or a length of 0. The
 * last test ends a World while a request is still open.
 */
#include "engine/core/log.h"
#include "engine/core/task.h"
#include "engine/core/temporary_folder.h"
#include "engine/platform/http.h"
#include "tests/web_server.h"

namespace ember {
namespace {

struct OneFile : Server {
  // The halves differ so that a continuation from the wrong place shows up in the content and not
  // just in the length.
  std::string file = std::string(100'000, 'a') + std::string(100'000, 'b');
  OneFile() { files["/file"] = file; }
};

TEST(Http, GoesOnWhereTheServerBrokeOff) {
  OneFile server;
  TemporaryFolder folder;
  const Path file = folder.path / "file";
  EXPECT_EQ(http::GetLength(server.Address()), 200'000);
  server.breaksOffAfter = 150'000;
  EXPECT_FALSE(http::GetFile(server.Address(), file, 200'000));
  // The part that arrived stays on disk, for its size tells the next call where to go on.
  EXPECT_EQ(std::filesystem::file_size(file), 150'000u);
  EXPECT_TRUE(http::GetFile(server.Address(), file, 200'000));
  EXPECT_EQ(ReadFile(file), server.file);
  EXPECT_THAT(server.requests.back(), testing::HasSubstr("bytes=150000-"));
}

TEST(Http, StartsAnewWhenTheServerKnowsNoRanges) {
  OneFile server;
  server.knowsRanges = false;
  TemporaryFolder folder;
  // These 4 bytes look like the start of a download. As the server sends the whole file again,
  // they must be replaced and not added to.
  WriteFile(folder.path / "file", "part");
  EXPECT_TRUE(http::GetFile(server.Address(), folder.path / "file", 200'000));
  EXPECT_EQ(ReadFile(folder.path / "file"), server.file);
}

TEST(Http, PlainRequestsAreForThisMachineAlone) {
  OneFile server;
  EXPECT_TRUE(http::GetText(server.Base("localhost") + "/file"));
  // These would reach the server, too, but are none of this machine's own names.
  for (const char* host : {"0.0.0.0", "127.0.0.1@0.0.0.0", "127.0.0.1.localhost"}) {
    const std::string address = server.Base(host) + "/file";
    // The third request below begins at an allowed address and is sent on to the forbidden one, so
    // the check must be made for redirections as well.
    server.moved["/moved"] = address;
    EXPECT_FALSE(http::GetText(address)) << host;
    EXPECT_FALSE(http::GetText(address.substr(address.find(host)))) << host;
    EXPECT_FALSE(http::GetText(server.Address("moved"))) << host;
  }
  // One request for localhost and one for "moved" with each of the three hosts; the other six
  // attempts never got as far as the server.
  EXPECT_EQ(server.requests.size(), 4u);
}

TEST(Http, FailuresAreNoAnswers) {
  OneFile server;
  TemporaryFolder folder;
  EXPECT_EQ(http::GetText(server.Address()), server.file);
  EXPECT_FALSE(http::GetText(server.Address("none")));
  EXPECT_EQ(http::GetLength(server.Address("none")), 0);
  EXPECT_FALSE(http::GetFile(server.Address("none"), folder.path / "none", 4));
  EXPECT_FALSE(http::GetText("file:///etc/hostname"));
  EXPECT_FALSE(http::GetText("http://127.0.0.1:1/"));
}

TEST(Http, TheWorldCanEndWhileAServerKeepsSilent) {
  OneFile server;
  server.answers = false;
  const auto start = std::chrono::steady_clock::now();
  {
    World world;
    // The block is left as soon as the server has the request, so the World ends while the answer
    // is still awaited and must not wait for it long.
    InBackground([&] { return http::GetText(server.Address()); });
    while (server.requests.empty()) std::this_thread::yield();
  }
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(4));
}

} // namespace
} // namespace ember
