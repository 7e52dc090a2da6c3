#pragma once

#include <functional>
#include <string>

#include "core/EngineNames.h"
#include "engine/scene/Node.h"

// A small layout of the older screen kit that moves in a loop.
class ObjAni : public Node {
public:
    enum Kind { kClick = 1, kLoadCircle = 2, kBottomBar = 3, kLuckWheel = 4 };

    // Empty for any other kind.
    static std::string getFilename(int kind, int index);
    // Null when there is no such layout. With `removeSelf` it moves once and is gone.
    static ObjAni* create(int kind, int index, bool removeSelf);
    using Node::init;
    bool init(const std::string& file, bool removeSelf);

    // Holds the layout's elements.
    Node* getRootNode() const { return root_; }

    // Lets the layout move in a loop, from its first frame.
    void LoadTimeline();
    // Lets the layout move again after all its actions were stopped.
    void ReloadTimeline();
    // Plays one of the layout's animations. There is only one track.
    void setAnimation(int track, const std::string& name, bool loop);
    // As soon as what is playing now comes to its last frame.
    void addAnimation(int track, const std::string& name, bool loop, float delay);
    // Calls `onComplete` at the next last frame, and `onStart` at once.
    void setCompleteListener(const std::function<void()>& onComplete,
                             const std::function<void()>& onStart);

private:
    Timeline* getTimeline() const;
    // Once, in the place of what was to be called then.
    void callAtLastFrame(std::function<void()> callback);

    std::string file_;
    Node* root_ = nullptr;  // a child
};
