/*
 * Packs pictures onto one page by a skyline, which records for each column how far down it is
 * taken. The constructor tries ever narrower pages and keeps the smallest layout; makePage and
 * propertyList only read that layout. Packing goes by height, but the spots stay in the order of
 * the pictures given, so an index means the same picture throughout.
 */
#include "tools/assetc/pictures/Atlas.h"

#include <algorithm>
#include <numeric>

#include "tools/assetc/base/PropertyLists.h"

namespace assetc {

namespace {

constexpr int kGap = 2;  // keeps neighbours out of smoothed edges

// Lays boxes on a page of that width, each where it lies lowest. Gives the height used.
int pack(const std::vector<const Picture*>& pictures, const std::vector<size_t>& order, int width,
         std::vector<Spot>& spots) {
    // The first free y of each column. It starts at the gap, as x does below, so the top and left
    // edges of the page stay empty too.
    std::vector<int> skyline(width, kGap);
    int used = 0;
    for (const size_t i : order) {
        const int boxWidth = pictures[i]->width + kGap;
        Spot best{-1, 0};
        for (int x = kGap; x + boxWidth <= width; ++x) {
            // On level ground a start one column further right cannot give a smaller y, and of
            // equal places the leftmost is kept.
            if (x > kGap && skyline[x] == skyline[x - 1]) continue;  // steps only: quick enough
            const int y = *std::max_element(skyline.begin() + x, skyline.begin() + x + boxWidth);
            if (best.x < 0 || y < best.y) best = {x, y};
        }
        // A box wider than the page has no place; a height beyond the limit makes the constructor
        // stop.
        if (best.x < 0) return Atlas::kLargestPage + 1;
        spots[i] = best;
        // A picture 30 high at y 2 raises its columns to 34.
        const int top = best.y + pictures[i]->height + kGap;
        std::fill_n(skyline.begin() + best.x, boxWidth, top);
        used = std::max(used, top);
    }
    return used;
}

int widthUsed(const std::vector<const Picture*>& pictures, const std::vector<Spot>& spots) {
    int used = kGap;
    for (size_t i = 0; i < pictures.size(); ++i) {
        used = std::max(used, spots[i].x + pictures[i]->width + kGap);
    }
    return used;
}

std::string pair(int first, int second) {
    return "{" + std::to_string(first) + "," + std::to_string(second) + "}";
}

}  // namespace

Atlas::Atlas(const std::vector<const Picture*>& pictures, Problems& problems)
    : pictures_(pictures), spots_(pictures.size()) {
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), 0);
    // Equal heights keep the order given, so the same pictures give the same layout each time.
    std::stable_sort(order.begin(), order.end(),
                     [&](size_t a, size_t b) { return pictures[a]->height > pictures[b]->height; });

    // The smallest page, since its empty parts take as long to load as the others; of two equal
    // ones the one nearer to a square.
    for (int tried = kLargestPage; tried >= 16; tried = tried * 7 / 8) {
        std::vector<Spot> spots(pictures.size());
        // Without pictures pack gives 0; the gap then makes a page of 2 x 2, which still counts as
        // a page.
        const int height = std::max(pack(pictures, order, tried, spots), kGap);
        if (height > kLargestPage) break;
        const int width = widthUsed(pictures, spots);
        // Area first, then the longer side: 200 x 200 beats 100 x 400, though both cover 40000.
        const auto size = [](int w, int h) { return std::make_pair(w * h, std::max(w, h)); };
        if (width_ > 0 && size(width, height) >= size(width_, height_)) continue;
        width_ = width;
        height_ = height;
        spots_ = spots;
    }
    if (width_ == 0 && !pictures.empty()) {
        problems.add(pictures[0]->place, "this picture and its neighbours do not fit on one page");
    }
}

void Atlas::makePage(const std::string& name, Workshop& workshop) const {
    if (width_ == 0) return;
    // Places are part of the recipe, since a picture that only moved changes the page as well.
    std::string recipe = std::to_string(width_) + "x" + std::to_string(height_);
    for (size_t i = 0; i < pictures_.size(); ++i) {
        recipe += pair(spots_[i].x, spots_[i].y) + pictures_[i]->recipe();
    }
    const auto make = [&](const std::string& path) {
        Image page(width_, height_);
        const std::vector<Image> images = draw(pictures_, workshop.problems);
        for (size_t i = 0; i < images.size(); ++i) {
            // A picture that could not be drawn has no surface; its place stays empty.
            if (images[i].surface()) page.paint(images[i], spots_[i].x, spots_[i].y);
        }
        page.writePng(path, workshop.problems);
    };
    workshop.output.makeOnce({{name, recipe, make}});
}

std::string Atlas::propertyList(const std::string& textureName) const {
    using Object = engine::Value::Object;
    Object frames;
    for (size_t i = 0; i < pictures_.size(); ++i) {
        const std::string size = pair(pictures_[i]->width, pictures_[i]->height);
        // Nothing is trimmed, so source and frame have one size: 30 x 40 at (2, 2) gives the frame
        // "{{2,2},{30,40}}".
        frames.push_back({pictures_[i]->name,
                          Object{{"frame", "{" + pair(spots_[i].x, spots_[i].y) + "," + size + "}"},
                                 {"offset", "{0,0}"},
                                 {"rotated", false},
                                 {"sourceColorRect", "{{0,0}," + size + "}"},
                                 {"sourceSize", size}}});
    }
    const Object metadata{
        {"format", 2}, {"size", pair(width_, height_)}, {"textureFileName", textureName}};
    return propertyListText(Object{{"frames", frames}, {"metadata", metadata}});
}

}  // namespace assetc
