/*
 * Wraps cairo surfaces as images: drawSvg renders an SVG text with librsvg, paint puts one image
 * onto another, and writePng hands the pixels to the engine's writer. Failed drawing gives an
 * image without surface and an error text, which the caller must look at.
 */
#include "tools/assetc/pictures/Image.h"

#include <librsvg/rsvg.h>

#include <cstdio>

#include "engine/draw/Image.h"

namespace assetc {

Image::Image(int width, int height)
    : surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height),
               cairo_surface_destroy) {}

void Image::paint(const Image& other, int x, int y) {
    cairo_t* context = cairo_create(surface_.get());
    cairo_set_source_surface(context, other.surface(), x, y);
    cairo_paint(context);
    cairo_destroy(context);
}

void Image::writePng(const std::string& path, Problems& problems) const {
    // The engine writes what it reads fastest.
    cairo_surface_flush(surface());
    engine::Image image =
        engine::Image::copy(cairo_image_surface_get_data(surface()), width(), height(), true);
    // Blue comes first here.
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        // The first and third bytes change places, so 10 20 30 255 becomes 30 20 10 255; green and
        // alpha stay.
        std::swap(image.pixels[i], image.pixels[i + 2]);
    }
    if (image.savePng(path)) return;
    // Removes what a failed attempt may have left, so that no broken picture remains under that
    // name.
    std::remove(path.c_str());
    problems.addUnwritten(path);
}

Image drawSvg(const std::string& svg, int width, int height, std::string& error) {
    GError* problem = nullptr;
    const auto failed = [&] {
        // The library may fail without giving an error, hence the words of our own. The message is
        // copied before it is freed.
        error = problem ? problem->message : "cannot be drawn";
        g_clear_error(&problem);
        return Image();
    };
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()),
                                                   svg.size(), &problem);
    if (!handle) return failed();

    Image image(width, height);
    cairo_t* context = cairo_create(image.surface());
    // The drawing is fitted into this area, whatever size it states itself.
    const RsvgRectangle area{0, 0, static_cast<double>(width), static_cast<double>(height)};
    const bool drawn = rsvg_handle_render_document(handle, context, &area, &problem);
    cairo_destroy(context);
    g_object_unref(handle);
    return drawn ? image : failed();
}

}  // namespace assetc
