#pragma once

#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

class GLProgramState;
class Texture;

// A shader program. The numbers of the attributes are the same in every program.
//
// Vertex texts get `attribute vec4 a_position`, `a_color`, `attribute vec2 a_texCoord` and the
// uniform `mat4 u_matrix`; the picture of the node is `uniform sampler2D u_texture`. Our varyings
// are `lowp vec4 v_color` and `mediump vec2 v_texCoord`; the colour is premultiplied when the
// texture is.
class GLProgram : public Ref {
public:
    enum Attribute { kPosition = 0, kColor = 1, kTexCoord = 2, kColor2 = 3 };

    // Positions are already in world space; for sprites and particles.
    static constexpr const char* kPositionTextureColorNoMvp = "ShaderPositionTextureColor_noMVP";
    // Positions go through `u_matrix`; for meshes in raw GL.
    static constexpr const char* kPositionTextureColor = "ShaderPositionTextureColor";
    static constexpr const char* kPositionColor = "ShaderPositionColor_noMVP";

    // Null, with a log line, when the texts do not compile.
    static GLProgram* create(const std::string& vertexText, const std::string& fragmentText);
    ~GLProgram() override;

    // Built-in programs by the names above, and those that were added.
    static GLProgram* getByName(const std::string& name);
    static void addByName(const std::string& name, GLProgram* program);
    static const char* vertexTextOf(const std::string& builtInName);

    unsigned getName() const { return name_; }
    // Binds the program and gives it the matrix from its positions to clip space.
    void use(const float matrix[16]);
    int getUniformLocation(const std::string& uniform);  // -1 when unknown

private:
    GLProgram() = default;
    unsigned name_ = 0;
    std::unordered_map<std::string, int> locations_;
};

// The values of a program's uniforms. An unknown uniform is ignored.
class GLProgramState : public Ref {
public:
    // A state of its own.
    static GLProgramState* create(GLProgram* program);
    // The one that all users of the program share.
    static GLProgramState* getOrCreate(GLProgram* program);

    GLProgram* getGLProgram() const { return program_.get(); }
    GLProgramState* clone() const;

    void setUniformInt(const std::string& name, int value);
    void setUniformFloat(const std::string& name, float value);
    void setUniformVec2(const std::string& name, Vec2 value);
    void setUniformVec3(const std::string& name, Vec3 value);
    void setUniformVec4(const std::string& name, float x, float y, float z, float w);
    void setUniformMat4(const std::string& name, const float matrix[16]);
    void setUniformTexture(const std::string& name, Texture* texture);

    // Binds the program with its matrix, and gives it the values.
    void apply(const float matrix[16]);

private:
    struct Value {
        int kind = 0;  // 0 an integer, 1 to 4 that many floats, 16 a matrix, -1 a texture
        int integer = 0;
        float floats[16] = {};
        RefPtr<Texture> texture;
    };

    GLProgramState() = default;
    Value& value(const std::string& name, int kind);

    RefPtr<GLProgram> program_;
    std::unordered_map<std::string, Value> values_;
};

}  // namespace engine
