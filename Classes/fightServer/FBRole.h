#pragma once

#include <string>

// Somebody's profile at the social network, as the host or another player's record tells it.
class FBRole {
public:
    explicit FBRole(const char* json) { praseJson(json); }

    // What the text lacks stays as it is.
    void praseJson(const char* json);

    // The profile as strangers may see it: in the same form, but without the id. A picture whose
    // address tells the id stays at home.
    std::string toPublicJson() const;
    // That of the player; empty while logged out.
    static std::string ownPublicJson();
    // A text that may hold profiles, as the log may have it: without the addresses of pictures.
    static std::string withoutAddresses(const std::string& text);

    std::string name;
    // Opens the account's cloud save, so it is neither logged nor published.
    std::string id;
    std::string pictureUrl;
};
