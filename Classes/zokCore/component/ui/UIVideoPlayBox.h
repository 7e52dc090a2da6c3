#pragma once

#include <functional>

#include "zokCore/component/ui/UIBase.h"

namespace cc {

// Plays a video, which fills the box.
class UIVideoPlayBox : public CreateT<UIVideoPlayBox, UIBase> {
public:
    enum class SourceType { File, Url };

    UIVideoPlayBox(const std::string& formName, const std::string& elementName,
                   const UISourceControlData& record);
    ~UIVideoPlayBox() override;

    // Plays another video. The function takes the place of all that the layout wants to happen at
    // the end.
    void playVideo(SourceType type, const std::string& source, std::function<void()> onFinish);
    VideoPlayer* getPlayer() const { return player_; }

    void setContentSize(Size size) override;

private:
    void start();
    void finish();

    VideoPlayer* player_;
    SourceType type_;
    std::string source_;
    bool loops_;
    int finishAction_;  // -1 for none, or when it has run
};

}  // namespace cc
