/*
 * Checks how a picture from the network gets onto a control: it is fetched, judged and added as a
 * child that covers the control. A local CannedServer plays the picture service, and each test
 * runs frames before it looks at the outcome. A refused picture shows as a control without
 * children, a refused address as a server that was never asked.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "engine/service/Settings.h"
#include "fightServer/paraUrlPic.h"
#include "tests/support/CannedServer.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/ui/UIBase.h"

namespace {

std::string asPng(const engine::Image& image) {
    const TempFolder folder;
    image.savePng(folder.file("p.png"));
    const auto bytes = engine::Files::get().readBytes(folder.file("p.png"));
    return {bytes.begin(), bytes.end()};
}

class paraUrlPicTest : public Stage {
protected:
    paraUrlPicTest() {
        // Makes the test server the known rank service, whose address is accepted although it is
        // local.
        engine::changeSetting("rankService", service.address());
        control->setContentSize({80, 80});
        control->setPosition(140, 240);
        scene->addChild(control);
    }
    // Only starts the request. The caller decides what happens before the frames that deliver the
    // answer.
    void fetch(const std::string& bytes, const std::string& status = "200 OK") {
        service.answer("p.png", bytes, status);
        pictures.paraPicrl(service.address() + "p.png", control, control->getLifeToken());
    }

    void fetchFrom(const std::string& address) {
        pictures.paraPicrl(address, control, control->getLifeToken());
        frames(2);
    }

    // Declared before the pictures, so it is destroyed after them and outlives their requests.
    CannedServer service;
    paraUrlPic pictures;
    cc::UIBase* control = engine::autoreleased(new cc::UIBase);
};

TEST_F(paraUrlPicTest, APictureCoversItsControl) {
    // Pictures may be longer than other answers; what follows the last row is of no matter.
    fetch(asPng(fourColours(1024, 50)) + std::string(3 << 20, ' '));
    frames(2);
    // Each cell is 20 wide, so the control of 80 fills the four middle ones. All four colours show
    // in equal parts although the picture is 1024 by 50.
    EXPECT_EQ(sketch({80, 180, 120, 120}, 6, 6), "...... .rrgg. .rrgg. .bbww. .bbww. ......");
}

TEST_F(paraUrlPicTest, WhatIsOfNoUseOrLateChangesNothing) {
    const std::string good = asPng(fourColours(64, 64));
    fetch(good, "404 Not Found");
    fetch(good.substr(0, 60));
    fetch("<html>");
    fetch(asPng(fourColours(2, 1026)));
    frames(2);
    EXPECT_EQ(control->getChildrenCount(), 0u);

    const engine::LogCapture log;
    fetch(good);
    // The control may be gone after this, so the log is asked instead of the control.
    control->removeFromParent();
    frames(2);
    EXPECT_EQ(log.count("completed"), 0);
}

TEST_F(paraUrlPicTest, AStrangersAddressLeadsToNothingElseInTheLocalNetwork) {
    CannedServer printer;
    printer.answerPicture("", fourColours(4, 4));
    // Keeps the colon and the closing slash, ready to follow another host name.
    const std::string port = printer.address().substr(printer.address().rfind(':'));
    service.answerRaw("moved.png", HttpServer::moved(printer.address()));
    // With a proxy set, the proxy would be asked and the addresses themselves would not be put to
    // the test.
    unsetenv("http_proxy");
    for (const std::string& address : {printer.address(), "http://localhost" + port,
                                       "http://0" + port, service.address() + "moved.png"}) {
        fetchFrom(address);
        EXPECT_THAT(printer.take(), testing::IsEmpty()) << address;
    }
    EXPECT_EQ(control->getChildrenCount(), 0u);

    setenv("http_proxy", printer.address().c_str(), 1);
    fetchFrom("http://pictures.example/p.png");
    // A proxy gets the full address in its request and may itself be local.
    EXPECT_THAT(printer.take(), testing::ElementsAre("GET http://pictures.example/p.png"));
    EXPECT_EQ(control->getChildrenCount(), 1u);
}

}  // namespace
