/*
 * Lays a row of bones along the path that the target slot shows. The path is measured where its
 * vertices are now, then each bone in turn is moved to the current start, turned, perhaps
 * stretched, and hands on the start for the next. All this changes world transforms; the local
 * ones are derived from them at the end.
 */
#include "engine/skeleton/MeasuredPath.h"
#include "engine/skeleton/Skeleton.h"

namespace engine::skeleton {

void PathConstraint::apply(Skeleton& skeleton, const ConstraintPose& pose) const {
    const Slot& slot = skeleton.getSlots()[size_t(target)];
    const Attachment* attachment = slot.attachment;
    // The slot may show something else or nothing at the moment; the bones then stay as they are.
    if (!attachment || attachment->type != Attachment::Type::Path) return;
    std::vector<Vec2> vertices;
    skeleton.getWorldVertices(slot, *attachment, vertices);
    const MeasuredPath path(*attachment, vertices);
    if (path.getLength() == 0) return;

    const auto onPath = [&](bool percent, float value) {
        return percent ? value * path.getLength() : value;
    };
    float distance = onPath(percentPosition, pose.position);
    MeasuredPath::Place here = path.at(distance);
    Vec2 start = here.point;
    for (int index : bones) {
        Bone& bone = skeleton.getBones()[size_t(index)];
        const float length = bone.data->length * bone.getWorldScaleX();
        // By length, a bone of 50 with a spacing of 10 takes the distance from 100 to 160. The
        // other modes ignore the bone's length.
        distance += spacingMode == Spacing::Length
                        ? length + pose.spacing
                        : onPath(spacingMode == Spacing::Percent, pose.spacing);
        const MeasuredPath::Place next = path.at(distance);
        // Measured from `start`, which in a chain may be the last bone's tip and not a place on
        // the path.
        const Vec2 way = next.point - start;

        Transform& world = bone.world;
        world.tx += (start.x - world.tx) * pose.translateMix;
        world.ty += (start.y - world.ty) * pose.translateMix;
        turn(world, rotateMode == Rotate::Tangent ? here.direction : way, pose.rotateMix);
        if (rotateMode == Rotate::ChainScale && length > 0) {
            // Only the x axis is stretched. A way of 60 for a bone of 50 at half mix gives 1 + 0.2
            // * 0.5 = 1.1.
            const float scale = 1 + (way.length() / length - 1) * pose.rotateMix;
            world.a *= scale;
            world.b *= scale;
        }

        // The axis already carries the world scale, so the plain length belongs here.
        const Vec2 tip = start + Vec2(world.a, world.b) * bone.data->length;
        // A chain holds together, though its bones are longer than the way between their places.
        const bool joined = rotateMode != Rotate::Tangent && rotation == 0;
        start = joined ? next.point.lerp(tip, pose.rotateMix) : next.point;
        here = next;
    }
    // Waits until no bone of the row moves any more.
    for (int index : bones) skeleton.getBones()[size_t(index)].updateLocal();
}

void PathConstraint::turn(Transform& bone, Vec2 direction, float mix) const {
    if (direction == Vec2()) return;
    // The extra rotation goes in before the short way is taken. From 170 to -170 degrees the bone
    // turns by 20, not by -340, and by 10 at half mix.
    const float angle = toDegrees(direction.angle() - std::atan2(bone.b, bone.a)) + rotation;
    const float radians = toRadians(shortWay(angle) * mix);
    // Both axes turn by the same angle, which keeps scale and shear.
    const Vec2 x = Vec2(bone.a, bone.b).rotated(radians), y = Vec2(bone.c, bone.d).rotated(radians);
    bone = {x.x, x.y, y.x, y.y, bone.tx, bone.ty};
}

}  // namespace engine::skeleton
