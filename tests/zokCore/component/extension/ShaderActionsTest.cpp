/*
 * Runs shader actions from records on four nodes and checks the pixels that come out. A plain
 * sprite and a control around another sprite share one program but have a state each, so an action
 * has to reach a state held in either way. A test hands run one step at a time, lets frames pass
 * and compares both pictures. A uniform keeps its value from one step to the next, so later checks
 * build on earlier steps.
 */
#include "engine/draw/Sprite.h"
#include "tests/support/ActionRecords.h"
#include "tests/support/Stage.h"
#include "zokCore/component/ui/UIBase.h"

using namespace engine;

namespace {

// A control that shows a sprite.
class PictureControl : public cc::CreateT<PictureControl, cc::UIBase> {
public:
    explicit PictureControl(Sprite* sprite) : sprite_(sprite) { addChild(sprite); }
    // Gives out the sprite's own state, as the uniforms that change the picture are in that one.
    GLProgramState* getBaseGLProgramState() override { return sprite_->getGLProgramState(); }

private:
    Sprite* sprite_;
};

// A sprite whose red and green are uniforms, alone and in a control.
class ShaderActionsTest : public Stage {
protected:
    ShaderActionsTest() {
        // The shader ignores rest.x, so a vector action cannot touch red, which has its own
        // uniform.
        GLProgram* program =
            GLProgram::create(GLProgram::vertexTextOf(GLProgram::kPositionTextureColorNoMvp), R"(
                uniform lowp float red;
                uniform lowp vec4 rest;
                void main() { gl_FragColor = vec4(red, rest.yzw); })");
        for (int i = 0; i < 2; ++i) {
            auto* sprite = Sprite::createWithTexture(Texture::create(plainPicture(kWhite, 20, 20)));
            sprite->setGLProgramState(GLProgramState::create(program));
            // The cast gives both arms of the conditional one pointer type.
            Node* node = i == 0 ? static_cast<Node*>(sprite) : PictureControl::create(sprite);
            node->setPosition(100 + 100 * float(i), 100);
            scene->addChild(node);
            nodes.push_back(node);
        }
        // There is nothing to change on these.
        nodes.push_back(Node::create());
        nodes.push_back(cc::UIBase::create());
        for (size_t i = 2; i < 4; ++i) scene->addChild(nodes[i]);
    }
    void run(const assetc::ActionStep& action) {
        ActionRecords records;
        records.add(action);
        records.load();
        for (Node* node : nodes) {
            cc::KodoActionDataManager::getInstance().runActionByNode(node, 0, -1);
        }
    }
    void expectBoth(Color4B color) const {
        for (const float x : {100, 200}) EXPECT_TRUE(isNear(pixel(x, 100), color)) << x;
    }

    std::vector<Node*> nodes;
};

TEST_F(ShaderActionsTest, ChangeWhatANodeOrAControlShows) {
    run(step("shaderVector", {{"uniform", "rest"}, {"to", "1|0.4|0.2|1"}}));
    const auto lead = [](const char* duration, const char* to) {
        return step("shaderNumber",
                    {{"duration", duration}, {"from", "0.2"}, {"to", to}, {"uniform", "red"}});
    };
    // Half of the second takes red from 0.2 to 0.4, which is 102 of 255; the end at 0.6 is 153.
    run(lead("1", "0.6"));
    frames(31);
    expectBoth({102, 102, 51, 255});
    frames(31);
    expectBoth({153, 102, 51, 255});

    // Without a duration the end value is there at once.
    run(lead("0", "0.4"));
    frames();
    expectBoth({102, 102, 51, 255});

    // Too few numbers count as four times 0, and so the picture has no opacity.
    run(step("shaderVector", {{"uniform", "rest"}, {"to", "1|1|1"}}));
    frames();
    expectBoth(kBlack);
}

}  // namespace
