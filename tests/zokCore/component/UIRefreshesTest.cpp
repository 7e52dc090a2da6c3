/*
 * Checks the refresh functions that nodes register with the UI manager: under a name, without one,
 * or for one element of a form. The flag of the calling functions decides when they run: false
 * means at once, true means with the next frame, where repeated requests become one. Callbacks
 * from write() add a word to heard, and takeHeard() empties it, so a check sees what has come
 * since the one before. Much of this is about nodes that leave the scene, which must fall silent
 * without being signed off.
 */
#include <gmock/gmock.h>

#include "tests/support/Layouts.h"
#include "tests/support/LiveScene.h"
#include "zokCore/component/UIManager.h"

using cc::UIBase;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

class UIRefreshesTest : public LiveScene {
protected:
    UIRefreshesTest() { ui.initUISystem(scene.get()); }

    // Attached to the scene on purpose: a form that is left unattached loses its functions, as
    // ForgetsFormsThatWereNeverShown checks.
    UIBase* addForm() {
        UIBase* form = UIBase::create();
        scene->addChild(form);
        return form;
    }
    auto write(const char* word) {
        // Keeps the pointer and not a copy of the text, so the word must outlive the callback, as
        // a literal does.
        return [this, word] { heard.emplace_back(word); };
    }
    std::vector<std::string> takeHeard() { return std::exchange(heard, {}); }

    cc::UIManager& ui = forms();
    std::vector<std::string> heard;
};

TEST_F(UIRefreshesTest, CallsWhoHasRegistered) {
    UIBase *a = addForm(), *b = addForm();
    // One node has one function for each name; the next line takes the place of this one.
    ui.registerUIRefreshFunctionWithName("coins", a, write("replaced"));
    ui.registerUIRefreshFunctionWithName("coins", a, write("a: coins"));
    ui.registerUIRefreshFunctionWithName("coins", b, write("b: coins"));
    ui.registerUIRefreshFunctionWithName("jewels", a, write("a: jewels"));
    ui.registerUIRefreshFunction(b, write("b"));

    ui.callUIRefreshFunctionsWithName("coins", false);
    // The order among the nodes of one name is left open.
    EXPECT_THAT(takeHeard(), UnorderedElementsAre("a: coins", "b: coins"));
    ui.callUIRefreshFunctions(false);
    ui.callUIRefreshFunctionsWithName("jewels", false);
    ui.callUIRefreshFunctionsWithName("stars", false);
    EXPECT_THAT(takeHeard(), ElementsAre("b", "a: jewels"));

    // Leaving the scene silences "a" under both of its names. Signing off "b" drops only its
    // function without a name, so "b: coins" is still heard.
    a->removeFromParent();
    ui.removeUIRefreshFunction(b);
    ui.callUIRefreshFunctionsWithName("coins", false);
    ui.callUIRefreshFunctionsWithName("jewels", false);
    ui.callUIRefreshFunctions(false);
    EXPECT_THAT(takeHeard(), ElementsAre("b: coins"));
    ui.removeUIRefreshByNameFunction("coins");
    ui.callUIRefreshFunctionsWithName("coins", false);
    EXPECT_THAT(takeHeard(), IsEmpty());
}

TEST_F(UIRefreshesTest, MakesOneCallOfManyForTheNextFrame) {
    UIBase *a = addForm(), *b = addForm();
    ui.registerUIRefreshFunctionWithName("coins", a, write("a"));
    ui.registerUIRefreshFunction(a, write("a: any"));
    for (int i = 0; i < 10; ++i) {
        ui.callUIRefreshFunctionsWithName("coins", true);
        ui.callUIRefreshFunctions(true);
    }
    EXPECT_THAT(takeHeard(), IsEmpty());
    // A call at once does not use up the waiting one, which still comes with the next frame.
    ui.callUIRefreshFunctionsWithName("coins", false);
    EXPECT_THAT(takeHeard(), ElementsAre("a"));

    // Those hear it that are there when it comes.
    ui.registerUIRefreshFunctionWithName("coins", b, write("b"));
    // When the frame comes, "a" has gone with both its functions, and "b" hears a request that was
    // made before it registered.
    a->removeFromParent();
    frames();
    EXPECT_THAT(takeHeard(), ElementsAre("b"));
    // The waiting request was used up by the last frame, so a new one can be made.
    ui.callUIRefreshFunctionsWithName("coins", true);
    frames();
    EXPECT_THAT(takeHeard(), ElementsAre("b"));
}

