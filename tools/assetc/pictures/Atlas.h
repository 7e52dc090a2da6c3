#pragma once

#include <string>
#include <vector>

#include "tools/assetc/Workshop.h"

namespace assetc {

struct Spot {
    int x = 0;
    int y = 0;
};

// Many pictures on one page, so that they are drawn in one go.
class Atlas {
public:
    // Pages grow up to 2048 x 2048, which every phone can show.
    static constexpr int kLargestPage = 2048;

    // Finds a place for each; without one for all, a problem and no page.
    Atlas(const std::vector<const Picture*>& pictures, Problems& problems);

    int width() const { return width_; }
    int height() const { return height_; }
    // Where each picture lies, in the order given; y downwards.
    const std::vector<Spot>& spots() const { return spots_; }
    // The list that the engine's sprite-frame cache reads, in the published property-list form.
    std::string propertyList(const std::string& textureName) const;
    // Writes the page under that name, unless it is the one of last time.
    void makePage(const std::string& name, Workshop& workshop) const;

private:
    std::vector<const Picture*> pictures_;
    std::vector<Spot> spots_;
    int width_ = 0;
    int height_ = 0;
};

}  // namespace assetc
