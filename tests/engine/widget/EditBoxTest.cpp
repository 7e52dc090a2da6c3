/*
 * Drives a text box through taps, direct calls and SDL events, and checks its text, its focus and
 * its pixels. The focus is shared by all boxes: a tap on one takes it from another, and keys and
 * typed text that come in as SDL events go to the box that has it. Tests that write through SDL
 * events therefore take the focus first.
 */
#include <SDL.h>

#include "engine/app/TypingEvents.h"
#include "engine/widget/EditBox.h"
#include "tests/support/Stage.h"

using namespace engine;
using Key = TextInput::Key;

namespace {

// The box is 200 x 40 around (240, 400), so it covers x from 140 to 340. The taps and pixels below
// are chosen by these edges.
class EditBoxTest : public Stage {
protected:
    EditBoxTest() {
        box->setPosition(240, 400);
        scene->addChild(box);
    }

    // Touches count y from the top of a view 854 high, the scene counts from the bottom: a tap at
    // 400 is sent as 454.
    void tap(float x, float y) {
        view.touchBegin(0, {x, 854 - y});
        view.touchEnd(0, {x, 854 - y});
    }
    int countInk() {
        frames();
        const Image image = picture();
        int found = 0;
        // Looks at the first of a pixel's four bytes. The stage is black, so a value above 0 means
        // that something was drawn there.
        for (size_t i = 0; i < image.pixels.size(); i += 4) found += image.pixels[i] > 0;
        return found;
    }

