/*
 * Checks the two ways to read a Value: the to functions convert between texts, numbers and
 * booleans, the as functions keep these apart, and both return the caller's fallback when they
 * have no answer. Look-ups by key or index go on through missing entries as null values. One test
 * switches the process to a locale with a decimal comma, to show that text is read the same there.
 */
#include <gtest/gtest.h>

#include <clocale>
#include <cmath>
#include <cstdlib>

#include "engine/base/Value.h"
#include "tests/support/TempFolder.h"

using engine::Value;

TEST(Value, convertsBetweenBooleansNumbersAndTexts) {
    struct Case {
        Value value;
        bool asBool;
        int asInt;
        double asDouble;
        const char* asString;
    };
    // -1 and "-" are the fallbacks.
    const Case cases[] = {
        {"12", true, 12, 12, "12"},
        {" +0.75px", true, 0, 0.75, " +0.75px"},
        {"-2.5e2", true, -250, -250, "-2.5e2"},
        {"true", true, -1, -1, "true"},
        {"false", false, -1, -1, "false"},
        {"information", true, -1, -1, "information"},
        {"12eggs", true, 12, 12, "12eggs"},
        {"0x1F", false, 0, 0, "0x1F"},
        {".5.5", true, 0, 0.5, ".5.5"},
        {"-.", true, -1, -1, "-."},
        {"1e400", true, -1, -1, "1e400"},
        {"1e-400", false, 0, 0, "1e-400"},
        {"", true, -1, -1, ""},
        {true, true, 1, 1, "true"},
        {0, false, 0, 0, "0"},
        {-7, true, -7, -7, "-7"},
        {0.1, true, 0, 0.1, "0.1"},
        {3000000000.0, true, -1, 3e9, "3e+09"},
        {Value(), true, -1, -1, "-"},
        {Value::Array{1}, true, -1, -1, "-"},
    };
    // Numbers are read from the start of a text, so 12eggs gives 12 and 0x1F gives 0. What is too
    // large for the type, as 1e400 or 3e9 for an int, gives the fallback; 1e-400 just becomes 0.
    for (const Case& c : cases) {
        SCOPED_TRACE(c.asString);
        EXPECT_EQ(c.value.toBool(true), c.asBool);
        EXPECT_EQ(c.value.toInt(-1), c.asInt);
        EXPECT_EQ(c.value.toDouble(-1), c.asDouble);
        EXPECT_EQ(c.value.toString("-"), c.asString);
    }
    EXPECT_EQ(Value(NAN).toInt(5), 5);
}

TEST(Value, readsADecimalPointWhereTheHostWritesAComma) {
    const TempFolder folder;
    folder.write("source", "LC_NUMERIC\ndecimal_point \",\"\nthousands_sep \"\"\nEND LC_NUMERIC\n");
    const std::string inFolder = "cd '" + folder.file("") + "' && ";
    const int status = std::system((inFolder + "localedef -c -i source ./comma 2> errors").c_str());
    // Must be set before setlocale, which looks here for the folder that localedef has made.
    setenv("LOCPATH", folder.file("").c_str(), 1);
    if (!std::setlocale(LC_NUMERIC, "comma")) GTEST_SKIP() << "localedef ended with " << status;
    EXPECT_EQ(Value("1.5").toDouble(), 1.5);
    // With a comma locale strtod stops at the point, which proves that the locale was in force
    // above.
    EXPECT_EQ(std::strtod("1.5", nullptr), 1) << "the host's own locale is kept";
}

TEST(Value, answersOnlyForItsOwnKindWhenNotConverting) {
    EXPECT_EQ(Value("1").asInt(9), 9);
    EXPECT_EQ(Value(1.0).asInt(9), 9);
    // One more than the largest int.
    EXPECT_EQ(Value(int64_t{1} << 31).asInt(9), 9);
    EXPECT_EQ(Value(int64_t{1} << 31).asInt64(), int64_t{1} << 31);
    EXPECT_EQ(Value(1).asDouble(), 1.0);
    EXPECT_EQ(Value("1.5").asDouble(9), 9.0);
    // Both answers are the fallbacks: a number is not taken for a boolean here.
    EXPECT_TRUE(Value(1).asBool(true));
    EXPECT_FALSE(Value(1).asBool(false));
    EXPECT_EQ(Value(1).asString(), "");
}

TEST(Value, chainsLookUpsThroughWhatIsMissing) {
    const Value list = Value::Object{{"a", Value::Array{Value::Object{{"b", 5}}}}};
    EXPECT_EQ(list["a"][0]["b"].toInt(), 5);
    EXPECT_TRUE(list["a"][1]["b"].isNull());
    EXPECT_TRUE(list["x"]["y"][3].isNull());
    EXPECT_TRUE(list["a"]["b"].items().empty());
}
