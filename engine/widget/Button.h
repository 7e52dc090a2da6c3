#pragma once

#include "engine/widget/Widget.h"

namespace engine {

// A picture to press. It is as large as its normal picture until it gets a size, which the
// pictures then fill.
class Button : public Widget {
public:
    // The normal picture stands for one that is missing.
    static Button* create(const std::string& normal, const std::string& pressed = "",
                          const std::string& disabled = "", TextureKind kind = TextureKind::File);
    Button();

    void setPictures(SpriteFrame* normal, SpriteFrame* pressed, SpriteFrame* disabled);

    // Whether its children grow a little while it is pressed; off by default.
    void setZoomsChildren(bool zooms) { zoomsChildren_ = zooms; }

    void setEnabled(bool enabled) override;
    void setContentSize(Size size) override;

protected:
    void setPressed(bool pressed) override;

private:
    void show();

    RefPtr<Sprite> picture_;
    RefPtr<SpriteFrame> normal_, pressed_, disabled_;
    bool zoomsChildren_ = false;
    float zoom_ = 1;  // what the children have now
};

}  // namespace engine