// A closing form hears what was said before it was closed.
TEST_F(UIRefreshesTest, ReachesAPopUpToItsLastFrame) {
    Layouts().form("shop").load();
    ui.registerUIRefreshFunctionWithName("coins", ui.popUpFormByName("shop", false), write("shop"));
    ui.callUIRefreshFunctionsWithName("coins", true);
    ui.removePopUpForm();
    // The closed form is attached until the frame ends, and the requests before and after the
    // closing still make one call.
    ui.callUIRefreshFunctionsWithName("coins", true);
    frames();
    EXPECT_THAT(takeHeard(), ElementsAre("shop"));
    ui.callUIRefreshFunctionsWithName("coins", true);
    frames();
    EXPECT_THAT(takeHeard(), IsEmpty());
}

TEST_F(UIRefreshesTest, AllowsEverythingInsideACall) {
    UIBase* forms[] = {addForm(), addForm(), addForm()};
    // Whoever is called first takes the others away.
    for (UIBase* form : forms) {
        // Which form comes first does not matter. The two that it removes must not be called any
        // more, even though the round has begun.
        ui.registerUIRefreshFunctionWithName("coins", form, [&, form] {
            heard.emplace_back("first");
            for (UIBase* other : forms) {
                if (other != form) other->removeFromParent();
            }
            // Replaces the very function that is running. The new one must wait for the next
            // round, or "later" would be heard in the first.
            ui.registerUIRefreshFunctionWithName("coins", form, write("later"));
        });
    }
    ui.callUIRefreshFunctionsWithName("coins", false);
    EXPECT_THAT(takeHeard(), ElementsAre("first"));
    ui.callUIRefreshFunctionsWithName("coins", false);
    EXPECT_THAT(takeHeard(), ElementsAre("later"));
}

TEST_F(UIRefreshesTest, ForgetsFormsThatWereNeverShown) {
    UIBase* form = UIBase::create();
    ui.registerUIRefreshFunctionWithName("coins", form, write("coins"));
    ui.registerUIRefreshFunction(form, write("any"));
    // Nobody has added the form to the scene; after the frame neither of its functions may be
    // called.
    frames();
    ui.callUIRefreshFunctionsWithName("coins", false);
    ui.callUIRefreshFunctions(false);
    EXPECT_THAT(takeHeard(), IsEmpty());
}

TEST_F(UIRefreshesTest, AddressesOneElement) {
    Layouts().form("room").load();
    UIBase* form = ui.popUpFormByName("room", false);
    // Registered by names alone, this function belongs to no node and outlasts the form, until
    // initUISystem begins anew. The next one is bound to the form, answers to the form's own name
    // as the element, and goes with it.
    ui.registerSpecialUIRefreshFunction("room", "or21", write("or21"));
    ui.registerSpecialUIRefreshFunction(form, write("room"));
    const auto callAll = [&] {
        ui.callSpecialUIRefreshFunctions("room", "or21");
        ui.callSpecialUIRefreshFunctions("room", "room");
        ui.callSpecialUIRefreshFunctions("room", "or22");
        return takeHeard();
    };
    EXPECT_THAT(callAll(), ElementsAre("or21", "room"));
    ui.removePopUpForm();
    frames();
    EXPECT_THAT(callAll(), ElementsAre("or21"));
    ui.initUISystem(scene.get());
    EXPECT_THAT(callAll(), IsEmpty());
}

}  // namespace
