/*
 * Compiles a recipe of volume 0.01, plays it and another sound into a recorder, and checks that
 * the loudest recorded value of each lies within a tenth of its expected peak: 0.1 for beep, 0.8
 * for peep.
 */
#include <gmock/gmock.h>

#include "engine/service/Audio.h"
#include "engine/service/SoundRecorder.h"
#include "tests/support/SmallSources.h"
#include "tests/support/Sounds.h"

namespace {

TEST(SoundsTest, ARecipeIsAsLoudAsItsLevelOrAsItCanBe) {
    SmallSources sources;
    sources.write("sounds/peep.json",
                  R"({"voices": [{"instrument": "pipe", "volume": 0.01, "notes": "C5"}]})");
    ASSERT_THAT(sources.compile(), testing::IsEmpty());
    engine::SoundRecorder recorder;
    engine::Audio audio;
    for (const auto& [name, peak] : {std::pair("beep", 0.1f), {"peep", 0.8f}}) {
        audio.play(sources.output(std::string("sounds/") + name + ".mp3"));
        EXPECT_NEAR(loudest(recorder.listen(1)), peak, peak / 10) << name;
    }
}

}  // namespace
