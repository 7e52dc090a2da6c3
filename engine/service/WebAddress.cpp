/*
 * Takes host and port out of a web address with curl's parser, and tells whether an IP address
 * belongs to a local network. Both kinds of IP address are brought into the same 16 bytes, so one
 * table and one comparison of leading bits serve them all. Text that is no IP address counts as
 * local, and a web address that cannot be parsed has an empty host.
 */
#include "engine/service/WebAddress.h"

#include <arpa/inet.h>
#include <curl/curl.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <iterator>
#include <memory>

namespace engine {

namespace {

// Those of the older kind stand behind "::ffff:".
using Ip = std::array<uint8_t, 16>;

struct Network {
    const char* first;
    int bits;
};

constexpr Network kLocalNetworks[] = {{"::", 96},
                                      {"::ffff:0.0.0.0", 104},
                                      {"::ffff:10.0.0.0", 104},
                                      {"::ffff:100.64.0.0", 106},
                                      {"::ffff:127.0.0.0", 104},
                                      {"::ffff:169.254.0.0", 112},
                                      {"::ffff:172.16.0.0", 108},
                                      {"::ffff:192.168.0.0", 112},
                                      {"::ffff:224.0.0.0", 99},
                                      {"fc00::", 7},
                                      {"fe80::", 9},
                                      {"ff00::", 8}};
// Some providers translate the older kind into the newer one, behind this.
constexpr Network kTranslated{"64:ff9b::", 96};

bool read(const std::string& text, Ip& ip) {
    return inet_pton(AF_INET6, text.c_str(), ip.data()) == 1;
}

bool contains(const Network& network, const Ip& ip) {
    Ip first{};
    read(network.first, first);
    for (int bit = 0; bit < network.bits; ++bit) {
        // Bit 100, for example, is the mask 0x08 in byte 12.
        if ((first[bit / 8] ^ ip[bit / 8]) & (0x80 >> bit % 8)) return false;
    }
    return true;
}

std::string partOf(CURLU* address, CURLUPart part) {
    char* text = nullptr;
    if (curl_url_get(address, part, &text, CURLU_DEFAULT_PORT) != CURLUE_OK) return {};
    const std::unique_ptr<char, void (*)(void*)> owner(text, curl_free);
    return text;
}

}  // namespace

std::string hostOf(const std::string& address) {
    const std::unique_ptr<CURLU, void (*)(CURLU*)> parts(curl_url(), curl_url_cleanup);
    if (curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK) return {};
    std::string host = partOf(parts.get(), CURLUPART_HOST);
    std::transform(host.begin(), host.end(), host.begin(),
                   [](unsigned char letter) { return char(std::tolower(letter)); });
    return host.empty() ? host : host + ":" + partOf(parts.get(), CURLUPART_PORT);
}

bool isLocal(const std::string& ip) {
    Ip address;
    if (!read(ip, address) && !read("::ffff:" + ip, address)) return true;
    if (contains(kTranslated, address)) {
        Ip older{};
        read("::ffff:0.0.0.0", older);
        std::copy_n(older.begin(), 12, address.begin());
    }
    return std::any_of(std::begin(kLocalNetworks), std::end(kLocalNetworks),
                       [&](const Network& network) { return contains(network, address); });
}

}  // namespace engine
