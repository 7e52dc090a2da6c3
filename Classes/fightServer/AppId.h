#pragma once

namespace zok {

// By which the remote services know this game.
constexpr const char* kAppId = "7222";

}  // namespace zok
