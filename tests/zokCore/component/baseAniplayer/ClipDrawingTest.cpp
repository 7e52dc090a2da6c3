/*
 * Draws clips on a stage and reads the result back as letters for colours. The clips are built by
 * onePart() from one picture with four coloured quarters, which the fixture puts into the texture
 * cache under the names that the clip uses. After show() a frame has been drawn already, and later
 * changes are seen by running more frames. Covered are the eight ways a part can lie, the steps
 * that come with drawing, other pictures for a part, shaders and tints.
 */
#include <gmock/gmock.h>

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "tests/support/Stage.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/baseAniplayer/ClipAniPlayer.h"
#include "zokCore/component/extension/ShaderManager.h"

using namespace cc;

namespace {

// The sides differ so that a part that should stand but lies, or the reverse, is noticed.
constexpr float kWidth = 40, kHeight = 20;  // of the picture in four colours

// One part of that picture, its upper left corner 10 to the right and 30 below the origin.
AnimationData onePart(int transform) {
    AnimationData clip;
    // The second name is the alternative that setSuitChange(0, 0) picks.
    clip.pictures = {{"vfs/four.png", {"vfs/red.png"}}};
    clip.modules = {{0, Rect(0, 0, kWidth, kHeight)}};
    // The -1 at the end means no tint; a test that wants one puts an index into the tints there.
    clip.parts = {{transform, 0, Vec2(10, -30), -1}};
    // The last number is how many parts the frame has; with 0 it draws nothing.
    clip.frames = {{0, 0, 0, 1}};
    clip.keyFrames = {{}};
    clip.actions = {{0, 1}};
    return clip;
}

class ClipDrawingTest : public Stage {
protected:
    ClipDrawingTest() {
        auto& textures = engine::TextureCache::get();
        textures.addImage(fourColours(int(kWidth), int(kHeight)), "vfs/four.png");
        textures.addImage(plainPicture(kRed, int(kWidth), int(kHeight)), "vfs/red.png");
    }
    ClipAniPlayer* show(AnimationData clip) {
        // Leaves one player on the stage, so that a drawing from an earlier round cannot be
        // mistaken for the new one. Pointers from earlier calls must not be used after this.
        scene->removeAllChildren();
        auto* player =
            ClipAniPlayer::create(std::make_shared<AnimationData>(std::move(clip)), {-1, 0});
        player->setPosition(kOrigin);
        scene->addChild(player);
        frames();
        return player;
    }
    // In the four quarters of a rectangle, whose corner counts from the origin.
    std::string quarters(float left, float bottom, float width, float height) const {
        return sketch(Rect(kOrigin + Vec2(left, bottom), Size(width, height)), 2, 2);
    }

