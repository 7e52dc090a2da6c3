/*
 * Answers how large a picture's box is, which record a bullet image id stands for, and whether a
 * point or polygon has left the screen. Sizes from property lists gather in a map by name, and a
 * second map by frame spares the lookup by name. Points are tested against rectangles fixed in the
 * constructor, while polygons go through a contact test with a box built for each call.
 */
#include "nodes/models/ShapeManager.h"

#include "engine/base/Log.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/scene/Director.h"
#include "engine/service/PropertyList.h"
#include "game/layer/GameManager.h"
#include "zokCore/component/editorData/EditorDataManager.h"

namespace zok {

namespace {

constexpr int kBoxShape = 0;

// A negative amount shrinks: with x = -10 a width of 100 becomes 80, and the left edge moves 10 to
// the right.
Rect grown(const Rect& rect, float x, float y) {
    return {rect.minX() - x, rect.minY() - y, rect.size.width + 2 * x, rect.size.height + 2 * y};
}

// With edges 0 and 100, a place of 0 gives 1, 50 gives 0 and 100 gives -1.
float wayBack(float place, float low, float high) {
    if (place <= low) return 1;
    return place >= high ? -1 : 0;
}

}  // namespace

// The other rectangles are grown from `screenRect_`, so it must stay declared before them: members
// are initialised in the order of their declaration.
ShapeManager::ShapeManager()
    : screenRect_({}, Director::get().getWinSize()),
      screenRect64_(grown(screenRect_, 64, 64)),
      screenRect256_(grown(screenRect_, 256, 256)),
      specialRect_(grown(screenRect_, -battleClock().offset.width, 0)) {}

ShapeManager::~ShapeManager() = default;

// --- pictures

bool ShapeManager::initWithFile(const char* path) {
    const Value root = engine::readPropertyList(path);
    ENGINE_ASSERT(!root.isNull(), "Particles: file not found");
    return !root.isNull() && initWithDictionary(root);
}

// Lists add up, and a picture listed again takes the later size. Shapes other than boxes are
// skipped, so such a picture falls back to its sprite frame.
bool ShapeManager::initWithDictionary(const Value& root) {
    for (const Value& entry : root["shapes"].items()) {
        const Value& shape = entry["shape"];
        if (shape["type"].toInt() != kBoxShape) continue;
        halfSizes_[entry["src"].toString()] = {shape["width_half"].toFloat(),
                                               shape["height_half"].toFloat()};
    }
    // These entries hold copies of sizes that the new list may have replaced.
    frameShapes_.clear();
    return true;
}

Size ShapeManager::getShapeSize(const char* name) {
    if (const auto found = halfSizes_.find(name); found != halfSizes_.end()) return found->second;

    engine::log("No shape relatived with %s.", name);
    const SpriteFrame* frame = SpriteFrameCache::get().getSpriteFrameByName(name);
    // The fallback is stored too, even an empty one, so the message comes once for a name, and a
    // frame that is loaded later is not noticed.
    return halfSizes_[name] = frame ? frame->getRect().size / 2 : Size();
}

Size ShapeManager::getShapeSize(SpriteFrame* frame, const std::string& name) {
    if (!frame) return getShapeSize(name.c_str());
    // The frame alone is the key: the same frame under another name gets the size found for the
    // first name.
    const auto [known, isNew] = frameShapes_.try_emplace(frame);
    if (isNew) known->second = {frame, getShapeSize(name.c_str())};
    return known->second.halfSize;
}

// Pointers that `getBulletImageInfo` gave out point into this vector and must not be used after a
// rebuild.
void ShapeManager::initBulletImageInfo() {
    bulletImages_.clear();
    const int count = the<cc::EditorDataManager>().getDataCountByType(BulletImageInfo::kSheet);
    for (int row = 0; row < count; ++row) bulletImages_.emplace_back(row);
}

BulletImageInfo* ShapeManager::getBulletImageInfo(int id) {
    const bool exists = id >= 1 && size_t(id) <= bulletImages_.size();
    ENGINE_ASSERT(exists, "ShapeManager::getBulletImageInfo");
    return exists ? &bulletImages_[size_t(id) - 1] : nullptr;
}

// --- the edges of the screen

Vec2 ShapeManager::getScreenPos(const Vec2& point) const {
    return {wayBack(point.x, specialRect_.minX(), specialRect_.maxX()),
            wayBack(point.y, specialRect_.minY(), specialRect_.maxY())};
}

bool ShapeManager::checkOutScreen(const b2PolygonShape* shape, const b2Transform& transform) const {
    return isOutside({0, 0}, *shape, transform);
}

bool ShapeManager::checkOutScreen64(const b2PolygonShape* shape,
                                    const b2Transform& transform) const {
    return isOutside({64, 64}, *shape, transform);
}

bool ShapeManager::checkOutScreen96(const b2PolygonShape* shape,
                                    const b2Transform& transform) const {
    return isOutside({96, 96}, *shape, transform);
}

bool ShapeManager::checkOutScreen128(const b2PolygonShape* shape,
                                     const b2Transform& transform) const {
    return isOutside({128, 128}, *shape, transform);
}

bool ShapeManager::specialScreen(const b2PolygonShape* shape, const b2Transform& transform) const {
    return isOutside({0, 50}, *shape, transform);
}

// Box2D takes half extents around a centre. For a window 640 wide and a margin of 64, the half
// width is 384 around 320, so the box reaches from -64 to 704.
bool ShapeManager::isOutside(Size margin, const b2PolygonShape& shape,
                             const b2Transform& transform) const {
    const Size half = screenRect_.size / 2;
    b2PolygonShape screen;
    screen.SetAsBox(half.width + margin.width, half.height + margin.height);
    return !findContact(screen, b2Transform({half.width, half.height}, b2Rot(0)), shape, transform);
}

}  // namespace zok
