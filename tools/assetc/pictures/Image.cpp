#include "tools/assetc/pictures/Image.h"

#include <librsvg/rsvg.h>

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

bool Image::writePng(const std::string& path) const {
    return cairo_surface_write_to_png(surface_.get(), path.c_str()) == CAIRO_STATUS_SUCCESS;
}

Image drawSvg(const std::string& svg, int width, int height, std::string& error) {
    GError* problem = nullptr;
    const auto failed = [&] {
        error = problem ? problem->message : "cannot be drawn";
        g_clear_error(&problem);
        return Image();
    };
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()),
                                                   svg.size(), &problem);
    if (!handle) return failed();

    Image image(width, height);
    cairo_t* context = cairo_create(image.surface());
    const RsvgRectangle area{0, 0, static_cast<double>(width), static_cast<double>(height)};
    const bool drawn = rsvg_handle_render_document(handle, context, &area, &problem);
    cairo_destroy(context);
    g_object_unref(handle);
    return drawn ? image : failed();
}

}  // namespace assetc
