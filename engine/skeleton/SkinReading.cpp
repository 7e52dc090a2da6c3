/*
 * Reads the skins of a skeleton file into data that already has its bones, slots and constraints.
 * Every attachment that can be read is owned by the data, while the skins hold plain pointers to
 * it, by slot and by the number of its name. Meshes that borrow their shape are only noted at
 * first and get it once all skins are in, because the mesh they borrow from may stand later or in
 * another skin. A damaged attachment is logged and left out without stopping the rest.
 */
#include <map>

#include "engine/base/Lists.h"
#include "engine/skeleton/Atlas.h"
#include "engine/skeleton/Bone.h"
#include "engine/skeleton/Reading.h"

namespace engine::skeleton {

namespace {

class SkinReader {
public:
    SkinReader(SkeletonData& data, const Atlas* atlas, float scale)
        : data_(data), atlas_(atlas), scale_(scale) {}

    void readAttachments(const Value& bySlot, Skin& skin);
    // Gives their shapes to the meshes that show another picture on the shape of one before.
    void linkMeshes();

private:
    // A linked mesh that waits for its shape. `record` points into the parsed JSON, which must
    // therefore outlive `linkMeshes`; `mesh` stays valid because attachments are allocated one by
    // one and do not move when the list grows.
    struct Link {
        Attachment* mesh;
        const AtlasRegion* region;
        size_t slot;
        const Value* record;
    };

    bool read(const Value& record, const std::string& key, size_t slot, Attachment& attachment);
    const AtlasRegion* findRegion(const Value& record, Attachment& picture) const;
    void readRegion(const Value& record, Attachment& region) const;
    bool readMesh(const Value& record, Attachment& mesh);
    void setPicturePoints(Attachment& mesh, const AtlasRegion* region, std::vector<Vec2> points);
    bool readOtherShape(const Value& record, Attachment& attachment) const;
    bool readVertices(const Value& record, size_t count, Attachment& attachment) const;
    bool link(const Link& link);

