// Requests to a web server. They wait for the answer, so they belong on a worker thread:
//
//   const auto ask = [=] { return http::GetText(address); }; // named: GCC 12 ends what a nameless one holds twice
//   const auto list = co_await InBackground(ask);
//
// Addresses are https://, and certificates are always checked. Plain http:// is only for this machine itself, and no
// redirect may lead to it. A server that doesn't answer for 15 seconds or falls silent for 5 counts as gone, and every
// request ends soon after WorkMustStop() says so.
#pragma once
#include "engine/core/files.h"

namespace ember::http {

// How many bytes the address holds; 0 when the server doesn't say.
int64_t GetLength(const std::string& address);

std::optional<std::string> GetText(const std::string& address);

// Fetches what the file still lacks of `length` bytes, and never more: it asks from the file's end on and appends. What
// came before a failure stays, so that the next call goes on from there. Only on a full disk nothing stays: others need
// the room.
bool GetFile(const std::string& address, const Path& file, int64_t length);

} // namespace ember::http
