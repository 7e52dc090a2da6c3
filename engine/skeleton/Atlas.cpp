/*
 * Reads an atlas text line by line into regions, and works out where points of a picture lie on
 * its page. A blank line ends a page, the next name is the new page's picture, and further names
 * open regions. Lines with a colon are fields: they go to the page until its first region is
 * named, and from then on to the latest region. Sizes can be checked and filled in only after the
 * last line, because a region's fields follow its name.
 */
#include "engine/skeleton/Atlas.h"

#include <sstream>

#include "engine/base/Log.h"
#include "engine/base/Value.h"
#include "engine/service/Files.h"

namespace engine::skeleton {

namespace {

// "  name: a, b" in its parts. Names of pages and regions have no colon.
struct Line {
    explicit Line(const std::string& line) {
        const auto trimmed = [](const std::string& text) {
            // Cutting "\r" too lets a blank line with a Windows line end still count as blank.
            const size_t from = text.find_first_not_of(" \t\r");
            if (from == std::string::npos) return std::string();
            return text.substr(from, text.find_last_not_of(" \t\r") + 1 - from);
        };
        const size_t colon = line.find(':');
        name = trimmed(line.substr(0, colon));
        if (colon == std::string::npos) return;
        std::istringstream parts(line.substr(colon + 1));
        for (std::string part; std::getline(parts, part, ',');) values.push_back(trimmed(part));
        isField = true;
    }
    // A field with too few values gives empty text here instead of reading past the end, which the
    // pairs in read rely on.
    std::string text(size_t i) const { return i < values.size() ? values[i] : std::string(); }
    float number(size_t i) const { return Value(text(i)).toFloat(); }

    std::string name;
    std::vector<std::string> values;
    bool isField = false;
};

struct Page {
    std::string picture;
    Size size;
    bool premultiplied = false;
    bool smooth = true;
    std::string repeat;

