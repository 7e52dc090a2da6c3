#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

struct Image;

// Numbers as the GL has them.
struct BlendFunc {
    unsigned src = 1;
    unsigned dst = 0x0303;

    constexpr bool operator==(BlendFunc o) const { return src == o.src && dst == o.dst; }
    constexpr bool operator!=(BlendFunc o) const { return !(*this == o); }

    static const BlendFunc kPremultiplied;     // one, one minus source alpha
    static const BlendFunc kNotPremultiplied;  // source alpha, one minus source alpha
    static const BlendFunc kAdditive;          // source alpha, one
};

enum class Wrap { Clamp, Repeat, MirroredRepeat, ClampToBorder };

// A picture on the GL side.
class Texture : public Ref {
public:
    static Texture* create(const Image& image);
    // RGBA, the top row first.
    static Texture* create(const void* rgba, int width, int height, bool premultiplied);
    // For drawing into.
    static Texture* createEmpty(int width, int height);
    ~Texture() override;

    unsigned getName() const { return name_; }
    int getPixelsWide() const { return width_; }
    int getPixelsHigh() const { return height_; }
    Size getContentSize() const { return {float(width_), float(height_)}; }
    bool hasPremultipliedAlpha() const { return premultiplied_; }

    void setSmooth(bool smooth);
    // For drawing in raw GL. A picture whose size the GL cannot repeat is resampled; the sizes
    // above stay as they are.
    void setRepeat(bool horizontally, bool vertically);

private:
    Texture() = default;

    unsigned name_ = 0;
    int width_ = 0;
    int height_ = 0;
    bool premultiplied_ = false;
    bool smooth_ = true;
};

// Textures by path or by any other key; the same key gives the same object.
class TextureCache {
public:
    static TextureCache& get();

    // Null when the file is missing or no picture.
    Texture* addImage(const std::string& path);
    // Under any key; an older texture of that key is kept and returned.
    Texture* addImage(const Image& image, const std::string& key);
    Texture* getTextureForKey(const std::string& key) const;
    void removeTextureForKey(const std::string& key);
    // Those that nobody but the cache holds.
    void removeUnusedTextures();
    void removeAllTextures();

private:
    TextureCache() = default;
    std::unordered_map<std::string, RefPtr<Texture>> textures_;
};

}  // namespace engine
