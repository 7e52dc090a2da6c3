#pragma once

#include <cstdint>
#include <string>

#include "core/EngineNames.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

namespace zok {

// What a map asks of its layers.
class MapProtocol {
public:
    // The layer's own speed, in points per frame; the map moves it.
    virtual float setSpeed(float speed) { return speed_ = speed; }
    virtual float getSpeed() { return speed_; }
    // Only an active layer brings its picture back when that has scrolled away.
    virtual void active() = 0;
    virtual void inActive() = 0;

protected:
    ~MapProtocol() = default;

private:
    float speed_ = 0;
};

// What both kinds of layer share: the layer moves on for ever, and a batch of sprites inside it is
// set back again and again. A layer whose picture is missing stays empty.
//
// A layer that is built invisible belongs to one of many skies. Its picture is read when it is
// shown or, better, before.
class MapLayer : public Node, public MapProtocol {
public:
    void active() override { active_ = true; }
    void inActive() override { active_ = false; }
    void readPicture();
    // Only a layer that was built invisible comes and goes; the others are always there.
    void appear();
    void fadeOut();
    // For a layer that has just appeared.
    void fadeIn();

    void setFlipX(bool flipped);
    // 0 left, 1 centred, 2 right.
    void setAnchor(int anchor);

protected:
    void initWithPicture(const std::string& name, int16_t delay, bool visible);
    // Fills the empty batch.
    virtual void addPictures() = 0;
    // With its lower edge at this height of the batch.
    void addPicture(float y);

    Node* batch_ = nullptr;  // null while the layer is invisible
    Size pictureSize_;
    bool active_ = false;
    int16_t delay_ = 0;

private:
    void load();
    void unload();
    void fade(Action* action);

    std::string pictureName_;
    RefPtr<Texture> picture_;  // once it is read
    bool startsInvisible_ = false;
    bool flipped_ = false;
    int anchor_ = 0;
};

}  // namespace zok
