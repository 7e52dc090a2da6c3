/*
 * A sprite that draws its texture through a blur shader whose strength is set by two uniforms.
 * Creation ends in `initWithTexture`, which attaches the program state and then passes the values
 * through the same setters that serve later changes.
 */
#include "zokCore/component/extension/SpriteBlur.h"

#include "engine/base/Log.h"
#include "engine/draw/GLProgram.h"

namespace {

// Each pixel becomes a weighted mean over a square grid around it. Radius 4 with 2 samples steps
// by 2, to offsets -4, -2, 0 and 2 with weights 0, 0.5, 1 and 0.5 on each axis. The 32 steps span
// the whole width for up to 16 samples.
GLProgram* blurProgram() {
    // Loops have constant bounds in this language.
    static constexpr const char* kFragmentBody = R"(
uniform vec2 resolution;
uniform float blurRadius;
uniform float sampleNum;

void main() {
    if (blurRadius <= 0.0 || sampleNum <= 1.0) {
        gl_FragColor = texture2D(u_texture, v_texCoord) * v_color;
        return;
    }
    vec4 sum = vec4(0);
    float weights = 0.0;
    for (int i = 0; i < 32; ++i) {
        float x = -blurRadius + float(i) * blurRadius / sampleNum;
        if (x >= blurRadius) break;
        for (int j = 0; j < 32; ++j) {
            float y = -blurRadius + float(j) * blurRadius / sampleNum;
            if (y >= blurRadius) break;
            float weight = (1.0 - abs(x) / blurRadius) * (1.0 - abs(y) / blurRadius);
            sum += texture2D(u_texture, v_texCoord + vec2(x, y) / resolution) * weight;
            weights += weight;
        }
    }
    gl_FragColor = sum / weights * v_color;
}
)";
    return GLProgram::getShared("SpriteBlur", kFragmentBody);
}

}  // namespace

SpriteBlur* SpriteBlur::create(Sprite* sprite, float radius, float samples) {
    return createWithTexture(sprite->getTexture(), radius, samples);
}

SpriteBlur* SpriteBlur::createWithTexture(Texture* texture, float radius, float samples) {
    if (!texture) {
        engine::log("Invalid texture for sprite");
        return nullptr;
    }
    auto* sprite = engine::autoreleased(new SpriteBlur);
    const Rect whole({}, texture->getContentSize());
    return sprite->initWithTexture(texture, whole, radius, samples) ? sprite : nullptr;
}

SpriteBlur* SpriteBlur::create(const std::string& file) {
    const Sprite* sprite = Sprite::create(file);
    // Radius 0 makes the shader draw the plain picture until the setters are called.
    return sprite ? createWithTexture(sprite->getTexture(), 0, 0) : nullptr;
}

bool SpriteBlur::initWithTexture(Texture* texture, const Rect& rect, float radius, float samples) {
    if (!texture || !Sprite::initWithTexture(texture, rect)) return false;
    // The program is shared by name, but each sprite gets its own state and so its own radius.
    GLProgramState* state = GLProgramState::create(blurProgram());
    if (!state) return true;  // it does not compile here: the picture stays sharp
    // In pixels, since the shader divides its offsets by this to get texture coordinates.
    state->setUniformVec2("resolution",
                          {float(texture->getPixelsWide()), float(texture->getPixelsHigh())});
    // Has to come before the two setters, as they write to the state the sprite holds at that
    // moment.
    setGLProgramState(state);
    setBlurRadius(radius);
    setBlurSampleNum(samples);
    return true;
}

void SpriteBlur::setBlurRadius(float radius) {
    if (GLProgramState* state = getGLProgramState()) state->setUniformFloat("blurRadius", radius);
}

void SpriteBlur::setBlurSampleNum(float samples) {
    if (GLProgramState* state = getGLProgramState()) state->setUniformFloat("sampleNum", samples);
}
