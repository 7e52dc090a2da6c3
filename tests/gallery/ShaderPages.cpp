/*
 * Shows three fragment shaders on the same picture, one row for each effect and one column for
 * each strength. Every program joins the engine's vertex text with a common head and one body.
 * Four states of that program then hold their own amounts, so the sprites of a row differ without
 * further programs.
 */
#include "engine/draw/GLProgram.h"
#include "engine/draw/Sprite.h"
#include "tests/gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

// Declares what the bodies below may use, so each of them holds just its main function. GLSL ES
// gives floats in fragment shaders no default precision, hence the line for GL_ES.
constexpr const char* kBegin = R"(
#ifdef GL_ES
precision mediump float;
#endif
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform sampler2D u_other;
uniform float u_amount;
)";

// The weights add up to 1, so white stays white. An amount of 0 keeps the colour, 1 leaves pure
// grey, and alpha is untouched.
constexpr const char* kGrey = R"(
void main() {
    vec4 c = texture2D(u_texture, v_texCoord) * v_color;
    float grey = dot(c.rgb, vec3(0.3, 0.6, 0.1));
    gl_FragColor = vec4(mix(c.rgb, vec3(grey), u_amount), c.a);
})";

// The shift is at most 0.08 of the texture's width and changes with the height, so rows slide
// sideways.
constexpr const char* kWaves = R"(
void main() {
    float shift = sin(v_texCoord.y * 40.0) * 0.08 * u_amount;
    gl_FragColor = texture2D(u_texture, v_texCoord + vec2(shift, 0.0)) * v_color;
})";

// Burns away from where the other picture is faint.
constexpr const char* kDissolve = R"(
void main() {
    vec4 c = texture2D(u_texture, v_texCoord) * v_color;
    float left = texture2D(u_other, v_texCoord).a - u_amount * 0.5;
    vec3 burning = mix(vec3(1.0, 0.8, 0.3) * c.a, c.rgb, smoothstep(0.0, 0.08, left));
    gl_FragColor = left < 0.0 ? vec4(0.0) : vec4(burning, c.a);
})";

// Each effect with a growing amount; the amounts are states of one program.
void showShaders(Node& page) {
    const std::string vertexText = GLProgram::vertexTextOf(GLProgram::kPositionTextureColorNoMvp);
    // The glow is not on the page, so it is held here while its texture is handed to the states.
    const RefPtr<Sprite> glow(Sprite::create("glow.png"));
    float y = 720;
    for (const char* effect : {kGrey, kWaves, kDissolve}) {
        GLProgram* program = GLProgram::create(vertexText, std::string(kBegin) + effect);
        for (int i = 0; i < 4; ++i) {
            GLProgramState* state = GLProgramState::create(program);
            // The amounts are 0, 1/3, 2/3 and 1. At 1 the dissolve cuts away whatever has an alpha
            // below 0.5 in the other picture.
            state->setUniformFloat("u_amount", float(i) / 3);
            // Just the dissolve reads this texture, yet each state gets it, so setting a uniform
            // that a program does not use must do no harm.
            state->setUniformTexture("u_other", glow->getTexture());
            addPicture(page, "ship.png", {75 + 110 * float(i), y})->setGLProgramState(state);
        }
        y -= 200;
    }
}

const Pages pages{{"shaders", 1, showShaders}};

}  // namespace

}  // namespace gallery
