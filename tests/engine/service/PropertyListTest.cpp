#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/service/PropertyList.h"

using engine::parsePropertyList;
using engine::readPropertyList;
using engine::Value;

TEST(PropertyList, readsEveryKindAndKeepsTheOrderOfArrays) {
    const Value list = parsePropertyList(R"(<?xml version="1.0" encoding="UTF-8"?>
        <!DOCTYPE plist SYSTEM "PropertyList-1.0.dtd">
        <plist version="1.0"><dict>
            <key>name</key><string>a &amp; b</string>
            <key>blank</key><string> </string>
            <key>empty</key><string/>
            <!-- made by hand -->
            <key>count</key><integer>-3</integer>
            <key>size</key><real>0.25</real>
            <key>on</key><true/>
            <key>off</key><false/>
            <key>files</key><array><string>z</string><string>a</string><dict/></array>
        </dict></plist>)");

    EXPECT_EQ(list, (Value::Object{{"name", "a & b"},
                                   {"blank", " "},
                                   {"empty", ""},
                                   {"count", -3},
                                   {"size", 0.25},
                                   {"on", true},
                                   {"off", false},
                                   {"files", Value::Array{"z", "a", Value::Object{}}}}));
}

TEST(PropertyList, tellsAnUnreadFileFromAnEmptyDictionary) {
    engine::LogCapture log;
    EXPECT_TRUE(parsePropertyList("<plist><dict/></plist>").isObject());
    EXPECT_TRUE(readPropertyList("no/such.plist").isNull());
    EXPECT_EQ(log.lines().size(), 0u);

    for (const char* broken : {"", "{}", "<plist>", "<plist/>", "<html><dict/></html>"}) {
        EXPECT_TRUE(parsePropertyList(broken).isNull()) << broken;
    }
}

TEST(PropertyList, refusesWhatIsNestedTooDeep) {
    std::string nested;
    for (int i = 0; i < 100000; ++i) nested += "<array>";
    for (int i = 0; i < 100000; ++i) nested += "</array>";
    EXPECT_TRUE(parsePropertyList("<plist>" + nested + "</plist>").isNull());
}
