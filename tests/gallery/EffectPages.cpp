/*
 * Shows shaders and blurred sprites as still pictures in rows and columns. For the shader page,
 * showRow gives each ship a state from loadShader and sets a uniform through an action that it
 * moves by hand. The blur page instead makes all its sprites from one source picture.
 */
#include "engine/draw/Sprite.h"
#include "tests/gallery/Page.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/extension/ShaderActions.h"
#include "zokCore/component/extension/ShaderManager.h"
#include "zokCore/component/extension/SpriteBlur.h"

using namespace engine;

namespace gallery {

namespace {

GLProgramState* loadShader(const std::string& name) {
    return the<ShaderManager>().getOrCreateWithGLProgram("shader/" + name + ".fsh", false);
}

// Four moments of an action that leads a uniform from 0 to `end`.
void showRow(Node& page, const std::string& shader, float y, const std::string& uniform,
             float end) {
    for (int i = 0; i < 4; ++i) {
        Sprite* ship = addPicture(page, "ship.png", {75 + 110 * float(i), y});
        GLProgramState* state = loadShader(shader);
        state->setUniformTexture("_DissolveMap",
                                 TextureCache::get().addImage("CodeUse/dissolve.png"));
        ship->setGLProgramState(state);
        // No action is run on the ship: it is started and updated once by hand, to 0.1, 0.35, 0.6
        // or 0.85 of its way, and so stays at that moment.
        auto* change = ShaderUniformFloatChangeTo::create(1, 0, end, uniform);
        change->startWithTarget(ship);
        change->update(0.1f + 0.25f * float(i));
    }
}

// The game's own shaders.
void showShaderFiles(Node& page) {
    showRow(page, "gray_original", 730, "", 0);
    showRow(page, "gray", 530, "", 0);
    showRow(page, "fluxay", 330, "act_time", 2.5f);
    showRow(page, "dissolve", 130, "_DissolveThreshold", 1);
}

// A column for each number of samples, a row for each radius.
void showBlur(Node& page) {
    // Held here for the whole loop, since all twelve blurred sprites are made from it.
    const RefPtr<Sprite> space(Sprite::create("background/space.png"));
    for (int i = 0; i < 12; ++i) {
        // For i = 7, in row 2 and column 1, the radius is 16 and the number of samples 5.
        auto* blurred = SpriteBlur::create(space.get(), 8 * float(i / 3), 2 + 3 * float(i % 3));
        blurred->setTextureRect(Rect(320, 240, 150, 190));
        blurred->setPosition(85 + 155 * float(i % 3), 740 - 205 * float(i / 3));
        page.addChild(blurred);
    }
}

const Pages pages{{"shader-files", 1, showShaderFiles}, {"blur", 1, showBlur}};

}  // namespace

}  // namespace gallery
