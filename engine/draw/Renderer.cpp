/*
 * Collects geometry and turns it into GL draw calls. `begin` opens a picture on a stack; the add
 * calls write world-space vertices into that picture's layer for their global z and extend or
 * start a batch; `end` uploads each layer, draws its batches in order, empties it and goes back to
 * the picture below. So collecting needs an open picture, and nothing that was added reaches the
 * GL before its `end`. `lastLayer_`, the projection and the visible part belong to the top picture
 * and are set anew whenever it changes.
 */
#include "engine/draw/Renderer.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

// Indices have 16 bits.
constexpr size_t kVerticesPerSegment = 65536;
constexpr int kQuadsPerSegment = kVerticesPerSegment / 4;

// Grows and never shrinks, and leaves new elements as they were: in a steady frame nothing is
// allocated or cleared.
template <class T>
class Store {
public:
    // Gives room for `count` more elements, side by side. The pointer holds only until the next
    // `add`, which may move the storage. With 60 of 100 elements in use, adding 50 makes room for
    // max(110, 200) = 200.
    T* add(size_t count) {
        const size_t first = size_;
        size_ += count;
        if (size_ > items_.size()) items_.resize(std::max(size_, items_.size() * 2));
        return at(first);
    }
    void clear() { size_ = 0; }
    size_t size() const { return size_; }
    T* at(size_t index) { return items_.data() + index; }
    const T* data() const { return items_.data(); }

private:
    std::vector<T> items_;
    size_t size_ = 0;
};

void copyTransformed(const Vertex* from, int count, const Transform& transform, Vertex* to) {
    for (int i = 0; i < count; ++i) {
        to[i] = from[i];
        const Vec2 place = transform.apply(Vec2(from[i].x, from[i].y));
        to[i].x = place.x;
        to[i].y = place.y;
    }
}

}  // namespace

// Triangles with one material, or a function that draws something itself.
struct Renderer::Batch {
    Material material;
    // A node may change its texture or state, or go, before the picture is drawn.
    RefPtr<Texture> texture;
    RefPtr<GLProgramState> programState;
    std::function<void()> custom;
    size_t segment = 0;  // the vertex that index 0 stands for
    size_t firstIndex = 0;
    size_t indexCount = 0;
};

// All that has one global z.
struct Renderer::Layer {
    float globalZ = 0;
    Store<Vertex> vertices;
    Store<uint16_t> indices;
    std::vector<Batch> batches;

    // Adds to the last batch when the material is the same.
    Vertex* add(const Material& material, size_t vertexCount, size_t indexCount,
                uint16_t*& newIndices, uint16_t& firstIndex) {
        // A segment is a run of at most 65536 vertices. With 65530 vertices in segment 0, another
        // 8 would need index 65537, so a new segment starts at 65530 and their indices count from
        // 0. One call must therefore not bring more than 65536 vertices.
        Batch* batch = batches.empty() ? nullptr : &batches.back();
        size_t segment = batch ? batch->segment : 0;
        if (vertices.size() + vertexCount - segment > kVerticesPerSegment) {
            segment = vertices.size();
        }
        if (!batch || batch->custom || batch->segment != segment ||
            !(batch->material == material)) {
            batches.push_back({material, material.texture, material.programState, nullptr, segment,
                               indices.size(), 0});
            batch = &batches.back();
        }
        batch->indexCount += indexCount;
        firstIndex = uint16_t(vertices.size() - segment);
        newIndices = indices.add(indexCount);
        return vertices.add(vertexCount);
    }
};

struct Renderer::Picture {
    Target target;
    // Held by pointer, so that `lastLayer_` stays valid when another layer is inserted. `end`
    // empties the layers but leaves them here, so a global z that was used once keeps its place
    // and its storage.
    std::vector<std::unique_ptr<Layer>> layers;  // by global z
    int drawCalls = 0;
};

Renderer::Renderer() {
    if (hasGLContext()) makeAgain();
}

Renderer::~Renderer() {
    if (!vertexBuffer_) return;
    glDeleteBuffers(1, &vertexBuffer_);
    glDeleteBuffers(1, &indexBuffer_);
}

void Renderer::forgetNames() {
    vertexBuffer_ = indexBuffer_ = 0;
}

void Renderer::makeAgain() {
    glGenBuffers(1, &vertexBuffer_);
    glGenBuffers(1, &indexBuffer_);
}

// --- collecting

Renderer::Layer& Renderer::layer(float globalZ) {
    if (lastLayer_ && lastLayer_->globalZ == globalZ) return *lastLayer_;

    auto& layers = pictures_[depth_ - 1]->layers;
    auto place = std::lower_bound(
        layers.begin(), layers.end(), globalZ,
        [](const std::unique_ptr<Layer>& layer, float z) { return layer->globalZ < z; });
    // With layers at 0 and 2, a z of 1 finds the one at 2 and goes in before it, which keeps the
    // order that the search needs and that `end` draws in.
    if (place == layers.end() || (*place)->globalZ != globalZ) {
        place = layers.insert(place, std::make_unique<Layer>());
        (*place)->globalZ = globalZ;
    }
    lastLayer_ = place->get();
    return *lastLayer_;
}

