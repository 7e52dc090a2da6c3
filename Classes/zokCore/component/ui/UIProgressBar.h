#pragma once

#include "zokCore/component/ui/LoadingBarExtend.h"
#include "zokCore/component/ui/UIBase.h"

namespace cc {

// Shows a percentage as a bar or as a sector. Behind it another one may trail, which follows a
// change within so many frames and so shows what was lost.
class UIProgressBar : public CreateT<UIProgressBar, UIBase> {
public:
    using Direction = LoadingBarExtend::Direction;

    // One that code makes; it goes on with `initWith`.
    UIProgressBar() = default;
    UIProgressBar(const std::string& formName, const std::string& elementName,
                  const UISourceControlData& record);
    // A bar with a trail of the same picture.
    UIProgressBar(const std::string& picture, int trailingFrames, float percent, Color3B color,
                  Color3B trailingColor, Direction direction);
    void initWith(const std::string& picture, float percent, Color3B color, Direction direction);
    // In the place of one of the editor's elements.
    void initWith(int formIndex, int elementIndex, const std::string& picture, float percent,
                  Color3B color, Direction direction);

    // Kept as it is given; what is shown lies between 0 and 100. The trail follows at once when the
    // change is immediate.
    void setPercent(float percent, bool immediate);
    void setPercent(float value, float maximum, bool immediate) {
        setPercent(value * 100 / maximum, immediate);
    }
    float getPercent() const { return percent_; }
    // A sector grows clockwise from the top, and the other way for all but the first direction.
    void setDirection(Direction direction);
    // Called in every frame of a bar with a trail.
    void setUpdateFunction(std::function<void(UIProgressBar*)> function) {
        updateFunction_ = std::move(function);
    }
    void update(float seconds) override;

    // --- looks

    void setScale9Enabled(bool enabled);
    // The middle's place in the picture. The bars then fill the control.
    void setCapInsets(const Rect& middle);
    void resetBarSize(Size size);
    void setBaseLoadingBarTexture(const std::string& picture);
    void setTrackLoadingBarTexture(const std::string& picture);
    // Null for sectors, and where there is no trail.
    LoadingBarExtend* getBaseBar() const { return base_.bar; }
    LoadingBarExtend* getTrackBar() const { return trail_.bar; }

private:
    // One of the two, or none.
    struct Shape {
        LoadingBarExtend* bar = nullptr;
        ProgressTimer* sector = nullptr;

        Node* getNode() const;
        float getPercent() const;
        void setPercent(float percent) const;
    };

    Shape addShape(const std::string& picture, Color4B color, bool radial, int depth);
    void startTrail(int frames);
    template <class Function>
    void forEachBar(Function function) const;

    Shape base_, trail_;
    float percent_ = 0;
    float trailStart_ = 0;  // where the trail was at the last change
    int trailFrames_ = 0;
    int trailFramesLeft_ = 0;
    std::function<void(UIProgressBar*)> updateFunction_;
};

}  // namespace cc
