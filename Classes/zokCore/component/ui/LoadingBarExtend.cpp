/*
 * Creates loading bars and turns a direction into the growth that the bar uses. The two picture
 * overloads share one path, which loads the texture first and then sets the percentage.
 */
#include "zokCore/component/ui/LoadingBarExtend.h"

namespace cc {

LoadingBarExtend* LoadingBarExtend::create() {
    return engine::create<LoadingBarExtend>();
}

LoadingBarExtend* LoadingBarExtend::create(const std::string& picture, float percent) {
    return create(picture, engine::TextureKind::File, percent);
}

LoadingBarExtend* LoadingBarExtend::create(const std::string& picture, engine::TextureKind kind,
                                           float percent) {
    LoadingBarExtend* bar = create();
    bar->loadTexture(picture, kind);
    bar->setPercent(percent);
    return bar;
}

void LoadingBarExtend::setDirection(Direction direction) {
    // The entries are picked by the direction's number, so their order must match the values of
    // Direction.
    static constexpr Growth kGrowths[] = {{{0, 0.5f}, false, false, false},
                                          {{1, 0.5f}, false, true, false},
                                          {{0.5f, 1}, true, false, false},
                                          {{0.5f, 0}, true, false, true}};
    const auto place = static_cast<size_t>(direction);
    // Any number outside 0 to 3 falls back to the first entry, negative ones too, since the cast
    // makes them huge.
    setGrowth(kGrowths[place < 4 ? place : 0]);
}

}  // namespace cc
