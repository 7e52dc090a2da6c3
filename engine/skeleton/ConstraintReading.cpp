/*
 * Turns the constraint records of a skeleton file into the sorted list `data.constraints`, and
 * finds entries of that list by kind and name. Bones and slots must have been read before, because
 * the records name them and the constraints keep their positions. `readKind` passes a record
 * through `readCommon` and then through the reader of its kind; a record that fails either is
 * logged and dropped. After that the list is sorted and each constraint learns which bones it
 * drags along. Positions in the list mean something only once it is sorted.
 */
#include "engine/skeleton/Reading.h"

namespace engine::skeleton {

namespace {

// What all kinds have. False when the constraint cannot work.
bool readCommon(const Value& record, const SkeletonData& data, Constraint& constraint) {
    constraint.name = record["name"].asString();
    constraint.order = record["order"].asInt();
    constraint.onlyInSkins = record["skin"].asBool();
    for (const Value& name : record["bones"].items()) {
        constraint.bones.push_back(requireBone(data, name.asString()));
    }
    // A path constraint aims at a slot, since the path is the attachment shown there; the other
    // kinds aim at a bone.
    const bool toSlot = constraint.kind == Constraint::Kind::Path;
    constraint.target = toSlot ? requireSlot(data, record["target"].asString())
                               : requireBone(data, record["target"].asString());
    // A bone that was not found stands in the list as -1. One of them rejects the whole
    // constraint, because the positions later serve as indices without another look.
    const auto& bones = constraint.bones;
    return constraint.target >= 0 && !bones.empty() &&
           std::find(bones.begin(), bones.end(), -1) == bones.end();
}

bool readIk(const Value& record, float scale, const SkeletonData& data, IkConstraint& ik) {
    ik.uniform = record["uniform"].asBool();
    ik.setup.mix = record["mix"].asFloat(1);
    ik.setup.softness = record["softness"].asFloat() * scale;
    ik.setup.bendPositive = record["bendPositive"].asBool(true);
    ik.setup.compress = record["compress"].asBool();
    ik.setup.stretch = record["stretch"].asBool();
    // With two bones the second must be a direct child of the first, as the solver takes its local
    // position for the elbow. `data.bones` can be indexed here because `readCommon` has already
    // refused -1.
    return ik.bones.size() == 1 ||
           (ik.bones.size() == 2 && data.bones[size_t(ik.bones[1])].parent == ik.bones[0]);
}

bool readTransform(const Value& record, float scale, const SkeletonData&,
                   TransformConstraint& transform) {
    transform.local = record["local"].asBool();
    transform.relative = record["relative"].asBool();
    transform.rotation = record["rotation"].asFloat();
    // Of these offsets only x and y are distances, so they alone take the scale of the file.
    transform.x = record["x"].asFloat() * scale;
    transform.y = record["y"].asFloat() * scale;
    transform.scaleX = record["scaleX"].asFloat();
    transform.scaleY = record["scaleY"].asFloat();
    transform.shearY = record["shearY"].asFloat();
    // A mix that the record leaves out counts as full.
    transform.setup.rotateMix = record["rotateMix"].asFloat(1);
    transform.setup.translateMix = record["translateMix"].asFloat(1);
    transform.setup.scaleMix = record["scaleMix"].asFloat(1);
    transform.setup.shearMix = record["shearMix"].asFloat(1);
    return true;
}

bool readPath(const Value& record, float scale, const SkeletonData&, PathConstraint& path) {
    const std::string &spacing = record["spacingMode"].asString(),
                      &rotate = record["rotateMode"].asString();
    // Anything but "fixed" means a share of the path, a missing mode included. The two modes below
    // keep their defaults when the text is unknown.
    path.percentPosition = record["positionMode"].asString() != "fixed";
    if (spacing == "fixed") path.spacingMode = PathConstraint::Spacing::Fixed;
    if (spacing == "percent") path.spacingMode = PathConstraint::Spacing::Percent;
    if (rotate == "chain") path.rotateMode = PathConstraint::Rotate::Chain;
    if (rotate == "chainScale") path.rotateMode = PathConstraint::Rotate::ChainScale;
    path.rotation = record["rotation"].asFloat();
    // The path itself supplies the factors for position and spacing, so they are asked for only
    // after its modes are set.
    path.setup.position = record["position"].asFloat() * path.getPositionScale(scale);
    path.setup.spacing = record["spacing"].asFloat() * path.getSpacingScale(scale);
    path.setup.rotateMix = record["rotateMix"].asFloat(1);
    path.setup.translateMix = record["translateMix"].asFloat(1);
    return true;
}

template <class Kind, class Read>
void readKind(const Value& records, float scale, SkeletonData& data, Read readRest) {
    for (const Value& record : records.items()) {
        auto constraint = std::make_unique<Kind>();
        // The order matters: `readRest` may rely on valid bones and a valid target, and does not
        // run when `readCommon` fails.
        if (readCommon(record, data, *constraint) && readRest(record, scale, data, *constraint)) {
            data.constraints.push_back(std::move(constraint));
        } else {
            complain(data, "the constraint \"" + record["name"].asString() + "\" cannot work");
        }
    }
}

// All bones below those of the constraint.
std::vector<int> findFollowers(const Constraint& constraint, const std::vector<BoneData>& bones) {
    std::vector<int> followers;
    std::vector<bool> moved(bones.size());
    for (int bone : constraint.bones) moved[size_t(bone)] = true;
    // One pass is enough because a parent comes before its children. In a chain 0-1-2-3 with the
    // constraint on 1, bone 2 is marked through 1 and then 3 through 2, which gives {2, 3}. The
    // constraint's own bones are left out, and the rising order lets the followers be updated one
    // after the other.
    for (size_t i = 0; i < bones.size(); ++i) {
        if (moved[i] || bones[i].parent < 0 || !moved[size_t(bones[i].parent)]) continue;
        moved[i] = true;
        followers.push_back(int(i));
    }
    return followers;
}

}  // namespace

void readConstraints(const Value& file, float scale, SkeletonData& data) {
    readKind<IkConstraint>(file["ik"], scale, data, readIk);
    readKind<TransformConstraint>(file["transform"], scale, data, readTransform);
    readKind<PathConstraint>(file["path"], scale, data, readPath);
    // This is the order in which the constraints are applied. Those with equal `order` stay as
    // they were read: ik, then transform, then path, and within a kind as in the file.
    std::stable_sort(data.constraints.begin(), data.constraints.end(),
                     [](const auto& a, const auto& b) { return a->order < b->order; });
    for (const auto& constraint : data.constraints) {
        constraint->followers = findFollowers(*constraint, data.bones);
    }
}

// When several constraints of a kind share a name, the first in the sorted list wins.
int findConstraint(const SkeletonData& data, Constraint::Kind kind, const std::string& name) {
    for (size_t i = 0; i < data.constraints.size(); ++i) {
        if (data.constraints[i]->kind == kind && data.constraints[i]->name == name) return int(i);
    }
    return -1;
}

}  // namespace engine::skeleton
