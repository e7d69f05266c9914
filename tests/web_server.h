#pragma once
#include <arpa/inet.h>
#include <atomic>
#include <map>
#include <netinet/in.h>
#include <poll.h>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

namespace ember {

// A web server on this machine. It may break off after some bytes of each answer.
class Server {
public:
  std::map<std::string, std::string> files; // by path: "/file"
  std::map<std::string, std::string> moved; // by path: the address that it sends one to
  std::atomic<size_t> breaksOffAfter = SIZE_MAX;
  std::atomic<size_t> announcesAtMost = SIZE_MAX; // when it is asked for a length alone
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
  std::string Base(const std::string& host = "127.0.0.1") const {
    return "http://" + host + ":" + std::to_string(port_);
  }
  std::string Address(const std::string& name = "file") const { return Base() + "/" + name; }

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
    const size_t begin = request.find(' ') + 1;
    const std::string path = request.substr(begin, request.find(' ', begin) - begin);
    const auto file = files.find(path);
    const bool present = file != files.end();
    std::string answer = !present ? "HTTP/1.1 404 None\r\n" : from ? "HTTP/1.1 206 Part\r\n" : "HTTP/1.1 200 OK\r\n";
    if (moved.contains(path)) answer = "HTTP/1.1 302 Moved\r\nLocation: " + moved[path] + "\r\n";
    const std::string body = present ? file->second.substr(from) : "";
    const bool head = request.starts_with("HEAD");
    const size_t length = head ? std::min<size_t>(body.size(), announcesAtMost) : body.size();
    answer += "Connection: close\r\nContent-Length: " + std::to_string(length) + "\r\n\r\n";
    if (!head) answer += body.substr(0, breaksOffAfter);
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

} // namespace ember
