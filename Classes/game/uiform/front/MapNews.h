#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "zokCore/component/SingletonT.h"

namespace cc {
class UIBase;
}

namespace zok {

class FormMainMenuUI;

// All that the main menu opens by itself: the news and lessons of a won level, the question about
// the cloud save, the day's gift, the sign-in, tips and offers, in this order and one at a time.
// What is owed waits until nothing else goes on: no pop-up, tutorial, flying star or finger.
class MapNews {
public:
    // A new main menu has come.
    void begin();
    // A new day has come to the open menu. Its news leave a moment to whoever is about to tap.
    void beginDay() { quietSeconds_ = -1; }
    // Each frame of the menu.
    void update(float seconds, const FormMainMenuUI& menu);

    // The level has just been reached on the normal map. What it brings is stored with it, and told
    // when its turn comes.
    void bringLevel(int level);

    // Whether the map has to teach something before the next battle.
    static bool owesLesson();
    // Whoever prepares a level for the player asks first. False while a lesson is owed, which then
    // begins at once. What would only have led to this level is owed no more.
    bool letPass(int level);

    // What answers a purchase or a claim comes at once. Only under a tutorial, whose hand would
    // point at it, it waits.
    void answer(std::function<void()> open);
    // What a pop-up brings along comes over it when nothing else goes on, or never, when the pop-up
    // has gone by then.
    void openOver(const std::string& popUp, const std::string& news,
                  float deafSeconds = kDeafSeconds);
    // The reminder that boxes wait to be opened. It also comes with the menu, but after its first
    // time only when more have come.
    void remindOfBoxes();
    bool hasNewBoxes() const;

    // For what comes without a tap: a finger or a back key that was meant for something else does
    // not hit it.
    static void openUnasked(const std::function<void()>& open, float deafSeconds = kDeafSeconds);

private:
    static constexpr float kDeafSeconds = 0.4f;

    struct Companion {
        std::string popUp, news;
        float deafSeconds;
    };
    struct Row;
    static const Row kRows[];

    float menuSeconds_ = 0;                 // since the menu has come
    float quietSeconds_ = 0;                // in which nothing has gone on; a pop-up may lie there
    const cc::UIBase* topPopUp_ = nullptr;  // of the last frame; only compared
    // Of the boxes that have come in this run.
    int boxesAtBegin_ = 0, boxesTold_ = -1;
    bool isLessonAskedFor_ = false;  // until the next frame
    std::vector<std::function<void()>> answers_;
    std::optional<Companion> companion_;
};

inline MapNews& mapNews() {
    return the<MapNews>();
}

}  // namespace zok
