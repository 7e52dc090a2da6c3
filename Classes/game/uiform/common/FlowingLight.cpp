/*
 * Puts a fragment shader on the picture of an animation box and, for the light, feeds it a running
 * time through the uniform "act_time".
 */
#include "game/uiform/common/FlowingLight.h"

#include "engine/draw/GLProgram.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/extension/ShaderManager.h"
#include "zokCore/component/ui/UIAniBox.h"

namespace zok {

GLProgramState* setShader(cc::UIBase* owner, const std::string& box, const std::string& file) {
    const auto* control = owner->findChildByName<cc::UIAniBox*>(box);
    // The box, its player or the inner player may be missing; then nothing is drawn differently
    // and the caller gets null.
    const cc::AniPlayer* player = control ? control->getAniPlayer() : nullptr;
    if (!player || !player->getInnerPlayer()) return nullptr;

    GLProgramState* state = the<ShaderManager>().getOrCreateWithGLProgram(file, true);
    if (state) player->getInnerPlayer()->setGLProgramState(state);
    return state;
}

void showFlowingLight(cc::UIBase* owner, const std::string& box, Node* clock) {
    constexpr float kRoundSeconds = 5;
    const RefPtr<GLProgramState> state(setShader(owner, box, "shader/fluxay.fsh"));
    if (!state) return;

    // The task holds its own reference to the state, which therefore outlives this call.
    clock->schedule("flowingLight", [state, time = 0.0f](float seconds) mutable {
        // The time restarts at 0 once it would pass 5 seconds: 4.99 plus 0.02 gives 0, not 0.01.
        time = time + seconds > kRoundSeconds ? 0 : time + seconds;
        state->setUniformFloat("act_time", time);
    });
}

}  // namespace zok
