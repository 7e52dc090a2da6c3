#pragma once

#include "engine/scene/Node.h"

namespace engine {

// The root of a tree that the director shows. Works when it is only constructed.
class Scene : public Node {
public:
    static Scene* create();
    Scene();
};

}  // namespace engine
