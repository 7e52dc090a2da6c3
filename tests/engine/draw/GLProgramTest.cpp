/*
 * Draws one white sprite with small programs whose colour depends on a uniform, and reads a pixel
 * to see whether the value arrived. A state holds the uniform values for a program; the sprite
 * takes a state, and null gives it back its usual drawing. Other tests cover a text that does not
 * compile and the fixed numbers of the attributes.
 */
#include <GLES2/gl2.h>

#include "engine/base/Log.h"
#include "engine/draw/GLProgram.h"
#include "engine/draw/Sprite.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

// A program that fills a sprite with a colour worked out from its uniforms.
GLProgram* programFor(const std::string& uniform, const std::string& color) {
    // The part from the caller is an expression for red, green and blue. v_color comes from this
    // vertex shader, so a white sprite leaves the result as it is.
    const char* vertexText = GLProgram::vertexTextOf(GLProgram::kPositionTextureColorNoMvp);
    return GLProgram::create(vertexText, "precision mediump float;\nuniform " + uniform +
                                             ";\nvarying vec4 v_color;\nvoid main() { gl_FragColor "
                                             "= vec4(" +
                                             color + ", 1.0) * v_color; }");
}

class GLProgramTest : public Stage {
protected:
    GLProgramTest() {
        sprite_->setPosition(100, 100);
        scene->addChild(sprite_);
    }
    Color4B drawnWith(GLProgramState* state) {
        sprite_->setGLProgramState(state);
        frames();
        return pixel(100, 100);
    }

    // Made before the constructor's body runs, although it is declared below it.
    Sprite* sprite_ = Sprite::createWithTexture(Texture::create(plainPicture(kWhite, 20, 20)));
};

TEST_F(GLProgramTest, EveryKindOfUniformReachesTheShader) {
    // Matrices go by columns, so the sixth number is u[1][1].
    const float matrix[16] = {0, 0, 0, 0, 0, 1};
    const struct {
        const char* uniform;
        const char* color;
        std::function<void(GLProgramState*)> set;
    } rows[] = {
        {"int u", "0.0, float(u) * 0.5, 0.0", [](auto* state) { state->setUniformInt("u", 2); }},
        {"float u", "0.0, u, 0.0", [](auto* state) { state->setUniformFloat("u", 1); }},
        {"vec2 u", "u, 0.0",
         [](auto* state) {
             state->setUniformVec2("u", {0, 1});
         }},
        {"vec3 u", "u",
         [](auto* state) {
             state->setUniformVec3("u", {0, 1, 0});
         }},
        {"vec4 u", "u.rgb * u.a", [](auto* state) { state->setUniformVec4("u", 0, 2, 0, 0.5f); }},
        {"mat4 u", "0.0, u[1][1], 0.0", [&](auto* state) { state->setUniformMat4("u", matrix); }},
        {"sampler2D u", "texture2D(u, vec2(0.5)).rgb",
         [](auto* state) {
             state->setUniformTexture("u", Texture::create(plainPicture(kGreen, 2, 2)));
         }},
    };
    // Every row comes to green: 2 * 0.5 = 1 for the int, (0, 2, 0) * 0.5 = (0, 1, 0) for the vec4.
    for (const auto& [uniform, color, set] : rows) {
        GLProgramState* state = GLProgramState::create(programFor(uniform, color));
        ASSERT_NE(state, nullptr) << uniform;
        set(state);
        // A name that the program lacks must be ignored and leave u alone.
        state->setUniformFloat("unknown", 1);
        EXPECT_EQ(drawnWith(state), kGreen) << uniform;
        EXPECT_EQ(drawnWith(nullptr), kWhite) << uniform;
    }
}

TEST_F(GLProgramTest, StatesOfOneProgramKeepTheirValuesApart) {
    // Held, because created objects are otherwise released at the end of a frame, and drawnWith
    // runs frames.
    const RefPtr<GLProgram> program = programFor("vec3 u", "u");
    const RefPtr<GLProgramState> red = GLProgramState::create(program.get());
    red->setUniformVec3("u", {1, 0, 0});
    const RefPtr<GLProgramState> copy = red->clone();
    copy->setUniformVec3("u", {0, 1, 0});

    EXPECT_EQ(drawnWith(red.get()), kRed);
    EXPECT_EQ(drawnWith(copy.get()), kGreen);
    // Nothing was set here, so u is zero; the green that the program drew with last must not stay.
    EXPECT_EQ(drawnWith(GLProgramState::create(program.get())), kBlack);
    EXPECT_EQ(drawnWith(red.get()), kRed);
}

TEST_F(GLProgramTest, ATextThatDoesNotCompileGivesNoProgramAndSaysWhy) {
    LogCapture logs;
    // The text declares u but uses v, so the compiler refuses it.
    EXPECT_EQ(programFor("float u", "v"), nullptr);
    EXPECT_EQ(logs.count("fragment shader does not compile"), 1);
    EXPECT_EQ(GLProgramState::create(nullptr), nullptr);
}

// Lasers and particles set their attributes by number, whatever the program uses.
TEST_F(GLProgramTest, AttributesHaveTheSameNumbersInEveryProgram) {
    // a_texCoord is declared first and only two attributes are used, so a linker left to itself
    // need not choose 0 and 2.
    const GLProgram* unusual = GLProgram::create(
        "uniform mat4 u_matrix; attribute vec2 a_texCoord; attribute vec4 a_position;"
        "void main() { gl_Position = u_matrix * a_position + vec4(a_texCoord, 0.0, 0.0); }",
        "void main() { gl_FragColor = vec4(1.0); }");
    ASSERT_NE(unusual, nullptr);
    EXPECT_EQ(glGetAttribLocation(unusual->getName(), "a_position"), 0);
    EXPECT_EQ(glGetAttribLocation(unusual->getName(), "a_texCoord"), 2);
}

}  // namespace