    void read(const Line& line) {
        if (line.name == "size") size = {line.number(0), line.number(1)};
        // The first value decides: "Linear, Nearest" is smooth.
        if (line.name == "filter") smooth = line.text(0) != "Nearest";
        if (line.name == "repeat") repeat = line.text(0);
        if (line.name == "pma") premultiplied = line.text(0) == "true";
    }
    Texture* load(const std::string& folder) const {
        const std::string file = folder + picture;
        TextureCache& cache = TextureCache::get();
        // Has to come before the plain addImage, which uses the same key, and leaves a picture
        // that is already cached as it is.
        if (premultiplied && !cache.getTextureForKey(file)) {
            cache.addImage(Image::loadPremultiplied(file), file);
        }
        Texture* texture = cache.addImage(file);
        if (!texture) return nullptr;
        texture->setSmooth(smooth);
        // "xy" repeats both ways and "x" one. A header without the field also gets here and
        // switches both off.
        if (repeat != "none") {
            texture->setRepeat(repeat.find('x') != std::string::npos,
                               repeat.find('y') != std::string::npos);
        }
        return texture;
    }
};

// Takes two spellings: "bounds: 2, 4, 30, 20" does the same as "xy: 2, 4" and "size: 30, 20", and
// "offsets" likewise joins "offset" and "orig".
void read(AtlasRegion& region, const Line& line) {
    const auto pair = [&](size_t i) { return Vec2(line.number(i), line.number(i + 1)); };
    const auto size = [&](size_t i) { return Size(line.number(i), line.number(i + 1)); };
    if (line.name == "xy" || line.name == "bounds") region.corner = pair(0);
    if (line.name == "size") region.size = size(0);
    if (line.name == "bounds") region.size = size(2);
    if (line.name == "offset" || line.name == "offsets") region.offset = pair(0);
    if (line.name == "orig") region.wholeSize = size(0);
    if (line.name == "offsets") region.wholeSize = size(2);
    if (line.name == "rotate")
        region.turned = line.text(0) == "true" ? 90 : Value(line.text(0)).toInt();
}

}  // namespace

Rect AtlasRegion::getPart() const {
    // The offset counts from below but the result from above: of a height of 100, with 10 below
    // and 60 kept, 30 are above, which gives 0.3.
    const float above = wholeSize.height - offset.y - size.height;
    return {offset.x / wholeSize.width, above / wholeSize.height, size.width / wholeSize.width,
            size.height / wholeSize.height};
}

Vec2 AtlasRegion::toPage(Vec2 point) const {
    // Moves the origin to the upper left of the kept part. Nothing is clamped, so a point in a cut
    // edge lands outside the region's rectangle.
    const Vec2 cut(offset.x, wholeSize.height - offset.y - size.height);
    const Vec2 p = Vec2(point.x * wholeSize.width, point.y * wholeSize.height) - cut;
    Vec2 place = p;
    // For a picture of 30 by 20, the upper left (0, 0) goes to (0, 30) and the upper right (30, 0)
    // to (0, 0), in an area 20 wide and 30 high.
    if (turned == 90) place = {p.y, size.width - p.x};
    if (turned == 180) place = {size.width - p.x, size.height - p.y};
    if (turned == 270) place = {size.height - p.y, p.x};
    place += corner;
    return {place.x / pageSize.width, place.y / pageSize.height};
}

Atlas* Atlas::createFromFile(const std::string& file) {
    // "a/b.atlas" gives the folder "a/". Without a slash, npos + 1 wraps to 0 and the folder is
    // empty.
    Atlas* atlas = createFromText(Files::get().readText(file), file.substr(0, file.rfind('/') + 1));
    if (!atlas) log("no atlas in %s", file.c_str());
    return atlas;
}

Atlas* Atlas::createFromText(const std::string& text, const std::string& folder) {
    auto* atlas = new Atlas;
    atlas->autorelease();
    std::vector<AtlasRegion>& regions = atlas->regions_;
    Page page;
    bool inHeader = false;
    RefPtr<Texture> texture;
    std::istringstream lines(text);
    for (std::string content; std::getline(lines, content);) {
        const Line line(content);
        if (line.isField) {
            if (inHeader) {
                page.read(line);
            } else if (!regions.empty()) {
                read(regions.back(), line);
            }
        } else if (line.name.empty()) {
            // An empty picture is what makes the next name a page instead of a region.
            page = {};
        } else if (page.picture.empty()) {
            page.picture = line.name;
            inHeader = true;
        } else {
            // Loaded at the first region, when the header with its filter, repeat and pma fields
            // is complete. The page's later regions share the texture.
            if (inHeader) texture = page.load(folder);
            inHeader = false;
            // A size in the text wins over the texture's, since corners are given in its units:
            // 512 on a page of 1024 stays 0.5 even if the picture has another resolution.
            const bool sized = page.size.width > 0 && page.size.height > 0;
            regions.emplace_back();
            regions.back().name = line.name;
            regions.back().texture = texture;
            regions.back().pageSize = sized || !texture ? page.size : texture->getContentSize();
        }
    }

    const auto isEmpty = [](const AtlasRegion& r) {
        return r.size.width <= 0 || r.size.height <= 0;
    };
    regions.erase(std::remove_if(regions.begin(), regions.end(), isEmpty), regions.end());
    for (AtlasRegion& region : regions) {
        // Without a size of the whole, nothing was cut off, and getPart and toPage can divide by
        // it.
        if (region.wholeSize == Size()) region.wholeSize = region.size;
    }
    return regions.empty() ? nullptr : atlas;
}

// Of regions with the same name, the first in the text wins. The pointer is into the atlas, so it
// must not outlive it.
const AtlasRegion* Atlas::findRegion(const std::string& name) const {
    for (const AtlasRegion& region : regions_) {
        if (region.name == name) return &region;
    }
    return nullptr;
}

}  // namespace engine::skeleton
