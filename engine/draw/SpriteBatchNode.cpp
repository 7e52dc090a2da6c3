/*
 * Makes batch nodes that hold one texture, taken from the shared cache or handed in; without a
 * texture there is no node.
 */
#include "engine/draw/SpriteBatchNode.h"

namespace engine {

SpriteBatchNode* SpriteBatchNode::create(const std::string& file) {
    return createWithTexture(TextureCache::get().addImage(file));
}

SpriteBatchNode* SpriteBatchNode::createWithTexture(Texture* texture) {
    if (!texture) return nullptr;
    auto* batch = engine::create<SpriteBatchNode>();
    batch->texture_ = texture;
    return batch;
}

}  // namespace engine
