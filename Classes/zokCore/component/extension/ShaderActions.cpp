/*
 * Writes uniforms into the program state of an action's target, either one float that moves in a
 * straight line over time or four floats at once. Each update looks the state up anew, so a state
 * exchanged while the action runs gets the next value.
 */
#include "zokCore/component/extension/ShaderActions.h"

#include "engine/draw/GLProgram.h"
#include "zokCore/component/ui/UIBase.h"

namespace {

// The target must not be null: the cast would let it pass, but the second branch calls it.
GLProgramState* findProgramState(Node* target) {
    auto* control = dynamic_cast<cc::UIBase*>(target);
    return control ? control->getBaseGLProgramState() : target->getGLProgramState();
}

}  // namespace

ShaderUniformFloatChangeTo* ShaderUniformFloatChangeTo::create(float seconds, float from, float to,
                                                               const std::string& uniform) {
    return engine::autoreleased(new ShaderUniformFloatChangeTo(seconds, from, to, uniform));
}

void ShaderUniformFloatChangeTo::update(float t) {
    // The end value is taken as it is, because the sum may round: in floats, from 100000000 to 1
    // would end at 0.
    const float value = t == 1 ? toValue_ : fromValue_ + (toValue_ - fromValue_) * t;
    if (GLProgramState* state = findProgramState(getTarget())) {
        state->setUniformFloat(uniformName_, value);
    }
}

ShaderUniformFloatChangeTo* ShaderUniformFloatChangeTo::clone() const {
    return create(getDuration(), fromValue_, toValue_, uniformName_);
}

ShaderUniformFloatChangeTo* ShaderUniformFloatChangeTo::reverse() const {
    return create(getDuration(), toValue_, fromValue_, uniformName_);
}

ShaderUniformVec4Change* ShaderUniformVec4Change::create(const std::string& uniform, Vec4 value) {
    auto* action = engine::autoreleased(new ShaderUniformVec4Change);
    action->initWithVec4(uniform, value);
    return action;
}

bool ShaderUniformVec4Change::initWithVec4(const std::string& uniform, Vec4 value) {
    uniformName_ = uniform;
    value_ = value;
    return true;
}

void ShaderUniformVec4Change::update(float) {
    if (GLProgramState* state = findProgramState(getTarget())) {
        state->setUniformVec4(uniformName_, value_[0], value_[1], value_[2], value_[3]);
    }
}
