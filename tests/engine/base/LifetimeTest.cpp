/*
 * Wraps one recording lambda at several moments of a lifetime and tells from the text it leaves
 * which wrappers still pass their calls on.
 */
#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "engine/base/Lifetime.h"

namespace {

TEST(LifetimeTest, GuardsWhatBelongsToOneLife) {
    std::string told;
    const auto tell = [&told](const char* word) { told += word; };

    auto life = std::make_unique<engine::Lifetime>();
    const auto first = life->guard(tell);
    first("first ");
    life->renew();
    const auto second = life->guard(tell);
    first("gone ");
    second("second ");

    life->end();
    EXPECT_TRUE(life->isOver());
    const auto late = life->guard(tell);
    second("gone ");
    late("late ");
    // A new life does not revive what was guarded after the last one ended.
    life->renew();
    late("late ");

    const auto third = life->guard(tell);
    third("third");
    life.reset();
    third("gone");
    EXPECT_EQ(told, "first second third");
}

}  // namespace
