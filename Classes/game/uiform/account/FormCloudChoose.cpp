/*
 * Asks which save to go on with. Both keeping buttons merely close the form, and onExit then
 * reports the choice to the cloud save. Taking the cloud's save copies it over the local one and
 * reloads from the title.
 */
#include "game/uiform/account/FormCloudChoose.h"

#include <ctime>

#include "engine/base/Clock.h"
#include "game/uiform/common/SceneChanges.h"

namespace zok {

namespace {

std::string localTimeText(std::time_t moment) {
    const std::tm calendar = engine::Clock::localTime(moment);
    char text[32];
    // The text takes 19 characters and its end mark, well within the buffer. The count that
    // strftime returns becomes the length of the string.
    return {text, std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &calendar)};
}

}  // namespace

FormCloudChoose::FormCloudChoose(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormCloudChoose::onEnter() {
    UICustomBase::onEnter();
    initUI();
}

// Whoever closes it keeps what he has. When it goes with its scene, he is asked again.
void FormCloudChoose::onExit() {
    if (isClosing()) cloudSave().keepLocal();
    UICustomBase::onExit();
}

void FormCloudChoose::initUI() {
    if (!findChildByName("bt1") || !findChildByName("bt2") || !findChildByName("bt3")) return;
    for (const char* keep : {"bt1", "bt2"}) onTap(keep, [this] { close(); });
    onTap("bt3", [this] { takeCloudSave(); });
}

void FormCloudChoose::refreshTime(int localTime, int cloudTime) {
    if (!findChildByName("tb5") || !findChildByName("tb6")) return;
    // A time of 0 or less leaves the label as it is.
    if (localTime > 0) setText("tb5", localTimeText(localTime));
    if (cloudTime > 0) setText("tb6", localTimeText(cloudTime));
}

void FormCloudChoose::takeCloudSave() {
    // This comes before the close, because an exit while closing calls keepLocal.
    cloudSave().syncCloudToLocal();
    close();
    goThroughLoadingTo(kCoverState);
}

}  // namespace zok
