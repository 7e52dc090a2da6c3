#pragma once

#include <cairo.h>

#include <memory>
#include <string>

#include "tools/assetc/base/Problems.h"

namespace assetc {

// A picture in memory, in premultiplied colours. Cheap to copy: copies share the points.
class Image {
public:
    Image() = default;
    Image(int width, int height);

    int width() const { return surface_ ? cairo_image_surface_get_width(surface_.get()) : 0; }
    int height() const { return surface_ ? cairo_image_surface_get_height(surface_.get()) : 0; }
    cairo_surface_t* surface() const { return surface_.get(); }

    void paint(const Image& other, int x, int y);
    // On a full disk no file and a problem.
    void writePng(const std::string& path, Problems& problems) const;

private:
    std::shared_ptr<cairo_surface_t> surface_;
};

// Draws an SVG text into a picture of that size; an empty image and the reason when it cannot.
Image drawSvg(const std::string& svg, int width, int height, std::string& error);

}  // namespace assetc
