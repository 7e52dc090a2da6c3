#pragma once

#include <memory>
#include <string>

#include "engine/app/ContextAttributes.h"

namespace engine {

// The game as the platform sees it. The game derives from it and installs one object; the
// platform then calls that object's functions in the order in which they stand here.
class Application {
public:
    virtual ~Application() = default;

    // A second application destroys the first, also while the loop runs.
    static void install(std::unique_ptr<Application> application);
    static Application* get();

    // Before the window exists. The title is what the player reads on it and in the desktop's list
    // of programs.
    virtual std::string getName() const = 0;
    virtual std::string getTitle() const { return getName(); }
    virtual ContextAttributes getContextAttributes() const { return {}; }

    // Once, when window and view exist. Until it has set a design resolution, the visible size is
    // the frame size in pixels. False ends the program.
    virtual bool launch() = 0;

    // The window went out of sight and came back, or the program ends. Frames run only between
    // the director's `startAnimation` and `stopAnimation`, so whoever replaces these calls them.
    virtual void enterBackground();
    virtual void enterForeground();

    // The player turns to another window, while this one stays in sight and its frames run on.
    virtual void loseFocus() {}
};

}  // namespace engine
