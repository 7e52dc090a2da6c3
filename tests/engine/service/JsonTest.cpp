#include <gtest/gtest.h>

#include "engine/service/Json.h"

using engine::parseJson;
using engine::toJson;
using engine::Value;

TEST(Json, writesBackWhatItReadInTheSameOrder) {
    const std::string texts[] = {
        R"({"z":1,"a":{"deep":[true,null,"x"]},"m":[]})",
        R"({"time":1700000000123,"small":0.1,"whole":2.0,"min":-9223372036854775808})",
        R"(["quote \" slash / back \\ line \n bell \u0007 nul \u0000 é 😀"])",
        R"("text")",
        R"(-1)",
    };
    for (const std::string& text : texts) {
        EXPECT_EQ(toJson(parseJson(text)), text);
        EXPECT_EQ(toJson(parseJson("\uFEFF" + text)), text) << "behind a byte order mark";
    }
    EXPECT_EQ(toJson(Value::Object{{"bad", 0.0 / 0.0}}), R"({"bad":null})");
}

TEST(Json, keepsTrueOneAndOnePointZeroApart) {
    const Value list = parseJson(R"([true, 1, 1.0, "1", 4294967296])");
    EXPECT_TRUE(list[0].isBool() && !list[0].isNumber());
    EXPECT_TRUE(list[1].isInt() && !list[1].isBool());
    EXPECT_TRUE(list[2].isNumber() && !list[2].isInt());
    EXPECT_TRUE(list[3].isString() && !list[3].isNumber());
    EXPECT_TRUE(list[4].isInt64() && !list[4].isInt());
}

TEST(Json, givesNullAndTheErrorCodeForUnparsableText) {
    const auto nested = [](size_t levels) {
        return std::string(levels, '[') + std::string(levels, ']');
    };
    struct Case {
        std::string text;
        bool parsable;
    };
    const Case cases[] = {
        {"null", true},      {nested(100), true}, {nested(101), false}, {nested(1000000), false},
        {"", false},         {"{", false},        {"{}x", false},       {"{'a':1}", false},
        {R"({"a":)", false}, {"[1e999]", false},
    };
    for (const Case& c : cases) {
        int errorCode = -1;
        EXPECT_EQ(parseJson(c.text, &errorCode).isNull(), c.text == "null" || !c.parsable);
        EXPECT_EQ(errorCode == 0, c.parsable) << c.text.substr(0, 20);
    }
}