Material Renderer::choose(Material material) const {
    if (stateForAll_) material.programState = stateForAll_;
    return material;
}

Quad* Renderer::addQuads(float globalZ, const Material& material, int count) {
    Layer& to = layer(globalZ);
    // An index, not a pointer, because each `add` below may move the vertices. They still lie side
    // by side when the quads are split over segments, so the caller gets one array: 20000 quads go
    // in as 16384 and 3616.
    const size_t firstVertex = to.vertices.size();
    for (int left = count; left > 0; left -= kQuadsPerSegment) {
        const int quads = std::min(left, kQuadsPerSegment);
        uint16_t* index = nullptr;
        uint16_t first = 0;
        to.add(choose(material), size_t(quads) * 4, size_t(quads) * 6, index, first);
        for (int i = 0; i < quads; ++i, first += 4, index += 6) {
            // Two triangles, 0-1-2 and 3-2-1, share the diagonal from bottom right to top left.
            // After the last quad of a full segment `first` wraps to 0, but is not used again.
            index[0] = first;
            index[1] = index[5] = uint16_t(first + 1);
            index[2] = index[4] = uint16_t(first + 2);
            index[3] = uint16_t(first + 3);
        }
    }
    return reinterpret_cast<Quad*>(to.vertices.at(firstVertex));
}

void Renderer::addQuads(float globalZ, const Material& material, const Quad* quads, int count,
                        const Transform& transform) {
    const auto* from = reinterpret_cast<const Vertex*>(quads);
    auto* to = reinterpret_cast<Vertex*>(addQuads(globalZ, material, count));
    copyTransformed(from, count * 4, transform, to);
}

void Renderer::addTriangles(float globalZ, const Material& material, const Vertex* vertices,
                            int vertexCount, const uint16_t* indices, int indexCount,
                            const Transform& transform) {
    uint16_t* index = nullptr;
    uint16_t first = 0;
    Vertex* to =
        layer(globalZ).add(choose(material), size_t(vertexCount), size_t(indexCount), index, first);
    copyTransformed(vertices, vertexCount, transform, to);
    for (int i = 0; i < indexCount; ++i) index[i] = uint16_t(first + indices[i]);
}

void Renderer::addCustom(float globalZ, std::function<void()> function) {
    Layer& target = layer(globalZ);
    target.batches.emplace_back();
    target.batches.back().custom = std::move(function);
    // The next triangles take over this segment, so their indices start at 0 here. It costs no
    // extra binding, since the buffers are bound again after a custom function anyway.
    target.batches.back().segment = target.vertices.size();
}

// --- drawing

void Renderer::begin(const Target& target) {
    if (depth_ == pictures_.size()) pictures_.push_back(std::make_unique<Picture>());
    pictures_[depth_++]->target = target;
    useTarget();
}

void Renderer::end() {
    Picture& picture = *pictures_[depth_ - 1];
    const bool drawn = hasGLContext() && (windowDrawn_ || picture.target.framebuffer != 0);
    picture.drawCalls = 0;
    if (drawn) useDefaults();
    for (const auto& layer : picture.layers) {
        if (drawn) draw(*layer);
        // Emptied even if nothing was drawn; otherwise the next picture at this depth would start
        // with the old geometry.
        layer->vertices.clear();
        layer->indices.clear();
        layer->batches.clear();
    }
    if (picture.target.framebuffer == 0) drawCalls_ = picture.drawCalls;
    // Only now, because `drawTriangles` counts into the picture at `depth_ - 1`.
    --depth_;
    useTarget();
}

const Renderer::Target& Renderer::getTarget() const {
    return pictures_[depth_ - 1]->target;
}

void Renderer::useDefaults() {
    // Made when something is first drawn, because it needs a GL context. The white pixel stands in
    // for a missing texture and leaves the vertex colour as it is.
    if (defaultState_) return;
    defaultState_ =
        GLProgramState::create(GLProgram::getByName(GLProgram::kPositionTextureColorNoMvp));
    const uint8_t white[4] = {255, 255, 255, 255};
    white_ = Texture::create(white, 1, 1, true);
}

