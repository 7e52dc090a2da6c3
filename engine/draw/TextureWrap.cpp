/*
 * Makes a program state whose fragment shader brings texture coordinates back into the picture or
 * paints the border colour. The program is looked up by a shared name, and the modes travel as
 * uniforms.
 */
#include "engine/draw/TextureWrap.h"

#include "engine/draw/GLProgram.h"

namespace engine {

namespace {

// The modes are the numbers of the enumeration.
constexpr const char* kFragmentBody = R"(
uniform vec2 u_modes;
uniform vec4 u_border;

float wrapped(float place, float mode) {
    if (mode < 0.5) return fract(place);
    if (mode < 1.5) return 1.0 - abs(mod(place, 2.0) - 1.0);
    return clamp(place, 0.0, 1.0);
}

void main() {
    vec2 place = vec2(wrapped(v_texCoord.x, u_modes.x), wrapped(v_texCoord.y, u_modes.y));
    bvec2 outside = bvec2(u_modes.x > 2.5 && place.x != v_texCoord.x,
                          u_modes.y > 2.5 && place.y != v_texCoord.y);
    gl_FragColor = (any(outside) ? u_border : texture2D(u_texture, place)) * v_color;
}
)";

}  // namespace

GLProgramState* createWrapState(Wrap horizontal, Wrap vertical, Color4F border) {
    GLProgramState* state =
        GLProgramState::create(GLProgram::getShared("TextureWrap", kFragmentBody));
    if (!state) return nullptr;
    // The shader tests halfway between the numbers: MirroredRepeat arrives as 1.0 and passes mode
    // < 1.5, ClampToBorder as 3.0 exceeds 2.5. Reordering Wrap would change the result.
    state->setUniformVec2("u_modes", {float(horizontal), float(vertical)});
    state->setUniformVec4("u_border", border.r, border.g, border.b, border.a);
    return state;
}

}  // namespace engine