    SkeletonData& data_;
    const Atlas* atlas_;
    float scale_;
    std::vector<Link> links_;
    // Which points of the whole picture the vertices of a mesh show.
    std::map<const Attachment*, std::vector<Vec2>> picturePoints_;
};

// Takes the numbers in pairs; a single one left over is dropped, so five numbers give two points.
std::vector<Vec2> readPoints(const Value& numbers, float scale) {
    std::vector<Vec2> points;
    const Value::Array& items = numbers.items();
    for (size_t i = 0; i + 1 < items.size(); i += 2) {
        points.push_back(Vec2(items[i].asFloat(), items[i + 1].asFloat()) * scale);
    }
    return points;
}

void SkinReader::readAttachments(const Value& bySlot, Skin& skin) {
    // One list for each slot, even an empty one, because `Skin::find` indexes by slot without a
    // check.
    skin.attachments.resize(data_.slots.size());
    for (const auto& [slotName, records] : bySlot.members()) {
        const int slot = requireSlot(data_, slotName);
        if (slot < 0) continue;
        for (const auto& [key, record] : records.members()) {
            auto attachment = std::make_unique<Attachment>();
            if (!read(record, key, size_t(slot), *attachment)) {
                complain(data_, "the attachment \"" + key + "\" is damaged");
                continue;
            }
            auto& own = skin.attachments[size_t(slot)];
            const auto choice = size_t(std::max(0, chooseName(data_.slots[size_t(slot)], key)));
            // The list only grows, and gaps are null: storing choice 3 in a list of one makes it
            // four long, with 1 and 2 empty.
            own.resize(std::max(own.size(), choice + 1));
            own[choice] = attachment.get();
            // An attachment replaced by a later one of the same name stays in this list, so
            // pointers to it from other meshes remain valid.
            data_.attachments.push_back(std::move(attachment));
        }
    }
}

// False means damaged, and the caller then discards the attachment. A region without a picture
// still counts as read; it just has nothing to draw.
bool SkinReader::read(const Value& record, const std::string& key, size_t slot,
                      Attachment& attachment) {
    attachment.name = record["name"].toString(key);
    const std::string type = record["type"].toString("region");
    if (type == "region") {
        readRegion(record, attachment);
        return true;
    }
    if (type == "mesh") return readMesh(record, attachment);
    if (type == "linkedmesh") {
        // The picture and colour are the mesh's own and can be set now; only the shape has to
        // wait. This branch cannot fail, so the noted pointer is not left dangling by the caller.
        links_.push_back({&attachment, findRegion(record, attachment), slot, &record});
        return true;
    }
    return readOtherShape(record, attachment);
}

// --- pictures

const AtlasRegion* SkinReader::findRegion(const Value& record, Attachment& picture) const {
    const std::string name = record["path"].toString(picture.name);
    const AtlasRegion* region = atlas_ ? atlas_->findRegion(name) : nullptr;
    if (!region) complain(data_, "there is no picture \"" + name + "\"");
    if (region) picture.texture = region->texture;
    picture.color = readColor(record["color"]);
    return region;
}

void SkinReader::readRegion(const Value& record, Attachment& picture) const {
    const AtlasRegion* region = findRegion(record, picture);
    if (!region) return;
    const Size whole = region->wholeSize;
    const float width = record["width"].asFloat(whole.width) * scale_;
    const float height = record["height"].asFloat(whole.height) * scale_;
    const Transform place = toTransform(
        {record["x"].asFloat() * scale_, record["y"].asFloat() * scale_,
         record["rotation"].asFloat(), record["scaleX"].asFloat(1), record["scaleY"].asFloat(1)});
    // Corners are fractions of the whole picture with y pointing down, while the skeleton's y
    // points up. For a picture 100 wide and 50 high, the corner (0, 0) becomes (-50, 25) before it
    // is placed, so the whole picture is centred on its position even if the part covers less of
    // it.
    const Rect part = region->getPart();
    for (Vec2 corner : {Vec2(part.minX(), part.minY()), Vec2(part.maxX(), part.minY()),
                        Vec2(part.maxX(), part.maxY()), Vec2(part.minX(), part.maxY())}) {
        picture.vertices.push_back(
            place.apply(Vec2((corner.x - 0.5f) * width, (0.5f - corner.y) * height)));
        picture.texturePoints.push_back(region->toPage(corner));
    }
    // The corners run around the rectangle, so both triangles share the diagonal from 0 to 2.
    picture.triangles = {0, 1, 2, 2, 3, 0};
}

bool SkinReader::readMesh(const Value& record, Attachment& mesh) {
    // Indices are kept in 16 bits, so 65535 is the highest vertex that a triangle can name.
    constexpr size_t kMostVertices = 65536;
    // The number of texture points fixes the number of vertices that must follow.
    std::vector<Vec2> points = readPoints(record["uvs"], 1);
    if (points.size() > kMostVertices || !readVertices(record, points.size(), mesh)) return false;
    for (const Value& index : record["triangles"].items()) {
        const int vertex = index.toInt(-1);
        if (!hasIndex(points, vertex)) return false;
        mesh.triangles.push_back(uint16_t(vertex));
    }
    // Drops an unfinished triangle: eight indices become six.
    mesh.triangles.resize(mesh.triangles.size() / 3 * 3);
    // Comes after all checks, because it enters the mesh in `picturePoints_`, and a mesh that
    // fails is destroyed by the caller.
    setPicturePoints(mesh, findRegion(record, mesh), std::move(points));
    return true;
}

// Converts the points to places on the atlas page, or to zeros without a region, so that there is
// still one for each vertex. The unconverted points are kept, since a linked mesh has to map them
// into a region of its own. Being in that map also marks a mesh as having its shape.
void SkinReader::setPicturePoints(Attachment& mesh, const AtlasRegion* region,
                                  std::vector<Vec2> points) {
    for (Vec2 point : points) {
        mesh.texturePoints.push_back(region ? region->toPage(point) : Vec2());
    }
    picturePoints_[&mesh] = std::move(points);
}

void SkinReader::linkMeshes() {
    // A mesh may come before the one that it needs.
    for (bool linked = true; linked;) {
        linked = false;
        // Goes backwards so that erasing does not shift the links still to be tried. If B borrows
        // from A and C from B, noted in that order, the first pass fails on C and links B, and the
        // second links C. A pass without success ends the loop, which leaves circles and missing
        // parents to be logged.
        for (size_t i = links_.size(); i-- > 0;) {
            if (!link(links_[i])) continue;
            links_.erase(links_.begin() + std::ptrdiff_t(i));
            linked = true;
        }
    }
    for (const Link& link : links_) {
        complain(data_, "the mesh \"" + link.mesh->name + "\" has no parent");
    }
}

bool SkinReader::link(const Link& link) {
    const Value& record = *link.record;
    const Skin* skin = data_.findSkin(record["skin"].toString("default"));
    const int choice = chooseName(data_.slots[link.slot], record["parent"].asString());
    const Attachment* parent = skin ? skin->find(link.slot, choice) : nullptr;
    const auto points = picturePoints_.find(parent);
    // False covers both a parent that is not there and one still waiting for its own shape. Null
    // is not a key of the map, so a missing parent is not found either.
    if (points == picturePoints_.end()) return false;

    Attachment& mesh = *link.mesh;
    mesh.vertices = parent->vertices;
    mesh.influenceCounts = parent->influenceCounts;
    mesh.influences = parent->influences;
    mesh.triangles = parent->triangles;
    // Points to the start of the chain rather than to the next link: if B moves like A, then C,
    // linked to B, also moves like A. If B has `deform` off, C moves like B.
    if (record["deform"].asBool(true)) {
        mesh.movesLike = parent->movesLike ? parent->movesLike : parent;
    }
    // From here on the mesh can itself serve as a parent.
    setPicturePoints(mesh, link.region, points->second);
    return true;
}

// --- other shapes

bool SkinReader::readOtherShape(const Value& record, Attachment& attachment) const {
    static const std::map<std::string, Attachment::Type> kTypes = {
        {"boundingbox", Attachment::Type::BoundingBox},
        {"path", Attachment::Type::Path},
        {"clipping", Attachment::Type::Clipping},
        {"point", Attachment::Type::Point},
    };
    const auto type = kTypes.find(record["type"].asString());
    // An unknown type makes the attachment damaged.
    if (type == kTypes.end()) return false;
    attachment.type = type->second;
    if (attachment.type == Attachment::Type::Point) {
        // A point is a single vertex and needs no vertex count.
        attachment.vertices = {Vec2(record["x"].asFloat(), record["y"].asFloat()) * scale_};
        attachment.rotation = record["rotation"].asFloat();
        return true;
    }

    // This is the slot at which drawing drops a clipping outline.
    if (record["end"].isString())
        attachment.lastSlot = requireSlot(data_, record["end"].asString());
    attachment.closed = record["closed"].asBool();
    attachment.constantSpeed = record["constantSpeed"].asBool(true);
    for (const Value& length : record["lengths"].items()) {
        attachment.lengths.push_back(length.asFloat() * scale_);
    }
    const int count = record["vertexCount"].toInt();
    return count > 0 && readVertices(record, size_t(count), attachment);
}

// Two numbers for each vertex, or else a list of influences for each.
bool SkinReader::readVertices(const Value& record, size_t count, Attachment& attachment) const {
    const Value::Array& numbers = record["vertices"].items();
    // The length tells the two forms apart. A vertex with influences takes at least five numbers,
    // its count and four for one influence, so a complete list of that form is longer than two for
    // each vertex.
    if (numbers.size() == count * 2) {
        attachment.vertices = readPoints(record["vertices"], scale_);
        return true;
    }
    size_t next = 0;
    for (; count > 0; --count) {
        const int influences = next < numbers.size() ? numbers[next++].toInt() : 0;
        // Dividing what is left avoids an overflow from multiplying a huge count by 4. With nine
        // numbers left, at most two influences fit.
        if (influences <= 0 || size_t(influences) > (numbers.size() - next) / 4) return false;
        attachment.influenceCounts.push_back(influences);
        for (int i = 0; i < influences; ++i, next += 4) {
            const int bone = numbers[next].toInt(-1);
            if (!hasIndex(data_.bones, bone)) return false;
            // The numbers 1, 0, 10, 5, 0.75 mean one influence: bone 0, the point (10, 5) and the
            // weight 0.75. The point is a length and gets scaled, the weight does not.
            const Vec2 point(numbers[next + 1].asFloat(), numbers[next + 2].asFloat());
            attachment.influences.push_back({bone, point * scale_, numbers[next + 3].asFloat()});
        }
    }
    return true;
}

// What exists only with the skin, besides its attachments.
void readSkinParts(const Value& record, SkeletonData& data, Skin& skin) {
    for (const Value& name : record["bones"].items()) {
        // A bone needs those that it hangs on.
        for (int bone = requireBone(data, name.asString()); bone >= 0;
             bone = data.bones[size_t(bone)].parent) {
            // If bone 5 hangs on 2 and 2 on the root 0, naming 5 adds 5, 2 and 0. The walk ends
            // because parents come earlier in the list and the root has -1. Bones above several
            // named ones are added more than once.
            skin.bones.push_back(bone);
        }
    }
    const std::pair<const char*, Constraint::Kind> kinds[] = {
        {"ik", Constraint::Kind::Ik},
        {"transform", Constraint::Kind::Transform},
        {"path", Constraint::Kind::Path},
    };
    // The group picks the kind, so each name is looked up together with the kind it is listed
    // under.
    for (const auto& [group, kind] : kinds) {
        for (const Value& name : record[group].items()) {
            skin.constraints.push_back(findConstraint(data, kind, name.asString()));
        }
    }
}

}  // namespace

void readSkins(const Value& file, float scale, const Atlas* atlas, SkeletonData& data) {
    SkinReader reader(data, atlas, scale);
    // A known name extends the skin that is there, so the file's own "default" fills the one made
    // below. The result refers into `data.skins` and is good only until the next new skin, which
    // may move the list.
    const auto readSkin = [&](const std::string& name, const Value& attachments) -> Skin& {
        auto skin = std::find_if(data.skins.begin(), data.skins.end(),
                                 [&](const Skin& known) { return known.name == name; });
        if (skin == data.skins.end()) skin = data.skins.insert(skin, {name, {}, {}, {}});
        reader.readAttachments(attachments, *skin);
        return *skin;
    };
    // Every skeleton has a default skin, and it is the first.
    readSkin("default", {});
    for (const Value& skin : file["skins"].items()) {
        readSkinParts(skin, data, readSkin(skin["name"].asString(), skin["attachments"]));
    }
    // Older files have the attachments right under the skin's name.
    for (const auto& [name, attachments] : file["skins"].members()) readSkin(name, attachments);
    // Has to wait for the last skin, as a parent can be in any of them.
    reader.linkMeshes();
}

}  // namespace engine::skeleton