    EditBox* box = EditBox::create({200, 40}, "");
};

TEST_F(EditBoxTest, WritesAtTheCaretByWholeCharacters) {
    box->setText("我a");
    tap(325, 400);
    ASSERT_TRUE(box->hasFocus());
    box->insertText("飞é");
    EXPECT_EQ(box->getText(), "我a飞é");
    // Backspace takes the é, two steps left put the caret before the a, and Delete takes that.
    // Each step is a whole character, though these differ in their number of bytes.
    box->pressKey(Key::Backspace);
    box->pressKey(Key::Left);
    box->pressKey(Key::Left);
    box->pressKey(Key::Delete);
    EXPECT_EQ(box->getText(), "我飞");
    box->insertText("-");
    EXPECT_EQ(box->getText(), "我-飞");
    box->pressKey(Key::Home);
    // At the front there is nothing to take backwards, at the end nothing forwards, so the text
    // stays.
    box->pressKey(Key::Backspace);
    box->pressKey(Key::End);
    box->pressKey(Key::Delete);
    EXPECT_EQ(box->getText(), "我-飞");

    // A tap near the left edge sets the caret before the first character.
    tap(152, 400);
    box->insertText("|");
    EXPECT_EQ(box->getText(), "|我-飞");
}

TEST_F(EditBoxTest, TakesWhatItsModeAndLengthAllow) {
    // The length counts characters, not bytes, and 0 sets no limit. In a whole number the point,
    // the x and the second minus are dropped, which leaves -1257.
    const struct {
        int mode, length;
        std::string typed, text;
    } cases[] = {
        {EditBox::kFreeText, 0, "a\nb\x01", "a\nb"},
        {EditBox::kSingleLine, 0, "a\nb", "a b"},
        {EditBox::kSingleLine, 3, "我飞机战斗", "我飞机"},
        {EditBox::kWholeNumber, 0, "-12.5x-7", "-1257"},
    };
    for (const auto& c : cases) {
        box->setText("");
        box->setInputMode(c.mode);
        box->setMaxLength(c.length);
        box->insertText(c.typed);
        EXPECT_EQ(box->getText(), c.text);
    }
    // The sign of a whole number stays in front.
    box->pressKey(EditBox::Key::Home);
    // With the caret before the sign, neither a second minus nor a digit may go in.
    box->insertText("-3");
    EXPECT_EQ(box->getText(), "-1257");
}

TEST_F(EditBoxTest, EndsWithATapElsewhereAndWhenItLeaves) {
    tap(240, 400);
    tap(240, 500);
    EXPECT_FALSE(box->hasFocus());

    EditBox* other = EditBox::create({200, 40}, "");
    other->setPosition(240, 600);
    scene->addChild(other);
    tap(240, 400);
    tap(240, 600);
    EXPECT_EQ(TextInput::getFocused(), other);
    other->removeFromParent();
    EXPECT_EQ(TextInput::getFocused(), nullptr);
}

TEST_F(EditBoxTest, ShowsPlaceholderTextAndCaretInsideItsEdges) {
    EXPECT_EQ(countInk(), 0);
    box->setPlaceHolder("Name");
    const int placeholder = countInk();
    EXPECT_GT(placeholder, 50);
    // Thirty wide letters need more room than the box has, so the pixels 10 inside either edge
    // show whether the text is cut off.
    box->setText("WWWWWWWWWWWWWWWWWWWWWWWWWWWWWW");
    EXPECT_GT(countInk(), placeholder);
    EXPECT_EQ(pixel(150, 400), kBlack);
    EXPECT_EQ(pixel(330, 400), kBlack);

    // The end of a long text is seen while it is written, and the caret behind it blinks.
    box->takeFocus();
    frames();
    EXPECT_EQ(pixel(327, 400), kWhite);
    frames(40);
    EXPECT_EQ(pixel(327, 400), kBlack);
}

// Narrow and wide letters have to give the same picture; otherwise the password could be told from
// its width.
TEST_F(EditBoxTest, PasswordIsNotShown) {
    box->setInputFlag(EditBox::kPassword);
    box->setText("iiii");
    frames(2);
    const Image dots = picture();
    box->setText("WWWW");
    frames(2);
    EXPECT_EQ(picture().pixels, dots.pixels);
    EXPECT_EQ(box->getText(), "WWWW");
}

TEST_F(EditBoxTest, KeysGoToTheWriterAndNotToTheGame) {
    TypingEvents typing;
    // Returns whether the event was taken, in which case the game must not see it.
    const auto key = [&](unsigned type, int code) {
        SDL_Event event = {};
        event.type = type;
        event.key.keysym.sym = code;
        return typing.take(event);
    };
    const auto type = [&](const char* text) {
        SDL_Event event = {};
        event.type = SDL_TEXTINPUT;
        SDL_strlcpy(event.text.text, text, sizeof event.text.text);
        typing.take(event);
    };
    const auto compose = [&](const char* text) {
        SDL_Event event = {};
        event.type = SDL_TEXTEDITING;
        SDL_strlcpy(event.edit.text, text, sizeof event.edit.text);
        typing.take(event);
    };

    EXPECT_FALSE(key(SDL_KEYDOWN, SDLK_ESCAPE));
    EXPECT_FALSE(key(SDL_KEYUP, SDLK_ESCAPE));

    box->takeFocus();
    type("ni");
    compose("hao");
    EXPECT_EQ(box->getText(), "ni");
    compose("");
    type("你好");
    EXPECT_TRUE(key(SDL_KEYDOWN, SDLK_BACKSPACE));
    EXPECT_EQ(box->getText(), "ni你");
    // The caret goes to the front first, so the composed character ends up before the rest when
    // Escape closes the writing.
    box->pressKey(Key::Home);
    compose("요");

    // The key that ends writing does nothing else, also when it is let go.
    EXPECT_TRUE(key(SDL_KEYDOWN, SDLK_ESCAPE));
    EXPECT_FALSE(box->hasFocus());
    EXPECT_EQ(box->getText(), "요ni你") << "what is being composed is kept";
    EXPECT_TRUE(key(SDL_KEYUP, SDLK_ESCAPE));
    // The first release belonged to the Escape that was taken; a further one is the game's again.
    EXPECT_FALSE(key(SDL_KEYUP, SDLK_ESCAPE));
}

}  // namespace
