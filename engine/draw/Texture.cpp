/*
 * Keeps pictures as GL textures and can upload them again. Each creation path ends in upload,
 * which picks the stored size, resamples if needed and sets filter and wrapping. A texture
 * remembers either its file or a copy of its pixels, and makeAgain feeds upload from that source,
 * also when the repeat mode changes. The cache maps keys to counted references, so a texture stays
 * loaded until it is removed there and released elsewhere.
 */
#include "engine/draw/Texture.h"

#include <GLES2/gl2.h>

#include <cmath>
#include <cstring>

#include "engine/base/Log.h"

namespace engine {

namespace {

// 100 gives 128 and 64 stays 64; anything up to 1 gives 1.
int nextPowerOfTwo(int n) {
    int power = 1;
    while (power < n) power *= 2;
    return power;
}

// Bilinear; what lies beyond an edge is the opposite one, because the picture will be repeated.
Image resampled(const Image& from, int width, int height) {
    Image to{width, height, std::vector<uint8_t>(size_t(width) * height * 4), from.premultiplied};
    // The remainder of a negative number is negative or 0 in C++, hence the second step: -1 with n
    // = 4 gives 3, the last row or column.
    const auto wrapped = [](int i, int n) { return (i % n + n) % n; };
    for (int y = 0; y < height; ++y) {
        // Maps pixel centres onto pixel centres. From 3 rows to 4, row 0 lands at 0.5 * 3 / 4 -
        // 0.5 = -0.125: above is -1 and wraps to row 2, which gets weight 0.125, while row 0 gets
        // 0.875.
        const float v = (y + 0.5f) * from.height / height - 0.5f;
        const int above = int(std::floor(v));
        const uint8_t* rows[2] = {
            &from.pixels[size_t(wrapped(above, from.height)) * from.width * 4],
            &from.pixels[size_t(wrapped(above + 1, from.height)) * from.width * 4]};
        for (int x = 0; x < width; ++x) {
            const float u = (x + 0.5f) * from.width / width - 0.5f;
            const int left = int(std::floor(u));
            const int columns[2] = {wrapped(left, from.width) * 4,
                                    wrapped(left + 1, from.width) * 4};
            const float fx = u - left, fy = v - above;
            uint8_t* pixel = &to.pixels[(size_t(y) * width + x) * 4];
            for (int c = 0; c < 4; ++c) {
                const float upper =
                    rows[0][columns[0] + c] * (1 - fx) + rows[0][columns[1] + c] * fx;
                const float lower =
                    rows[1][columns[0] + c] * (1 - fx) + rows[1][columns[1] + c] * fx;
                // The cast cuts off the fraction, so adding 0.5 rounds to the nearest value.
                pixel[c] = uint8_t(upper * (1 - fy) + lower * fy + 0.5f);
            }
        }
    }
    return to;
}

}  // namespace

Texture::Texture(int width, int height, bool premultiplied)
    : width_(width), height_(height), premultiplied_(premultiplied) {}

Texture* Texture::create(Image image) {
    if (image.empty()) return nullptr;
    auto* texture = autoreleased(new Texture(image.width, image.height, image.premultiplied));
    // Moved only after the line above has read the sizes. The pixels stay in memory for makeAgain.
    texture->copy_ = std::move(image);
    texture->makeAgain();
    return texture;
}

Texture* Texture::create(const void* rgba, int width, int height, bool premultiplied) {
    return create(Image::copy(rgba, width, height, premultiplied));
}

Texture* Texture::createFromFile(const std::string& file) {
    return createFromFile(file, Image::load(file));
}

Texture* Texture::createFromFile(const std::string& file, const Image& picture) {
    if (picture.empty()) return nullptr;
    auto* texture = autoreleased(new Texture(picture.width, picture.height, picture.premultiplied));
    // Only the path is kept, not the pixels; makeAgain reads the file again.
    texture->file_ = file;
    texture->upload(picture);
    return texture;
}

Texture* Texture::createEmpty(int width, int height) {
    auto* texture = autoreleased(new Texture(width, height, true));
    // With neither file nor copy, upload gets an empty picture and fills the texture with zeros.
    // What was drawn into it is therefore gone after makeAgain.
    texture->makeAgain();
    return texture;
}

Texture::~Texture() {
    if (name_) glDeleteTextures(1, &name_);
}

void Texture::makeAgain() {
    upload(file_.empty() ? copy_ : Image::load(file_));
}

void Texture::upload(const Image& picture) {
    // Without a context name_ stays 0, and the setters just record their values until a later
    // upload applies them.
    if (!hasGLContext()) return;
    // A name that still exists is used again, so a repeated upload does not change what getName
    // returns.
    if (!name_) glGenTextures(1, &name_);
    glBindTexture(GL_TEXTURE_2D, name_);

    // OpenGL ES 2 repeats only sizes that are powers of two: 100 by 60 is stored as 128 by 64.
    // Coordinates from 0 to 1 still span the picture, and width_ and height_ keep 100 and 60.
    const bool repeated = repeatHorizontally_ || repeatVertically_;
    const int width = repeated ? nextPowerOfTwo(width_) : width_;
    const int height = repeated ? nextPowerOfTwo(height_) : height_;
    const bool fits = picture.empty() || (picture.width == width && picture.height == height);
    const Image scaled = fits ? Image() : resampled(picture, width, height);
    const std::vector<uint8_t>& pixels = fits ? picture.pixels : scaled.pixels;
    // GL leaves the contents undefined when it gets no pixels, so zeros are passed to make the
    // texture transparent. The buffer has a size only when it is needed.
    const std::vector<uint8_t> blank(pixels.empty() ? size_t(width) * height * 4 : 0);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 pixels.empty() ? blank.data() : pixels.data());

