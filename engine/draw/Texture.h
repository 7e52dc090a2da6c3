#pragma once

#include <string>
#include <unordered_map>

#include "engine/base/Counted.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/draw/GLContext.h"
#include "engine/draw/Image.h"

namespace engine {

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
inline constexpr BlendFunc BlendFunc::kPremultiplied = {1, 0x0303};
inline constexpr BlendFunc BlendFunc::kNotPremultiplied = {0x0302, 0x0303};
inline constexpr BlendFunc BlendFunc::kAdditive = {0x0302, 1};

// A picture on the GL side.
class Texture : public Ref, public Counted<Texture>, private GLResource {
public:
    static Texture* create(Image image);
    // RGBA, the top row first.
    static Texture* create(const void* rgba, int width, int height, bool premultiplied);
    // Null when the file is missing or no picture.
    static Texture* createFromFile(const std::string& file);
    // Likewise for whoever has read the file already.
    static Texture* createFromFile(const std::string& file, const Image& picture);
    // Transparent, for drawing into.
    static Texture* createEmpty(int width, int height);

    unsigned getName() const { return name_; }
    int getPixelsWide() const { return width_; }
    int getPixelsHigh() const { return height_; }
    Size getContentSize() const { return {float(width_), float(height_)}; }
    bool hasPremultipliedAlpha() const { return premultiplied_; }
    BlendFunc getDefaultBlendFunc() const {
        return premultiplied_ ? BlendFunc::kPremultiplied : BlendFunc::kNotPremultiplied;
    }

    // Smooth by default.
    void setSmooth(bool smooth);
    // For drawing in raw GL. A picture whose size the GL cannot repeat is resampled; the sizes
    // above stay as they are.
    void setRepeat(bool horizontally, bool vertically);
    // Replaces a part of the picture; RGBA, the top row first.
    void update(int x, int y, int width, int height, const void* rgba);

private:
    Texture(int width, int height, bool premultiplied);
    ~Texture() override;
    void forgetNames() override { name_ = 0; }
    void makeAgain() override;
    void upload(const Image& picture);
    void applyParameters();

    unsigned name_ = 0;
    int width_;
    int height_;
    bool premultiplied_;
    bool smooth_ = true;
    bool repeatHorizontally_ = false;
    bool repeatVertically_ = false;

    // Where the picture comes from when the context was lost: the file, or a copy.
    std::string file_;
    Image copy_;
};

// Textures by path or by any other key; the same key gives the same object.
class TextureCache {
public:
    static TextureCache& get();

    // Null when the file is missing or no picture.
    Texture* addImage(const std::string& path);
    Texture* addReadImage(const std::string& path, const Image& picture);
    // Under any key; an older texture of that key is kept and returned.
    Texture* addImage(const Image& image, const std::string& key);
    Texture* getTextureForKey(const std::string& key) const;
    // Those that nobody but the cache holds.
    void removeUnusedTextures();
    void removeAllTextures();

private:
    TextureCache() = default;
    std::unordered_map<std::string, RefPtr<Texture>> textures_;
};

}  // namespace engine
