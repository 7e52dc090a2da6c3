/*
 * Packs pictures onto one page, draws that page and describes it as a property list. The
 * constructor tries page widths from the largest down, lets pack() lay the boxes for each, and
 * keeps the size and spots of the best. makePage() and propertyList() then read the same spots,
 * where index i belongs to picture i in the order given by the caller. A width of 0 means that no
 * page was found.
 */
#include "Atlas.h"

#include <algorithm>
#include <numeric>
#include <pugixml.hpp>
#include <sstream>

namespace assetc {

namespace {

constexpr int kGap = 2;  // keeps neighbours out of smoothed edges

// Lays boxes on a page of that width, each where it lies lowest. Gives the height used.
int pack(const std::vector<const Picture*>& pictures, const std::vector<size_t>& order, int width,
         std::vector<Spot>& spots) {
    // Holds the first free height of each column. It starts at the gap, which keeps the page's
    // border free as well.
    std::vector<int> skyline(width, kGap);
    int used = 0;
    for (const size_t i : order) {
        // Each box carries its gap on the right and below, so on a page 16 wide a picture of 12
        // fits (2 + 12 + 2) and one of 13 does not.
        const int boxWidth = pictures[i]->width + kGap;
        Spot best{-1, 0};
        for (int x = kGap; x + boxWidth <= width; ++x) {
            // A column as high as its left neighbour cannot do better: moving right by one drops a
            // height that stays in the range and adds one that may be higher.
            if (x > kGap && skyline[x] == skyline[x - 1]) continue;  // steps only: quick enough
            const int y = *std::max_element(skyline.begin() + x, skyline.begin() + x + boxWidth);
            // The strict comparison keeps the leftmost of equally low spots.
            if (best.x < 0 || y < best.y) best = {x, y};
        }
        // More than a page may have, so the constructor rejects this width.
        if (best.x < 0) return Atlas::kLargestPage + 1;
        spots[i] = best;
        const int top = best.y + pictures[i]->height + kGap;
        std::fill_n(skyline.begin() + best.x, boxWidth, top);
        used = std::max(used, top);
    }
    return used;
}

int powerOfTwo(int atLeast) {
    // Starts at the smallest side allowed: 0 gives 16, 100 gives 128.
    int size = 16;
    while (size < atLeast) size *= 2;
    return size;
}

std::string pair(int first, int second) {
    return "{" + std::to_string(first) + "," + std::to_string(second) + "}";
}

void addEntry(pugi::xml_node dictionary, const char* key, const std::string& value) {
    // In a property list the value must directly follow its key, so the two are appended together.
    dictionary.append_child("key").text().set(key);
    dictionary.append_child("string").text().set(value.c_str());
}

}  // namespace

Atlas::Atlas(const std::vector<const Picture*>& pictures, Problems& problems)
    : pictures_(pictures), spots_(pictures.size()) {
    // Tall pictures go first. Only the indexes are sorted, so spots keep the caller's order, and
    // the stable sort gives equal pictures the same places each time.
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(),
                     [&](size_t a, size_t b) { return pictures[a]->height > pictures[b]->height; });

    // The smallest page; of two equal ones the one nearer to a square.
    for (int tried = kLargestPage; tried >= 16; tried /= 2) {
        std::vector<Spot> spots(pictures.size());
        const int needed = powerOfTwo(pack(pictures, order, tried, spots));
        // Compares area first, then the longer side: 512 x 512 beats 1024 x 256. On a full tie, as
        // 512 x 256 against 256 x 512, the wider one stays because it was tried first.
        const auto size = [](int w, int h) { return std::make_pair(w * h, std::max(w, h)); };
        if (needed > kLargestPage || (width_ > 0 && size(tried, needed) >= size(width_, height_))) {
            continue;
        }
        width_ = tried;
        height_ = needed;
        spots_ = spots;
    }
    if (width_ == 0 && !pictures.empty()) {
        problems.add(pictures[0]->place, "this picture and its neighbours do not fit on one page");
    }
}

void Atlas::makePage(const std::string& name, Workshop& workshop) const {
    if (width_ == 0) return;
    // The recipe names everything that shapes the page, so a changed size, spot or picture gives
    // another text.
    std::string recipe = std::to_string(width_) + "x" + std::to_string(height_);
    for (size_t i = 0; i < pictures_.size(); ++i) {
        recipe += pair(spots_[i].x, spots_[i].y) + pictures_[i]->recipe();
    }
    const auto make = [&](const std::string& path) {
        Image page(width_, height_);
        const std::vector<Image> images = draw(pictures_, workshop.problems);
        for (size_t i = 0; i < images.size(); ++i) {
            // An image without a surface is left out, but keeps its index, so the others still
            // meet their own spots.
            if (images[i].surface()) page.paint(images[i], spots_[i].x, spots_[i].y);
        }
        page.writePng(path);
    };
    workshop.output.makeOnce({{name, recipe, make}});
}

std::string Atlas::propertyList(const std::string& textureName) const {
    pugi::xml_document document;
    pugi::xml_node list = document.append_child("plist");
    list.append_attribute("version") = "1.0";
    pugi::xml_node root = list.append_child("dict");
    root.append_child("key").text().set("frames");
    pugi::xml_node frames = root.append_child("dict");
    for (size_t i = 0; i < pictures_.size(); ++i) {
        const Picture& picture = *pictures_[i];
        frames.append_child("key").text().set(picture.name.c_str());
        pugi::xml_node frame = frames.append_child("dict");
        const std::string size = pair(picture.width, picture.height);
        addEntry(frame, "frame", "{" + pair(spots_[i].x, spots_[i].y) + "," + size + "}");
        // Pictures are packed whole and upright, so the offset is zero and the source rectangle
        // covers the full size.
        addEntry(frame, "offset", "{0,0}");
        // The value is an element of its own and not a string, which addEntry() could not write.
        frame.append_child("key").text().set("rotated");
        frame.append_child("false");
        addEntry(frame, "sourceColorRect", "{{0,0}," + size + "}");
        addEntry(frame, "sourceSize", size);
    }
    root.append_child("key").text().set("metadata");
    pugi::xml_node metadata = root.append_child("dict");
    metadata.append_child("key").text().set("format");
    metadata.append_child("integer").text().set(2);
    addEntry(metadata, "size", pair(width_, height_));
    addEntry(metadata, "textureFileName", textureName);

    std::ostringstream text;
    document.save(text, " ");
    return text.str();
}

}  // namespace assetc
