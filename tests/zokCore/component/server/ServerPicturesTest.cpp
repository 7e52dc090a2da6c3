/*
 * Checks how pictures from a server reach the game, once through cacheImage, which gives its
 * callback a texture or null, and once through a netImage tag in a rich text, which shows a local
 * default until the download succeeds. Both use the canned server of the fixture and run frames so
 * that replies can arrive.
 */
#include <gmock/gmock.h>

#include "engine/draw/Texture.h"
#include "engine/widget/RichText.h"
#include "tests/support/CannedServer.h"
#include "tests/support/Stage.h"
#include "zokCore/component/server/ServerFunction.h"
#include "zokCore/component/ui/UIRichTextSimple.h"

namespace {

class ServerPicturesTest : public Stage {
protected:
    ServerPicturesTest() { server.answerPicture("green.png", plainPicture(kGreen, 8, 4)); }

    CannedServer server;
};

TEST_F(ServerPicturesTest, AreDownloadedEveryTimeAndKeptUnderTheirAddress) {
    server.answer("text.png", "no picture");
    // Only one pixel wide, but its height of 2561 is enough to have it refused.
    server.answerPicture("huge.png", plainPicture(kGreen, 1, 2561));
    std::vector<Texture*> got;
    for (const char* file : {"green.png", "green.png", "text.png", "missing.png", "huge.png"}) {
        the<cc::ServerFunction>().cacheImage(server.address() + file,
                                             [&](Texture* texture) { got.push_back(texture); });
    }
    frames();
    Texture* kept = TextureCache::get().getTextureForKey(server.address() + "green.png");
    // Has to stop the test, because a null here would equal the nulls of failed downloads.
    ASSERT_TRUE(kept);
    EXPECT_THAT(got, testing::ElementsAre(kept, kept, nullptr, nullptr, nullptr));
    // Five requests for four addresses: a cached picture is fetched again.
    EXPECT_EQ(server.take().size(), 5u);
}

TEST_F(ServerPicturesTest, TakeThePlaceOfTheDefaultOneInAText) {
    const TempFolder folder;
    plainPicture(kRed, 20, 20).savePng(folder.file("red.png"));
    cc::UIRichTextSimple::addAniPlayerTagDescription();
    const auto showText = [&](const std::string& file) {
        scene->removeAllChildren();
        auto* text = cc::RichText::create();
        text->initWithXML("<netImage url='" + server.address() + file + "' default='" +
                          folder.file("red.png") + "' width='60' height='40'/>");
        text->setAnchorPoint({0, 0});
        text->setPosition(100, 100);
        scene->addChild(text);
        text->getContentSize();
    };
    // Cells of 20 by 20, so the 60 by 40 picture at (100, 100) fills three columns and two rows,
    // whatever its own size.
    const Rect around(80, 80, 100, 80);

    showText("missing.png");
    frames(3);
    EXPECT_EQ(sketch(around, 5, 4), "..... .rrr. .rrr. .....");
    // The first of these is gone when its picture comes.
    showText("green.png");
    showText("green.png");
    frames(3);
    EXPECT_EQ(sketch(around, 5, 4), "..... .ggg. .ggg. .....");
}

}  // namespace
