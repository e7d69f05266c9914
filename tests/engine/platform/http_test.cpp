#include "engine/core/log.h"
#include "engine/core/task.h"
#include "engine/platform/http.h"
#include "engine/core/temporary_folder.h"
#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace ember {
namespace {

// A server on this machine that holds one file and breaks off after some bytes of each answer.
class Server {
public:
  std::string file = std::string(100'000, 'a') + std::string(100'000, 'b');
  std::atomic<size_t> breaksOffAfter = SIZE_MAX;
  std::atomic<bool> knowsRanges = true, answers = true;
  std::vector<std::string> requests;

  Server() {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
    listen(listener_, 8);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this] { Serve(); });
  }
  ~Server() {
    over_ = true;
    thread_.join();
    close(listener_);
  }
  std::string Address(const char* name = "file") const {
    return "http://127.0.0.1:" + std::to_string(port_) + "/" + name;
  }

private:
  void Serve() {
    while (!over_) {
      pollfd waiting{listener_, POLLIN, 0};
      if (poll(&waiting, 1, 10) <= 0) continue;
      const int client = accept(listener_, nullptr, nullptr);
      Answer(client);
      close(client);
    }
  }
  void Answer(int client) {
    std::string request;
    char block[1024];
    while (request.find("\r\n\r\n") == request.npos) {
      const ssize_t size = recv(client, block, sizeof(block), 0);
      if (size <= 0) return;
      request.append(block, size_t(size));
    }
    requests.push_back(request);
    while (!answers && !over_) std::this_thread::yield();
    size_t from = 0;
    if (const size_t range = request.find("Range: bytes="); knowsRanges && range != request.npos)
      from = size_t(std::atoi(request.c_str() + range + 13));
    std::string answer = request.find("/file ") == request.npos ? "HTTP/1.1 404 None\r\n"
                         : from                                 ? "HTTP/1.1 206 Part\r\n"
                                                                : "HTTP/1.1 200 OK\r\n";
    const std::string body = file.substr(from);
    answer += "Connection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n";
    if (!request.starts_with("HEAD")) answer += body.substr(0, breaksOffAfter);
    for (size_t sent = 0; sent < answer.size();) {
      const ssize_t size = send(client, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
      if (size <= 0) return;
      sent += size_t(size);
    }
  }

  int listener_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  int port_ = 0;
  std::atomic<bool> over_ = false;
  std::thread thread_;
};

TEST(Http, GoesOnWhereTheServerBrokeOff) {
  Server server;
  TemporaryFolder folder;
  const Path file = folder.path / "file";
  EXPECT_EQ(http::GetLength(server.Address()), 200'000);
  server.breaksOffAfter = 150'000;
  EXPECT_FALSE(http::GetFile(server.Address(), file));
  EXPECT_EQ(std::filesystem::file_size(file), 150'000u);
  EXPECT_TRUE(http::GetFile(server.Address(), file));
  EXPECT_EQ(ReadFile(file), server.file);
  EXPECT_THAT(server.requests.back(), testing::HasSubstr("bytes=150000-"));
}

TEST(Http, StartsAnewWhenTheServerKnowsNoRanges) {
  Server server;
  server.knowsRanges = false;
  TemporaryFolder folder;
  WriteFile(folder.path / "file", "part");
  EXPECT_TRUE(http::GetFile(server.Address(), folder.path / "file"));
  EXPECT_EQ(ReadFile(folder.path / "file"), server.file);
}

TEST(Http, FailuresAreNoAnswers) {
  Server server;
  TemporaryFolder folder;
  EXPECT_EQ(http::GetText(server.Address()), server.file);
  EXPECT_FALSE(http::GetText(server.Address("none")));
  EXPECT_EQ(http::GetLength(server.Address("none")), 0);
  EXPECT_FALSE(http::GetFile(server.Address("none"), folder.path / "none"));
  EXPECT_FALSE(http::GetText("file:///etc/hostname"));
  EXPECT_FALSE(http::GetText("http://127.0.0.1:1/"));
}

TEST(Http, TheWorldCanEndWhileAServerKeepsSilent) {
  Server server;
  server.answers = false;
  const auto start = std::chrono::steady_clock::now();
  {
    World world;
    InBackground([&] { return http::GetText(server.Address()); });
    while (server.requests.empty()) std::this_thread::yield();
  }
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(4));
}

} // namespace
} // namespace ember
