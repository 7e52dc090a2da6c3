/*
 * Calls static methods of Java's own classes and checks the values that come back. The C++ types
 * of the arguments and of the wanted answer choose the Java signature. If the method is missing or
 * throws, the caller gets 0, false or the text it passed as a default, and the log tells of it.
 */
#include <thread>

#include "engine/base/Log.h"
#include "engine/service/Java.h"
#include "tests/support/JavaHost.h"

using namespace engine;

namespace {

TEST(NoJavaTest, WithoutAVirtualMachineEveryMethodIsMissing) {
    const LogCapture log;
    const JavaMethod method("java/lang/Math", "abs", "Caller.h", 7);
    method.call();
    EXPECT_EQ(method.askInt({-5}), 0);
    EXPECT_FALSE(method.askBool());
    EXPECT_EQ(method.askText("{}"), "{}");
    // Each of the four calls logs a line with the place given to the constructor.
    EXPECT_EQ(log.count("Caller.h 7: error to get methodInfo"), 4);
}

using JavaTest = JavaMachine;

TEST_F(JavaTest, ArgumentsAndAnswerGiveTheSignature) {
    EXPECT_EQ(JavaMethod("java/lang/Math", "abs").askInt({-5}), 5);
    // Two numbers select the toString that takes a base: 255 in base 16 is "ff".
    EXPECT_EQ(JavaMethod("java/lang/Integer", "toString").askText("", {255, 16}), "ff");
    EXPECT_EQ(JavaMethod("java/lang/String", "valueOf").askText("", {true}), "true");
    EXPECT_TRUE(JavaMethod("java/lang/Boolean", "parseBoolean").askBool({"TRUE"}));

    const LogCapture log;
    // A text argument asks for an abs that takes a String; there is none, so the method counts as
    // missing.
    EXPECT_EQ(JavaMethod("java/lang/Math", "abs").askInt({"-5"}), 0);
    EXPECT_EQ(JavaMethod("java/lang/Nothing", "abs").askInt({-5}), 0);
    EXPECT_EQ(log.count("error to get methodInfo"), 2);
}

TEST_F(JavaTest, TextsOfAnyKindComeBackUnchanged) {
    // The characters take one to four bytes in UTF-8. The last is the hard one, since JNI's own
    // UTF-8 form writes it differently.
    JavaMethod("java/lang/System", "setProperty").askText("", {"kept", "a\u00e9\u6211\U0001F600"});
    EXPECT_EQ(JavaMethod("java/lang/System", "getProperty").askText("", {"kept"}),
              "a\u00e9\u6211\U0001F600");
    // Java answers null for an unknown property, which becomes the default text.
    EXPECT_EQ(JavaMethod("java/lang/System", "getProperty").askText("{}", {"missing"}), "{}");
}

TEST_F(JavaTest, AnExceptionGivesTheMissingValueAndIsOver) {
    const LogCapture log;
    EXPECT_EQ(JavaMethod("java/lang/Integer", "parseInt").askInt({"many"}), 0);
    EXPECT_EQ(log.count("parseInt has thrown"), 1);
    // A pending exception would upset further JNI calls, so it must be cleared before this one.
    EXPECT_EQ(JavaMethod("java/lang/Integer", "parseInt").askInt({"12"}), 12);
}

// The virtual machine would complain about references that are left behind.
TEST_F(JavaTest, ThreadsOfTheGameCallAsOftenAsTheyLike) {
    int sum = 0;
    std::thread([&] {
        for (int i = 0; i < 1000; ++i) {
            sum += JavaMethod("java/lang/Integer", "parseInt").askInt({std::to_string(i)});
        }
    }).join();
    // The thread is joined before the sum is read; 0 to 999 add up to 999 * 1000 / 2 = 499500.
    EXPECT_EQ(sum, 499500);
}

}  // namespace
