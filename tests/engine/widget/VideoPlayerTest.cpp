/*
 * Plays a VideoPlayer through counted frames and checks the events it tells and the still picture
 * it shows. Playing time lasts one second, or 60 frames, and grows only between play or resume and
 * the next pause.
 */
#include <gmock/gmock.h>

#include "engine/widget/VideoPlayer.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"

using namespace engine;
using testing::ElementsAre;
using Video = VideoPlayer::VideoEvent;

namespace {

class VideoPlayerTest : public Stage {
protected:
    VideoPlayerTest() {
        player->setPosition(100, 100);
        player->setVideoHandler([this](VideoPlayer*, Video event) { events.push_back(event); });
        scene->addChild(player);
    }

    VideoPlayer* player = VideoPlayer::create({40, 40});
    std::vector<Video> events;
};

TEST_F(VideoPlayerTest, CompletesAfterOneSecondOfPlaying) {
    player->play();
    frames(30);
    player->pause();
    frames(90);
    player->resume();
    // Only 30 + 29 = 59 frames have been played so far, as the 90 paused ones do not count. Two
    // more pass the end.
    frames(29);
    EXPECT_THAT(events, ElementsAre(Video::Playing, Video::Paused, Video::Playing));
    frames(2);
    EXPECT_EQ(events.back(), Video::Completed);
    EXPECT_FALSE(player->isPlaying());
}

TEST_F(VideoPlayerTest, HandlerMayPlayAgain) {
    int rounds = 0;
    player->setVideoHandler([&](VideoPlayer* ended, Video event) {
        // Playing again from the handler brings further events to it, so the others are passed
        // over.
        if (event != Video::Completed) return;
        ++rounds;
        ended->setFileName("again.mp4");
        ended->play();
    });
    player->play();
    frames(200);
    // Rounds end near frames 60, 120 and 180; a fourth would need about 240.
    EXPECT_EQ(rounds, 3);
}

TEST_F(VideoPlayerTest, ShowsThePictureThatBelongsToTheFile) {
    TempFolder folder;
    plainPicture(kGreen, 10, 10).savePng(folder.file("intro.png"));
    player->setFileName(folder.file("intro.mp4"));
    frames();
    // The player covers 80 to 120, and this point near its corner is green only if the small
    // picture is stretched to fill it.
    EXPECT_EQ(pixel(85, 115), kGreen);
    player->setURL("https://localhost/intro.mp4");
    frames();
    EXPECT_EQ(pixel(85, 115), kBlack);
}

}  // namespace
