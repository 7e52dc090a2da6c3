#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/draw/GLContext.h"
#include "engine/draw/Texture.h"

namespace engine {

class GLProgramState;

// A shader program. The numbers of the attributes are the same in every program.
//
// Vertex texts have `attribute vec4 a_position`, `vec4 a_color`, `vec2 a_texCoord` and `uniform
// mat4 u_matrix`. Fragment texts have what the built-in vertex text hands on, `varying vec4
// v_color` and `vec2 v_texCoord`, and the node's picture, `uniform sampler2D u_texture`. Colours
// are premultiplied when the picture is.
class GLProgram : public Ref, private GLResource {
public:
    enum Attribute { kPosition = 0, kColor = 1, kTexCoord = 2, kColor2 = 3 };

    // Positions are already in world space; for sprites and particles.
    static constexpr const char* kPositionTextureColorNoMvp = "ShaderPositionTextureColor_noMVP";

    // The precision and the declarations above, for fragment texts to begin with.
    static const char* const kFragmentHead;

    // Null, with a log line, when the texts do not compile.
    static GLProgram* create(const std::string& vertexText, const std::string& fragmentText);

    // The built-in program by the name above.
    static GLProgram* getByName(const std::string& name);
    // One that all share who ask for that name. Only its fragment text is its own, and begins
    // behind the head.
    static GLProgram* getShared(const std::string& name, const std::string& fragmentBody);
    static const char* vertexTextOf(const std::string& builtInName);

    unsigned getName() const { return name_; }
    // Binds the program and gives it the matrix from its positions to clip space.
    void use(const float matrix[16]);

private:
    friend class GLProgramState;
    struct Uniform {
        std::string name;
        int location;
        unsigned type;
    };

    GLProgram(std::string vertexText, std::string fragmentText);
    ~GLProgram() override;
    void forgetNames() override;
    void makeAgain() override { link(); }
    bool link();
    void readUniforms();

    std::string vertexText_;
    std::string fragmentText_;
    unsigned name_ = 0;
    int matrixLocation_ = -1;
    std::vector<Uniform> uniforms_;  // without the matrix and the node's picture
    unsigned linkNumber_ = 0;        // changes with every link
};

// The values of a program's uniforms. An unknown uniform is ignored, and one without a value is 0.
class GLProgramState : public Ref {
public:
    static GLProgramState* create(GLProgram* program);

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
        std::string name;
        float numbers[16] = {};
        RefPtr<Texture> texture;
        int location = -1;
        unsigned type = 0;
    };

    explicit GLProgramState(GLProgram* program) : program_(program) {}
    Value& value(const std::string& name);
    void setNumbers(const std::string& name, const float* numbers, int count);
    void findLocations();

    RefPtr<GLProgram> program_;
    std::vector<Value> values_;
    unsigned linkNumber_ = 0;  // of the program, when the locations were found
};

}  // namespace engine
