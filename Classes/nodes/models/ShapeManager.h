#pragma once

#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Value.h"
#include "nodes/models/BulletImageInfo.h"
#include "nodes/models/Collision.h"
#include "zokCore/component/SingletonT.h"

namespace zok {

// The battle's geometry: the boxes of the bullet pictures, the table of bullet images, and the
// edges of the screen, which it takes from the window once, when it is made.
class ShapeManager {
public:
    ShapeManager();
    ~ShapeManager();

    // --- pictures

    // Adds to what it knows. False when the file cannot be read.
    bool initWithFile(const char* path);
    bool initWithDictionary(const Value& root);
    // Half the width and half the height of a picture's box. A picture that is not listed has the
    // box of its sprite frame, and an unknown one none.
    Size getShapeSize(const char* name);
    // The same for a picture whose frame is at hand; its name is looked up only the first time.
    Size getShapeSize(SpriteFrame* frame, const std::string& name);

    // Builds the table anew from the design data.
    void initBulletImageInfo();
    // Ids count from 1. Null for one that the table lacks.
    BulletImageInfo* getBulletImageInfo(int id);

    // --- the edges of the screen; a point on an edge is inside

    const Rect& getScreenRect() const { return screenRect_; }
    bool checkOutScreen(const Vec2& point) const { return !screenRect_.contains(point); }
    bool checkOutScreen64(const Vec2& point) const { return !screenRect64_.contains(point); }
    // Only the bottom counts: enemies may fly far beyond the other edges and come back.
    bool checkOutScreen256(const Vec2& point) const { return point.y < screenRect256_.minY(); }
    // More than 256 beyond any edge.
    bool checkOutScreen512(const Vec2& point) const { return !screenRect256_.contains(point); }
    bool checkOutScreenRelax(const Vec2& point) const { return checkOutScreen512(point); }
    // Outside the strip of the design's width in the middle of the window.
    bool specialScreen(const Vec2& point) const { return !specialRect_.contains(point); }
    // The way back into that strip: -1, 0 or 1 on each axis. Here the edges are outside.
    Vec2 getScreenPos(const Vec2& point) const;

    // Whether a polygon lies wholly outside the window, grown by so much on every side.
    bool checkOutScreen(const b2PolygonShape* shape, const b2Transform& transform) const;
    bool checkOutScreen64(const b2PolygonShape* shape, const b2Transform& transform) const;
    bool checkOutScreen96(const b2PolygonShape* shape, const b2Transform& transform) const;
    bool checkOutScreen128(const b2PolygonShape* shape, const b2Transform& transform) const;
    // Grown by 50 above and below.
    bool specialScreen(const b2PolygonShape* shape, const b2Transform& transform) const;

private:
    struct FrameShape {
        RefPtr<SpriteFrame> frame;  // held, so that no other frame gets its address
        Size halfSize;
    };

    bool isOutside(Size margin, const b2PolygonShape& shape, const b2Transform& transform) const;

    Rect screenRect_;
    Rect screenRect64_;
    Rect screenRect256_;
    Rect specialRect_;
    std::map<std::string, Size, std::less<>> halfSizes_;
    std::unordered_map<const SpriteFrame*, FrameShape> frameShapes_;
    std::vector<BulletImageInfo> bulletImages_;
};

}  // namespace zok