    applyParameters();
}

// Works on the texture that is bound, so callers bind theirs first. The minifying filter has to be
// set: GL's default expects mipmaps, and without them the texture would be incomplete.
void Texture::applyParameters() {
    const GLint filter = smooth_ ? GL_LINEAR : GL_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S,
                    repeatHorizontally_ ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T,
                    repeatVertically_ ? GL_REPEAT : GL_CLAMP_TO_EDGE);
}

void Texture::setSmooth(bool smooth) {
    if (smooth_ == smooth) return;
    smooth_ = smooth;
    if (!name_) return;
    glBindTexture(GL_TEXTURE_2D, name_);
    applyParameters();
}

void Texture::setRepeat(bool horizontally, bool vertically) {
    if (repeatHorizontally_ == horizontally && repeatVertically_ == vertically) return;
    repeatHorizontally_ = horizontally;
    repeatVertically_ = vertically;
    // The stored size may change with the mode, so setting parameters is not enough and the whole
    // picture is uploaded again.
    makeAgain();
}

void Texture::update(int x, int y, int width, int height, const void* rgba) {
    const auto* rows = static_cast<const uint8_t*>(rgba);
    for (int row = 0; row < height && !copy_.empty(); ++row) {
        // The two sides have different row lengths: the copy's rows are width_ pixels apart, the
        // source's width. The part must lie inside the picture.
        std::memcpy(&copy_.pixels[(size_t(y + row) * width_ + x) * 4],
                    rows + size_t(row) * width * 4, size_t(width) * 4);
    }
    if (!name_) return;
    glBindTexture(GL_TEXTURE_2D, name_);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
}

// --- cache

TextureCache& TextureCache::get() {
    static auto* instance = new TextureCache;
    return *instance;
}

Texture* TextureCache::addImage(const std::string& path) {
    Texture* known = getTextureForKey(path);
    return known ? known : addReadImage(path, Image::load(path));
}

Texture* TextureCache::addReadImage(const std::string& path, const Image& picture) {
    // Asked again here because callers may come directly with a picture; for a known path that
    // picture is ignored.
    if (Texture* known = getTextureForKey(path)) return known;
    Texture* texture = Texture::createFromFile(path, picture);
    if (texture) {
        textures_[path] = texture;
    } else {
        log("no picture in %s", path.c_str());
    }
    return texture;
}

Texture* TextureCache::addImage(const Image& image, const std::string& key) {
    if (Texture* known = getTextureForKey(key)) return known;
    Texture* texture = Texture::create(image);
    if (texture) textures_[key] = texture;
    return texture;
}

Texture* TextureCache::getTextureForKey(const std::string& key) const {
    const auto found = textures_.find(key);
    return found == textures_.end() ? nullptr : found->second.get();
}

void TextureCache::removeUnusedTextures() {
    for (auto it = textures_.begin(); it != textures_.end();) {
        // A count of 1 is the cache's own reference. Erasing returns the next entry, so the loop
        // goes on with a valid iterator.
        it = it->second->getReferenceCount() == 1 ? textures_.erase(it) : std::next(it);
    }
}

void TextureCache::removeAllTextures() {
    // Textures held elsewhere live on, but the next request for their key makes a second object.
    textures_.clear();
}

}  // namespace engine
