#pragma once

#include <array>
#include <string>

#include "engine/action/Action.h"

// Actions for the uniforms of what the target shows: of a control its picture, of any other node
// itself. Nothing happens when that is drawn without a program state of its own.

// Leads a number from one value to another.
class ShaderUniformFloatChangeTo : public engine::ActionInterval {
public:
    static ShaderUniformFloatChangeTo* create(float seconds, float from, float to,
                                              const std::string& uniform);
    void update(float t) override;
    ShaderUniformFloatChangeTo* clone() const override;
    ShaderUniformFloatChangeTo* reverse() const override;

private:
    ShaderUniformFloatChangeTo(float seconds, float from, float to, const std::string& uniform)
        : ActionInterval(seconds), fromValue_(from), toValue_(to), uniformName_(uniform) {}

    float fromValue_;
    float toValue_;
    std::string uniformName_;
};

// Sets four numbers at once.
class ShaderUniformVec4Change : public engine::ActionInstant {
public:
    using Vec4 = std::array<float, 4>;

    static ShaderUniformVec4Change* create(const std::string& uniform, Vec4 value);
    bool initWithVec4(const std::string& uniform, Vec4 value);
    void update(float) override;
    ShaderUniformVec4Change* clone() const override { return create(uniformName_, value_); }
    ShaderUniformVec4Change* reverse() const override { return clone(); }

private:
    std::string uniformName_;
    Vec4 value_{};
};
