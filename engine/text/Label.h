#pragma once

#include <string>
#include <vector>

#include "engine/draw/Renderer.h"
#include "engine/scene/Node.h"
#include "engine/text/FontFace.h"
#include "engine/text/TextLayout.h"

namespace engine {

// What a label with a TrueType font is made with; it can be exchanged at any time.
struct TrueTypeConfig {
    std::string file;   // the system's font when empty or missing
    float size = 12;    // of an em
    float outline = 0;  // width of the outline, 0 for none
};

// A text of one font and colour. Its anchor is its centre.
//
// The content size is right as soon as a text is set. All lengths count in design units; the
// glyphs are painted for the pixels of the frame when the label is drawn. Setting what is set
// already costs nothing.
class Label : public Node {
public:
    // With the system's font.
    static Label* create(const std::string& text = "", float size = 12);
    static Label* createWithTTF(const TrueTypeConfig& config, const std::string& text = "");
    // Null when there is no such font.
    static Label* createWithBMFont(const std::string& file, const std::string& text = "");

    Label();

    // UTF-8; broken sequences are skipped.
    void setString(const std::string& text);
    const std::string& getString() const { return string_; }

    // --- font

    void setTTFConfig(const TrueTypeConfig& config);
    const TrueTypeConfig& getTTFConfig() const { return config_; }
    // False, and the old font stays, when there is no such font.
    bool setBMFontFile(const std::string& file);
    // 0 shows the pictures as large as they are.
    void setBMFontSize(float size);
    void setBold(bool bold);  // TrueType fonts only
    void setItalic(bool italic);

    // --- place of the text

    // A fixed size, in which the text is aligned and its lines are broken; 0 leaves a side to the
    // text.
    void setDimensions(float width, float height);
    // Breaks lines without making the label wider than its text; 0 for none.
    void setMaxLineWidth(float width);
    // Whether lines are broken at these widths; on by default.
    void setWrap(bool wrap);
    // Makes the text smaller until it fits its dimensions.
    void setShrink(bool shrink);
    // Whether broken lines are made even; on by default.
    void setBalance(bool balance);
    void setAlignment(TextHAlignment horizontal, TextVAlignment vertical = TextVAlignment::Top);
    void setAdditionalKerning(float space);
    void setLineSpacing(float space);
    const TextLayout& getLayout() const { return layout_; }

    // --- looks

    // Multiplied with the colour and opacity of the node.
    void setTextColor(Color4B color);
    Color4B getTextColor() const { return textColor_; }
    void enableOutline(Color4B color, float width);  // TrueType fonts only
    void enableGlow(Color4B color);                  // TrueType fonts only
    // The offset points to the right and up; the blur is the width of the soft edge.
    void enableShadow(Color4B color, Vec2 offset, float blur = 0);
    void setUnderline(bool underline);
    void setStrikethrough(bool strikethrough);

    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

private:
    // One painting of the whole text: its shadow, glow, outline or face.
    struct Layer {
        GlyphLook look;
        Vec2 offset;
        Color4B color;
        bool isFace = false;
        size_t quadCount = 0;
    };
    // Neighbours among the quads that have one texture.
    struct Batch {
        RefPtr<Texture> texture;
        int quadCount;
    };
    // What the quads have been coloured with.
    struct Tint {
        Color3B own, parent;
        uint8_t opacity;
        bool operator==(Tint o) const {
            return own == o.own && parent == o.parent && opacity == o.opacity;
        }
    };

    template <class T>
    void change(T& field, T value);
    void chooseFont();
    void layOut();

    Rect getReach() const;
    void paint(float pixels);
    void addLayers(float pixels);
    void paintGlyphs(const Layer& layer, float pixels);
    void paintLine(const Layer& layer, float height, float pixels);
    void addQuad(const GlyphPicture& picture, Vec2 pen, float pixels);
    Tint getTint() const;
    void colorQuads(Tint tint);

    std::string string_;
    std::u32string characters_;
    Font* font_ = nullptr;
    TrueTypeConfig config_;
    std::string bitmapFile_;
    float bitmapSize_ = 0;
    FontStyle style_;
    TextFormat format_;
    TextLayout layout_;

    Color4B textColor_;
    Color4B outlineColor_{0, 0, 0, 255};
    Color4B glowColor_{0, 0, 0, 0};
    Color4B shadowColor_{0, 0, 0, 0};
    Vec2 shadowOffset_;
    float shadowBlur_ = 0;
    bool underline_ = false;
    bool strikethrough_ = false;

    bool changedBefore_ = false;  // whether the last frame showed it in another place
    std::vector<Layer> layers_;
    std::vector<Batch> batches_;
    std::vector<Quad> quads_;
    Tint tint_{};
    unsigned generation_ =
        0;  // of the atlas, when the quads were made; 0 when they are out of date
};

}  // namespace engine
