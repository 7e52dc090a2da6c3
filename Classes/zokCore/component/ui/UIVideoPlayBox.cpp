/*
 * Plays a video from a file or a URL, and can repeat it and run a game action at its end. The
 * constructor registers the box with the cache, and the destructor takes it out.
 */
#include "zokCore/component/ui/UIVideoPlayBox.h"

#include "engine/widget/VideoPlayer.h"
#include "zokCore/component/ui/UIControlTypes.h"
#include "zokCore/component/ui/UIVideoPlayBoxCache.h"

namespace cc {

UIVideoPlayBox::UIVideoPlayBox(const std::string& formName, const std::string& elementName,
                               const UISourceControlData& record)
    : player_(VideoPlayer::create()) {
    addChild(player_);
    // player_ must exist by now, because setContentSize uses it without a check.
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    loops_ = values.getInt("loop") == 1;
    finishAction_ = values.getInt("finishAction");
    playVideo(SourceType(values.getInt("sourceType")), values.getString("source"),
              [this] { finish(); });
    UIVideoPlayBoxCache::getInstance().add(this);
}

UIVideoPlayBox::~UIVideoPlayBox() {
    UIVideoPlayBoxCache::getInstance().remove(this);
}

void UIVideoPlayBox::setContentSize(Size size) {
    CreateT::setContentSize(size);
    player_->setContentSize(size);
}

void UIVideoPlayBox::playVideo(SourceType type, const std::string& source,
                               std::function<void()> onFinish) {
    type_ = type;
    source_ = source;
    // A later playVideo replaces this handler, and with it the call to finish that the constructor
    // passed in.
    player_->setVideoHandler(
        [onFinish = std::move(onFinish)](VideoPlayer*, VideoPlayer::VideoEvent event) {
            if (event == VideoPlayer::VideoEvent::Completed && onFinish) onFinish();
        });
    start();
}

void UIVideoPlayBox::start() {
    type_ == SourceType::Url ? player_->setURL(source_) : player_->setFileName(source_);
    player_->play();
}

void UIVideoPlayBox::finish() {
    // The action is used up: if it is 7 and the video loops, the first end runs 7 and later ones
    // pass -1.
    runGameAction(std::exchange(finishAction_, -1));
    if (loops_) start();
}

}  // namespace cc