    static constexpr Vec2 kOrigin{240, 400};
};

TEST_F(ClipDrawingTest, APartLiesInOneOfEightWaysAndItsMirrorImage) {
    const struct {
        bool standing;  // width and height have changed places
        const char* colours;
        const char* mirrored;
    } ways[] = {{false, "rg bw", "gr wb"}, {true, "gw rb", "wg br"},  {false, "wb gr", "bw rg"},
                {true, "br wg", "rb gw"},  {false, "gr wb", "rg bw"}, {false, "bw rg", "wb gr"},
                {true, "wg br", "gw rb"},  {true, "rb gw", "br wg"}};
    for (int transform = 0; transform < 8; ++transform) {
        const auto& way = ways[transform];
        // The part hangs down from its upper left corner at (10, -30). Lying, it is 40 x 20 and
        // its bottom is at -30 - 20 = -50; standing, it is 20 x 40 and the bottom is at -70.
        // Flipped, it reaches from -10 to the left, so its left edge is at -10 - 40 = -50 or -10 -
        // 20 = -30.
        const float width = way.standing ? kHeight : kWidth;
        const float height = way.standing ? kWidth : kHeight;
        ClipAniPlayer* player = show(onePart(transform));
        EXPECT_EQ(quarters(10, -30 - height, width, height), way.colours) << transform;
        player->setFlippedX(true);
        frames();
        EXPECT_EQ(quarters(-10 - width, -30 - height, width, height), way.mirrored) << transform;
    }
}

TEST_F(ClipDrawingTest, TakesAStepWithEachDrawing) {
    AnimationData clip = onePart(0);
    // A frame without parts, so that the second key frame can be told from the first by an empty
    // place.
    clip.frames.push_back({0, 0, 0, 0});
    clip.keyFrames = {{}, {}};
    clip.keyFrames[1].frame = 1;
    clip.actions = {{0, 2}};
    ClipAniPlayer* player = show(clip);
    // Begins again, because show() has already run a frame.
    player->setPlayState(AniPlayState::Once, true);
    int ends = 0;
    player->setPlayOverFunction([&](void*) {
        ++ends;
        // The player leaves the scene from within its own callback, in the middle of drawing; no
        // second end may follow.
        player->removeFromParent();
    });
    const std::string shown = "rg bw", nothing = ".. ..";
    frames();
    EXPECT_EQ(quarters(10, -50, kWidth, kHeight), shown);
    player->setVisible(false);
    frames(5);
    player->setVisible(true);
    frames();
    EXPECT_EQ(quarters(10, -50, kWidth, kHeight), nothing);
    frames(5);
    EXPECT_EQ(ends, 1);
}

TEST_F(ClipDrawingTest, OtherPicturesComeWithTheNextKeyFrame) {
    ClipAniPlayer* player = show(onePart(0));
    const auto look = [&] {
        frames();
        return quarters(10, -50, kWidth, kHeight);
    };
    // The sprite on the stage keeps its picture until the key frame begins again, which reset()
    // brings about.
    player->setSuitChange(0, 0);
    EXPECT_EQ(look(), "rg bw");
    player->reset();
    EXPECT_EQ(look(), "rr rr");
    // There is only the alternative 0, so with 1 the picture of the clip itself comes back.
    player->setSuitChange(0, 1);  // past the alternatives
    player->reset();
    EXPECT_EQ(look(), "rg bw");

    // Unlike a suit, this is seen without a reset().
    player->setI18nFunc([](const std::string&) { return "vfs/red.png"; }, "");
    EXPECT_EQ(look(), "rr rr");
}

TEST_F(ClipDrawingTest, APictureIsLookedUpByItsNameOnlyOnce) {
    ClipAniPlayer* player = show(onePart(0));
    frames();
    // With the cache empty the name leads nowhere any more. The parts made after reset() must come
    // from the texture that the clip has kept.
    engine::TextureCache::get().removeAllTextures();
    player->reset();
    frames();
    EXPECT_EQ(quarters(10, -50, kWidth, kHeight), "rg bw");
    const Texture* shown = static_cast<Sprite&>(*player->getChildren()[0]).getTexture();
    EXPECT_EQ(shown->getReferenceCount(), 2u) << "the clip and its sprite, but not the cache";
}

TEST_F(ClipDrawingTest, PartsAreDrawnWithAShaderFromAFile) {
    the<ShaderManager>().addShaderSource("tint.fsh", R"(
        uniform lowp vec4 tint;
        void main() { gl_FragColor = tint; })");
    AnimationData clip = onePart(0);
    // The second key frame looks like the first, so the three frames in look() may pass from one
    // to the other, and the shader has to hold on both.
    clip.frames.push_back(clip.frames[0]);
    clip.keyFrames = {{}, {}};
    clip.actions = {{0, 2}};
    ClipAniPlayer* player = show(clip);
    const auto look = [&] {
        frames(3);
        return quarters(10, -50, kWidth, kHeight);
    };
    player->setUseCustomFSHShader("tint.fsh");
    player->setUniformVec4("tint", 0, 1, 0, 1);
    EXPECT_EQ(look(), "gg gg");
    // A shader that cannot be found gives back the usual drawing and not an empty one.
    player->setUseCustomFSHShader("missing.fsh");
    EXPECT_EQ(look(), "rg bw");
}

TEST_F(ClipDrawingTest, ATintTurnsStretchesAndColoursAPart) {
    AnimationData clip = onePart(1);
    clip.parts[0].tint = 0;
    // Along the screen's x axis, though the part stands.
    clip.tints = {{0, 2, 1, {0, 255, 0, 255}}};
    show(clip);
    EXPECT_EQ(quarters(0, -70, 40, 40), "gg ..");
}

}  // namespace
