/*
 * Lays out a text, paints its glyphs into quads and hands these to the renderer. Setters that
 * touch the font or the format go through layOut, which updates the content size at once; those
 * for looks merely set generation_ to 0. The glyphs wait until draw finds the label visible and
 * its generation different from the atlas's, and then paint rebuilds layers, quads and batches
 * together. A change of the node's colour or opacity alone takes the short way through colorQuads,
 * which leaves the geometry as it is.
 */
#include "engine/text/Label.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Utf8.h"
#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/text/BitmapFont.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TrueTypeFont.h"

namespace engine {

namespace {

// Shares of an em.
constexpr float kGlowStroke = 0.05f;
constexpr float kGlowBlur = 0.2f;

// Below this many pixels a glyph stands on quarters of a pixel, so that the spaces between small
// letters are even; above, whole pixels are fine enough.
constexpr float kLargeText = 40;

// The nearest place at which the picture's pixels fall on those of the target.
Transform snapped(Transform transform, const Renderer::Target& target) {
    // Rounding happens in target pixels and is then undone. With 2 pixels to a unit and no shift,
    // a tx of 10.3 becomes 20.6, then 21, and comes back as 10.5.
    const float pixelsX = target.viewport.size.width / target.world.size.width;
    const float pixelsY = target.viewport.size.height / target.world.size.height;
    const Vec2 shift = {target.viewport.minX() - target.world.minX() * pixelsX,
                        target.viewport.minY() - target.world.minY() * pixelsY};
    transform.tx = (std::round(transform.tx * pixelsX + shift.x) - shift.x) / pixelsX;
    transform.ty = (std::round(transform.ty * pixelsY + shift.y) - shift.y) / pixelsY;
    return transform;
}

}  // namespace

Label* Label::create(const std::string& text, float size) {
    return createWithTTF({"", size, 0}, text);
}

Label* Label::createWithTTF(const TrueTypeConfig& config, const std::string& text) {
    Label* label = engine::create<Label>();
    label->setTTFConfig(config);
    label->setString(text);
    return label;
}

Label* Label::createWithBMFont(const std::string& file, const std::string& text) {
    Label* label = engine::create<Label>();
    if (!label->setBMFontFile(file)) return nullptr;
    label->setString(text);
    return label;
}

Label::Label() {
    setAnchorPoint({0.5f, 0.5f});
    // Has to precede chooseFont, which already lays out the empty text. That call also sets font_,
    // which layOut dereferences in each later setter.
    format_.balance = true;
    chooseFont();
}

void Label::setString(const std::string& text) {
    if (string_ == text) return;
    string_ = text;
    characters_ = printableFromUtf8(text);
    layOut();
}

// --- font

void Label::setTTFConfig(const TrueTypeConfig& config) {
    // A label that shows a bitmap font must not return early here, even when the config is the one
    // it had before; otherwise it could not go back to TrueType.
    const bool sameFont = bitmapFile_.empty() && config_.file == config.file;
    if (sameFont && config_.size == config.size && config_.outline == config.outline) return;
    config_ = config;
    bitmapFile_.clear();
    chooseFont();
}

bool Label::setBMFontFile(const std::string& file) {
    // Looked up before a member changes, so a failure leaves the label as it was.
    if (!BitmapFont::get(file, style_.italic)) return false;
    if (bitmapFile_ != file) {
        bitmapFile_ = file;
        chooseFont();
    }
    return true;
}

void Label::setBMFontSize(float size) {
    if (bitmapSize_ == size) return;
    bitmapSize_ = size;
    chooseFont();
}

void Label::setBold(bool bold) {
    if (style_.bold == bold) return;
    style_.bold = bold;
    chooseFont();
}

void Label::setItalic(bool italic) {
    if (style_.italic == italic) return;
    style_.italic = italic;
    chooseFont();
}

// Brings font_, size and margin in line with the current settings and lays out anew. A bitmap
// file, when set, wins over the TrueType config. Its margin is 0, so an outline width stored in
// the config has no effect on the layout until a TrueType font returns.
void Label::chooseFont() {
    if (bitmapFile_.empty()) {
        font_ = TrueTypeFont::get(config_.file, style_);
        format_.size = std::max(1.0f, config_.size);
        format_.margin = config_.outline;
    } else {
        BitmapFont* font = BitmapFont::get(bitmapFile_, style_.italic);
        format_.size = bitmapSize_ > 0 ? bitmapSize_ : font->getNativeSize();
        format_.margin = 0;
        font_ = font;
    }
    layOut();
}

// --- place of the text

template <class T>
void Label::change(T& field, T value) {
    if (field == value) return;
    field = value;
    layOut();
}

void Label::setDimensions(float width, float height) {
    change(format_.box, Size(width, height));
}

void Label::setMaxLineWidth(float width) {
    change(format_.maxLineWidth, width);
}

void Label::setWrap(bool wrap) {
    change(format_.wrap, wrap);
}

void Label::setShrink(bool shrink) {
    change(format_.shrink, shrink);
}

void Label::setBalance(bool balance) {
    change(format_.balance, balance);
}

void Label::setAlignment(TextHAlignment horizontal, TextVAlignment vertical) {
    change(format_.horizontal, horizontal);
    change(format_.vertical, vertical);
}

void Label::setAdditionalKerning(float space) {
    change(format_.kerning, space);
}

void Label::setLineSpacing(float space) {
    change(format_.lineSpacing, space);
}

// The atlas counts its generations from 1, so 0 matches none of them at first and makes the next
// visible draw paint.
void Label::layOut() {
    layout_ = layOutText(*font_, characters_, format_);
    setContentSize(layout_.size);
    generation_ = 0;
}

// --- looks

void Label::setTextColor(Color4B color) {
    if (textColor_ == color) return;
    textColor_ = color;
    generation_ = 0;
}

void Label::enableOutline(Color4B color, float width) {
    // A new colour needs new quads but no new layout; a new width also changes the margin around
    // the glyphs and so goes on to chooseFont.
    outlineColor_ = color;
    generation_ = 0;
    if (config_.outline == width) return;
    config_.outline = width;
    chooseFont();
}

void Label::enableGlow(Color4B color) {
    glowColor_ = color;
    // Recolouring would not do: a layer with alpha 0 has no quads at all, so switching the glow on
    // or off changes their number.
    generation_ = 0;
}

void Label::enableShadow(Color4B color, Vec2 offset, float blur) {
    shadowColor_ = color;
    shadowOffset_ = offset;
    shadowBlur_ = std::max(0.0f, blur);
    generation_ = 0;
}

void Label::setUnderline(bool underline) {
    underline_ = underline;
    generation_ = 0;
}

void Label::setStrikethrough(bool strikethrough) {
    strikethrough_ = strikethrough;
    generation_ = 0;
}

// --- drawing

void Label::draw(Renderer* renderer, const Transform& transform, uint32_t flags) {
    // A label out of sight returns before its generation is compared, so it does no painting until
    // it comes into view.
    if (layout_.glyphs.empty() || !renderer->isVisible(transform.apply(getReach()))) return;

    const View* view = Director::get().getView();
    const float pixels = view ? view->getScale() : 1;
    const unsigned generation = GlyphAtlas::get().getGeneration(pixels);
    if (generation_ != generation) paint(pixels);
    generation_ = generation;
    const Tint tint = getTint();
    // After a paint the tints are equal, since paint ends with colorQuads; this catches a tint
    // that changed while the quads stayed valid.
    if (!(tint == tint_)) colorQuads(tint);

    // A text at rest is crisp; one that moves on and on would stutter from pixel to pixel.
    const bool changed = flags & kTransformChanged;
    // The exchange comes first so that changedBefore_ is updated even when nothing moved. If the
    // transform changes in two draws and rests in the third, the first is snapped, the second is
    // not, and the third is again.
    const bool moves = std::exchange(changedBefore_, changed) && changed;
    const bool upright =
        transform.a == 1 && transform.b == 0 && transform.c == 0 && transform.d == 1;
    const Transform place =
        upright && !moves ? snapped(transform, renderer->getTarget()) : transform;
    const float globalZ = getEffectiveGlobalZOrder();
    // Batches and quads were filled in the same order, so the counts alone tell where each batch
    // starts.
    const Quad* quads = quads_.data();
    for (const Batch& batch : batches_) {
        const Material material{batch.texture.get(), getGLProgramState(),
                                BlendFunc::kPremultiplied};
        renderer->addQuads(globalZ, material, quads, batch.quadCount, place);
        quads += batch.quadCount;
    }
}

Rect Label::getReach() const {
    // Letters may hang over the box by half an em, a glow included.
    const float reach = format_.size / 2 + format_.margin + shadowBlur_ +
                        std::max(std::fabs(shadowOffset_.x), std::fabs(shadowOffset_.y));
    // A text that is too long for a fixed size goes on outside it.
    Rect text({}, layout_.size);
    for (const TextLine& line : layout_.lines) {
        text = text.united(Rect(line.start, {line.width, 0}));
    }
    return {text.minX() - reach, text.minY() - reach, text.size.width + 2 * reach,
            text.size.height + 2 * reach};
}

void Label::paint(float pixels) {
    batches_.clear();
    quads_.clear();
    addLayers(pixels);
    for (Layer& layer : layers_) {
        // Glyphs and lines of a layer lie in one unbroken run, whose length colorQuads needs to
        // find the layer's quads again.
        const size_t before = quads_.size();
        paintGlyphs(layer, pixels);
        if (underline_) paintLine(layer, font_->getMetrics().underline, pixels);
        if (strikethrough_) paintLine(layer, font_->getMetrics().strikeThrough, pixels);
        layer.quadCount = quads_.size() - before;
    }
    colorQuads(getTint());
}

void Label::addLayers(float pixels) {
    // From design units to pixels: a size of 20, shrunk by a layout scale of 0.5 on a view with 2
    // pixels to a unit, is painted at 20 pixels.
    const float em = format_.size * layout_.scale * pixels;
    const float outline = format_.margin * layout_.scale * pixels;
    layers_.clear();
    const auto add = [&](Color4B color, Vec2 offset, float stroke, float blur, bool isFace) {
        if (color.a == 0) return;
        layers_.push_back({{em, stroke, blur, 0, !isFace}, offset, color, isFace});
    };
    // Added from back to front, as the quads are drawn in this order. The shadow has the outline's
    // stroke, so it fits the outlined shape.
    add(shadowColor_, shadowOffset_, outline, shadowBlur_ * pixels, false);
    if (bitmapFile_.empty()) {
        // With an em of 40 pixels and an outline of 2, the glow has a stroke of 4 and a blur of 8.
        add(glowColor_, {}, outline + em * kGlowStroke, em * kGlowBlur, false);
        if (outline > 0) add(outlineColor_, {}, outline, 0, false);
    }
    add(textColor_, {}, 0, 0, true);
}

void Label::paintGlyphs(const Layer& layer, float pixels) {
    GlyphLook look = layer.look;
    // The offset is rounded to whole pixels and kept out of the quarter below, so a glyph has the
    // same quarter in each layer.
    const Vec2 offset = {std::round(layer.offset.x * pixels), std::round(layer.offset.y * pixels)};
    const int steps = look.size < kLargeText ? 4 : 1;
    for (const TextLayout::PlacedGlyph& placed : layout_.glyphs) {
        const int x = int(std::lround(placed.pen.x * pixels * float(steps)));
        // Floor keeps the remainder between 0 and 3 on the left of the origin too. With 4 steps, a
        // pen at 10.3 pixels gives x = 41, whole 10 and quarter 1; one at -0.3 gives x = -1, whole
        // -1 and quarter 3.
        const int whole = int(std::floor(float(x) / float(steps)));
        look.quarter = x - whole * steps;
        const Vec2 pen = {float(whole), std::round(placed.pen.y * pixels)};
        addQuad(font_->paint(placed.glyph, look), pen + offset, pixels);
    }
}

void Label::paintLine(const Layer& layer, float height, float pixels) {
    // Too soft a layer for the hard edges of a line.
    if (layer.look.blur > 0) return;
    const FontMetrics& metrics = font_->getMetrics();
    const float stroke = layer.look.stroke;
    // At least one pixel, or the line of a small text would round away to nothing.
    const float thickness = std::max(1.0f, std::round(metrics.lineThickness * layer.look.size));
    GlyphPicture picture = GlyphAtlas::get().solid();
    for (const TextLine& line : layout_.lines) {
        const Vec2 start = (line.start + layer.offset) * pixels;
        const float middle = start.y + height * layer.look.size;
        // Only the box is replaced; the source remains the white spot, stretched over the line.
        // The stroke is added on both sides: 50 by 3 pixels with a stroke of 2 makes 54 by 7, and
        // the pen below moves back by 2 to keep it centred.
        picture.box =
            Rect(0, 0, std::round(line.width * pixels) + 2 * stroke, thickness + 2 * stroke);
        addQuad(picture,
                {std::round(start.x) - stroke, std::round(middle - thickness / 2) - stroke},
                pixels);
    }
}

void Label::addQuad(const GlyphPicture& picture, Vec2 pen, float pixels) {
    // Glyphs without ink, whose picture has no texture, end here and cost no quad.
    if (!picture.texture) return;
    // Compared with the last batch alone. Joining an earlier one of the same texture would break
    // the order of the layers and the match between batches and quads.
    if (batches_.empty() || batches_.back().texture != picture.texture) {
        batches_.push_back({picture.texture, 0});
    }
    ++batches_.back().quadCount;

    const Rect& box = picture.box;
    const Rect& source = picture.source;
    const auto vertex = [&](float x, float y, float u, float v) {
        // The slant shifts a point sideways in proportion to its height above the pen, so the
        // baseline stays put. Dividing by pixels returns to design units, which the transform in
        // draw expects.
        const Vec2 place = (pen + Vec2(x + picture.slant * y, y)) / pixels;
        return Vertex{place.x, place.y, 0, {}, u, v};
    };
    // The box counts upwards while the picture has its top row first, so the lower corners take
    // the larger v.
    quads_.push_back({vertex(box.minX(), box.minY(), source.minX(), source.maxY()),
                      vertex(box.maxX(), box.minY(), source.maxX(), source.maxY()),
                      vertex(box.minX(), box.maxY(), source.minX(), source.minY()),
                      vertex(box.maxX(), box.maxY(), source.maxX(), source.minY())});
}

Label::Tint Label::getTint() const {
    const Node* parent = getParent();
    // Without cascading, the parent's part is a default colour, so its changes cause no
    // recolouring.
    const bool shared = parent && parent->isCascadeColorEnabled();
    return {getDisplayedColor(), shared ? parent->getDisplayedColor() : Color3B(),
            getDisplayedOpacity()};
}

void Label::colorQuads(Tint tint) {
    tint_ = tint;
    // One pointer runs through all layers, which requires that their quad counts add up to the
    // size of quads_.
    Quad* quad = quads_.data();
    for (const Layer& layer : layers_) {
        // The node's own colour is that of the letters; what lies behind them keeps its own.
        const Color3B shared = layer.isFace ? tint.own : tint.parent;
        // It also fades earlier, so that it does not shine through them.
        const uint8_t opacity = layer.isFace ? tint.opacity : share(tint.opacity, tint.opacity);
        const uint8_t alpha = share(layer.color.a, opacity);
        // The colour is multiplied by its alpha here because draw blends with kPremultiplied.
        const Color4B color = premultiplied(share(layer.color.rgb(), shared), alpha);
        for (const Quad* end = quad + layer.quadCount; quad != end; ++quad) {
            quad->bottomLeft.color = quad->bottomRight.color = color;
            quad->topLeft.color = quad->topRight.color = color;
        }
    }
}

}  // namespace engine