void Renderer::useTarget() {
    // The layer belongs to the picture that was on top before; if it were kept, new geometry could
    // land there.
    lastLayer_ = nullptr;
    if (depth_ == 0) {
        if (hasGLContext()) glBindFramebuffer(GL_FRAMEBUFFER, 0);
        return;
    }

    const Target& target = getTarget();
    const Rect& world = target.world;
    visible_ = world;
    // Maps the world's edges to -1 and 1. For a world from x = 100 with width 400 the factor is
    // 0.005 and the shift -1.5, so 100 goes to -1 and 500 to 1. The size must not be zero.
    const float width = 2 / world.size.width, height = 2 / world.size.height;
    const Transform clip{
        width, 0, 0, height, -1 - world.minX() * width, -1 - world.minY() * height};
    // A view along the z axis without perspective. Little of the depth is used, so that nothing is
    // cut off in front or behind.
    clip.toMatrix(projection_);
    projection_[10] = -1.0f / 8192;

    if (!hasGLContext()) return;
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glViewport(int(target.viewport.minX()), int(target.viewport.minY()),
               int(target.viewport.size.width), int(target.viewport.size.height));
}

void Renderer::clear(Color4F color) {
    // Acts at once, whereas geometry waits for `end`: what was added before a clear is still drawn
    // after it.
    if (!hasGLContext()) return;
    glClearColor(color.r, color.g, color.b, color.a);
    // Clips clear the stencil for themselves.
    glClear(GL_COLOR_BUFFER_BIT | (depthTest_ ? GL_DEPTH_BUFFER_BIT : 0));
}

void Renderer::draw(const Layer& layer) {
    if (layer.batches.empty()) return;
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(layer.vertices.size() * sizeof(Vertex)),
                 layer.vertices.data(), GL_STREAM_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(layer.indices.size() * sizeof(uint16_t)),
                 layer.indices.data(), GL_STREAM_DRAW);

    constexpr size_t kNone = SIZE_MAX;
    size_t segment = kNone;  // that is bound
    resetState();
    for (const Batch& batch : layer.batches) {
        if (batch.custom) {
            if (segment != kNone) resetState();
            batch.custom();
            resetState();
            segment = kNone;
            continue;
        }
        if (segment != batch.segment) bindVertices(batch.segment);
        segment = batch.segment;
        drawTriangles(batch);
    }
}

// From whatever state somebody left.
void Renderer::resetState() {
    // First, because the calls after it would otherwise change the vertex array that is still
    // bound.
    if (const VertexArrays* arrays = getVertexArrays()) arrays->bind(0);
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
    glEnableVertexAttribArray(GLProgram::kPosition);
    glEnableVertexAttribArray(GLProgram::kColor);
    glEnableVertexAttribArray(GLProgram::kTexCoord);
    glDisableVertexAttribArray(GLProgram::kColor2);
    glActiveTexture(GL_TEXTURE0);
    glEnable(GL_BLEND);
    depthTest_ ? glEnable(GL_DEPTH_TEST) : glDisable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
}

void Renderer::bindVertices(size_t firstVertex) {
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
    const auto point = [&](GLuint attribute, GLint count, GLenum type, size_t offset) {
        // Draw calls of GLES 2 have no base vertex, so the segment goes into the attribute
        // offsets: segment 65530 starts at byte 65530 * 24 = 1572720.
        offset += firstVertex * sizeof(Vertex);
        glVertexAttribPointer(attribute, count, type, GL_TRUE, sizeof(Vertex),
                              reinterpret_cast<const void*>(offset));
    };
    point(GLProgram::kPosition, 3, GL_FLOAT, offsetof(Vertex, x));
    point(GLProgram::kColor, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    point(GLProgram::kTexCoord, 2, GL_FLOAT, offsetof(Vertex, u));
}

void Renderer::drawTriangles(const Batch& batch) {
    GLProgramState* state = batch.material.programState;
    (state ? state : defaultState_.get())->apply(projection_);
    const Texture* texture = batch.material.texture;
    glBindTexture(GL_TEXTURE_2D, (texture ? texture : white_.get())->getName());
    // Alpha itself is covered, not weighted: the window has to stay opaque.
    const BlendFunc blend = batch.material.blend;
    // Alpha 0.5 over an opaque pixel, with one minus source alpha as `dst`, gives 0.5 + 0.5 = 1;
    // weighted it would give 0.25 + 0.5 = 0.75.
    glBlendFuncSeparate(blend.src, blend.dst, blend.src == GL_SRC_ALPHA ? GL_ONE : blend.src,
                        blend.dst);
    glDrawElements(GL_TRIANGLES, GLsizei(batch.indexCount), GL_UNSIGNED_SHORT,
                   reinterpret_cast<const void*>(batch.firstIndex * sizeof(uint16_t)));
    ++pictures_[depth_ - 1]->drawCalls;
}

Image readPixels(int width, int height) {
    Image image{width, height, std::vector<uint8_t>(size_t(width) * height * 4), true};
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    const auto row = [&](int y) { return image.pixels.begin() + std::ptrdiff_t(y) * width * 4; };
    // Row 0 is the lowest one in the GL. With a height of 5, rows 0 and 4 and rows 1 and 3 change
    // places, and row 2 stays.
    for (int y = 0; y < height / 2; ++y) {
        std::swap_ranges(row(y), row(y + 1), row(height - 1 - y));
    }
    return image;
}

}  // namespace engine
