#include <gtest/gtest.h>

#include "engine/service/WebAddress.h"

TEST(WebAddress, givesTheHostWithItsPort) {
    const std::pair<const char*, const char*> cases[] = {
        {"http://Rank.Example/a?b", "rank.example:80"},
        {"https://me:word@rank.example", "rank.example:443"},
        {"http://127.0.0.1:8080/", "127.0.0.1:8080"},
        {"rank.example/", ""},
        {"", ""}};
    for (const auto& [address, host] : cases) EXPECT_EQ(engine::hostOf(address), host) << address;
}

TEST(WebAddress, knowsWhichNetworksTheInternetDoesNotReach) {
    for (const char* ip :
         {"127.0.0.1", "0.0.0.0", "10.1.2.3", "172.31.0.1", "192.168.178.1", "169.254.169.254",
          "100.127.0.1", "239.255.255.250", "255.255.255.255", "::1", "::", "fe80::1", "fd00::1",
          "ff02::1", "::ffff:192.168.1.1", "64:ff9b::a00:1", "printer", ""}) {
        EXPECT_TRUE(engine::isLocal(ip)) << ip;
    }
    for (const char* ip : {"93.184.216.34", "172.32.0.1", "100.128.0.1", "11.0.0.1",
                           "2606:2800:220:1::1", "::ffff:8.8.8.8", "64:ff9b::808:808"}) {
        EXPECT_FALSE(engine::isLocal(ip)) << ip;
    }
}
