#pragma once

#include <functional>

#include "zokCore/component/SingletonT.h"

namespace cc {

// Knows how to make every type of action that the editor's records use.
class KodoActionCreater : public SingletonT<KodoActionCreater> {
public:
    // Once at start; from then on `KodoActionDataManager` can play the records.
    void init();

    // Hears the numbers that records report.
    std::function<void(int)> intCallback;
};

}  // namespace cc
