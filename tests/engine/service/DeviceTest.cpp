#include <gmock/gmock.h>

#include <cstdlib>

#include "engine/service/Device.h"

using engine::Language;

TEST(Device, takesTheLanguageFromTheLocale) {
    struct Case {
        const char* all;
        const char* messages;
        const char* lang;
        Language language;
    };
    const Case cases[] = {
        {"", "", "en_GB.UTF-8", Language::English},
        {"", "", "zh_TW", Language::Chinese},
        {"", "ko_KR", "en_US", Language::Korean},
        {"ja", "ko_KR", "en_US", Language::Japanese},
        {"", "", "fr_FR.UTF-8", Language::Other},
        {"C.UTF-8", "", "en_US", Language::Other},
        {"", "", "", Language::Other},
    };
    for (const Case& c : cases) {
        setenv("LC_ALL", c.all, 1);
        setenv("LC_MESSAGES", c.messages, 1);
        setenv("LANG", c.lang, 1);
        EXPECT_EQ(engine::deviceLanguage(), c.language) << c.all << c.messages << c.lang;
    }
}

TEST(Device, opensOnlyWebAddresses) {
    std::vector<std::string> opened;
    engine::setAddressOpener([&](const std::string& address) { opened.push_back(address); });
    for (const char* address : {"", "https://a.example/x?a=1&b='$(id)'", "HTTP://b.example",
                                "file:///etc/passwd", "-h", "javascript:alert(1)", "a.example"}) {
        engine::openAddress(address);
    }
    engine::setAddressOpener({});
    EXPECT_THAT(opened,
                testing::ElementsAre("https://a.example/x?a=1&b='$(id)'", "HTTP://b.example"));
}
