
/*
 * Loads shaders from files in a temporary folder and judges them by the colour of one sprite. The
 * fixture puts the folder on the search path and writes its shaders first, so that the tests can
 * ask the manager for bare file names. States are shared or separate as the last argument says,
 * and a shader that cannot be built leaves the sprite as it was.
 */
#include "engine/draw/Sprite.h"
#include "engine/service/Files.h"
#include "tests/support/Stage.h"
#include "tests/support/TempFolder.h"
#include "zokCore/component/extension/ShaderManager.h"

using namespace engine;

namespace {

class ShaderManagerTest : public Stage {
protected:
    ShaderManagerTest() {
        Files::get().addSearchPath(folder.file(""));
        folder.write("tint.fsh", R"(
            uniform lowp vec4 tint;
            void main() { gl_FragColor = tint; })");
        folder.write("broken.fsh", "void main() { nothing }");
        sprite = Sprite::createWithTexture(Texture::create(plainPicture(kBlue, 20, 20)));
        sprite->setPosition(100, 100);
        scene->addChild(sprite.get());
    }
    Color4B shown() {
        frames();
        return pixel(100, 100);
    }

    TempFolder folder;
    ShaderManager shaders;
    RefPtr<Sprite> sprite;
};

TEST_F(ShaderManagerTest, OneStateForAllFromTheCacheAndElseOneForEach) {
    const RefPtr<GLProgramState> shared = shaders.getOrCreateWithGLProgram("tint.fsh", true);
    ASSERT_TRUE(shared);
    EXPECT_EQ(shaders.getOrCreateWithGLProgram("tint.fsh", true), shared.get());
    GLProgramState* own = shaders.getOrCreateWithGLProgram("tint.fsh", false);
    EXPECT_NE(own, shared.get());

    // Both uniforms are set before either state is shown: with one store between them, green would
    // replace red.
    own->setUniformVec4("tint", 1, 0, 0, 1);
    shared->setUniformVec4("tint", 0, 1, 0, 1);
    sprite->setGLProgramState(own);
    EXPECT_EQ(shown(), kRed);
    sprite->setGLProgramState(shared.get());
    EXPECT_EQ(shown(), kGreen);
}

TEST_F(ShaderManagerTest, ASpriteKeepsItsProgramWhenTheShaderIsNoGood) {
    for (const char* name : {"missing.fsh", "broken.fsh"}) {
        EXPECT_FALSE(shaders.getOrCreateWithGLProgram(name, true));
        shaders.initGLProgram(sprite.get(), name);
        EXPECT_EQ(shown(), kBlue);
    }
    shaders.initGLProgram(sprite.get(), "tint.fsh");
    // A uniform that was not set is 0, so the new program shows black where the picture was blue.
    EXPECT_EQ(shown(), Color4B(0, 0, 0, 255));
}

TEST_F(ShaderManagerTest, BothShadersMayComeFromFiles) {
    folder.write("left.vsh", R"(
        uniform mat4 u_matrix;
        attribute vec4 a_position;
        void main() { gl_Position = u_matrix * (a_position - vec4(50, 0, 0, 0)); })");
    GLProgramState* state = shaders.getOrCreateWithGLProgram("left.vsh", "tint.fsh", true);
    // The key in the cache is the vertex file's name with the fragment file's name right after it.
    EXPECT_EQ(shaders.getCachedGLProgramState("left.vshtint.fsh"), state);
    state->setUniformVec4("tint", 1, 0, 0, 1);
    sprite->setGLProgramState(state);
    // The vertex shader moves the sprite 50 to the left, from 100 to 50.
    EXPECT_EQ(shown(), kBlack);
    EXPECT_EQ(pixel(50, 100), kRed);
    EXPECT_FALSE(shaders.getOrCreateWithGLProgram("missing.vsh", "tint.fsh", true));
}

}  // namespace
