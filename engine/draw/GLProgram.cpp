/*
 * Builds shader programs and keeps the uniform values that go with them. A GLProgram compiles,
 * links and lists its uniforms; a GLProgramState holds values by name for one program and sends
 * them in apply. The two are tied by a link number: when the program has been linked again, the
 * state sees another number and looks up its locations anew. Programs made by getShared are kept
 * by name for the whole run.
 */
#include "engine/draw/GLProgram.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <map>

#include "engine/base/Log.h"

namespace engine {

namespace {

constexpr const char* kVertexText = R"(
uniform mat4 u_matrix;
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
varying vec4 v_color;
varying highp vec2 v_texCoord;

void main() {
    gl_Position = u_matrix * a_position;
    v_color = a_color;
    v_texCoord = a_texCoord;
}
)";

constexpr const char* kFragmentBody = R"(
void main() {
    gl_FragColor = texture2D(u_texture, v_texCoord) * v_color;
}
)";

// 0, with a log line, when it does not compile.
GLuint compile(GLenum kind, const std::string& text) {
    // The caller owns the shader and has to delete it.
    const GLuint shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled) return shader;

    char message[1024] = "";
    glGetShaderInfoLog(shader, sizeof message, nullptr, message);
    log("%s shader does not compile: %s", kind == GL_VERTEX_SHADER ? "vertex" : "fragment",
        message);
    glDeleteShader(shader);
    return 0;
}

}  // namespace

// Colours too have the high precision: a software renderer would convert to the low one and back.
const char* const GLProgram::kFragmentHead = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
precision highp sampler2D;
#else
precision mediump float;
#endif
uniform sampler2D u_texture;
varying vec4 v_color;
varying vec2 v_texCoord;
)";

// --- program

GLProgram::GLProgram(std::string vertexText, std::string fragmentText)
    : vertexText_(std::move(vertexText)), fragmentText_(std::move(fragmentText)) {}

GLProgram* GLProgram::create(const std::string& vertexText, const std::string& fragmentText) {
    auto* program = autoreleased(new GLProgram(vertexText, fragmentText));
    // Without a context nothing can be compiled, so the program is handed out unlinked. With one,
    // a failed link gives null.
    return !hasGLContext() || program->link() ? program : nullptr;
}

GLProgram::~GLProgram() {
    if (name_) glDeleteProgram(name_);
}

void GLProgram::forgetNames() {
    // The number may belong to another program in the next context, and the destructor would
    // delete that one.
    name_ = 0;
}

bool GLProgram::link() {
    const GLuint vertexShader = compile(GL_VERTEX_SHADER, vertexText_);
    const GLuint fragmentShader = compile(GL_FRAGMENT_SHADER, fragmentText_);
    GLint linked = 0;
    if (vertexShader && fragmentShader) {
        name_ = glCreateProgram();
        glAttachShader(name_, vertexShader);
        glAttachShader(name_, fragmentShader);
        // Locations given here take effect only at the next link, so they must come before it.
        // Binding a name that the shader lacks, as the built-in one lacks a_color2, is no error.
        glBindAttribLocation(name_, kPosition, "a_position");
        glBindAttribLocation(name_, kColor, "a_color");
        glBindAttribLocation(name_, kTexCoord, "a_texCoord");
        glBindAttribLocation(name_, kColor2, "a_color2");
        glLinkProgram(name_);
        glGetProgramiv(name_, GL_LINK_STATUS, &linked);
        if (!linked) {
            char message[1024] = "";
            glGetProgramInfoLog(name_, sizeof message, nullptr, message);
            log("shaders do not fit together: %s", message);
            glDeleteProgram(name_);
            // Keeps the destructor from deleting the same name once more.
            name_ = 0;
        }
    }
    // Attached shaders live on until their program is deleted. A shader that did not compile is 0,
    // which GL ignores here.
    glDeleteShader(vertexShader);
    glDeleteShader(fragmentShader);
    if (linked) readUniforms();
    return linked;
}

void GLProgram::readUniforms() {
    // Tells every state of this program that its locations are out of date.
    ++linkNumber_;
    uniforms_.clear();
    matrixLocation_ = glGetUniformLocation(name_, "u_matrix");
    GLint count = 0;
    glGetProgramiv(name_, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        char name[256] = "";
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(name_, GLuint(i), sizeof name, nullptr, &size, &type, name);
        // The index in the list of active uniforms is not the location, which has to be asked for
        // by name.
        const int location = glGetUniformLocation(name_, name);
        // The node's picture is always the first unit, which is the value after linking.
        if (location == matrixLocation_ || name == std::string("u_texture")) continue;
        uniforms_.push_back({name, location, type});
    }
}

void GLProgram::use(const float matrix[16]) {
    // Uniform calls go to the program in use, so this precedes the matrix here and the values in
    // GLProgramState::apply.
    glUseProgram(name_);
    glUniformMatrix4fv(matrixLocation_, 1, GL_FALSE, matrix);
}

GLProgram* GLProgram::getByName(const std::string& name) {
    return vertexTextOf(name) ? getShared(name, kFragmentBody) : nullptr;
}

// The name alone decides: a later call with the same name gets the first program, whatever body it
// passes. A program that could not be made leaves null in the map, so the next call tries again.
GLProgram* GLProgram::getShared(const std::string& name, const std::string& fragmentBody) {
    static auto* programs = new std::map<std::string, RefPtr<GLProgram>>;
    RefPtr<GLProgram>& program = (*programs)[name];
    if (!program) program = create(kVertexText, kFragmentHead + fragmentBody);
    return program.get();
}

const char* GLProgram::vertexTextOf(const std::string& builtInName) {
    return builtInName == kPositionTextureColorNoMvp ? kVertexText : nullptr;
}

// --- state

GLProgramState* GLProgramState::create(GLProgram* program) {
    // Passes a null program on as a null state, so a failed getShared can be handed in directly.
    return program ? autoreleased(new GLProgramState(program)) : nullptr;
}

GLProgramState* GLProgramState::clone() const {
    GLProgramState* copy = create(program_.get());
    // The program is shared, the values are not: setting one on the copy leaves this state as it
    // is.
    copy->values_ = values_;
    return copy;
}

// Finds the value of that name or adds one.
GLProgramState::Value& GLProgramState::value(const std::string& name) {
    for (Value& value : values_) {
        if (value.name == name) return value;
    }
    // A new value has no location yet; the 0 makes the next apply look for it.
    linkNumber_ = 0;
    values_.emplace_back();
    values_.back().name = name;
    return values_.back();
}

void GLProgramState::setNumbers(const std::string& name, const float* numbers, int count) {
    // Replaces only the first numbers; those behind them stay as they were.
    std::copy(numbers, numbers + count, value(name).numbers);
}

void GLProgramState::setUniformInt(const std::string& name, int value) {
    // Kept as a float and turned back in apply, which is exact for whole numbers up to 16777216.
    setUniformFloat(name, float(value));
}

void GLProgramState::setUniformFloat(const std::string& name, float value) {
    setNumbers(name, &value, 1);
}

void GLProgramState::setUniformVec2(const std::string& name, Vec2 value) {
    const float numbers[] = {value.x, value.y};
    setNumbers(name, numbers, 2);
}

void GLProgramState::setUniformVec3(const std::string& name, Vec3 value) {
    const float numbers[] = {value.x, value.y, value.z};
    setNumbers(name, numbers, 3);
}

void GLProgramState::setUniformVec4(const std::string& name, float x, float y, float z, float w) {
    const float numbers[] = {x, y, z, w};
    setNumbers(name, numbers, 4);
}

void GLProgramState::setUniformMat4(const std::string& name, const float matrix[16]) {
    setNumbers(name, matrix, 16);
}

void GLProgramState::setUniformTexture(const std::string& name, Texture* texture) {
    value(name).texture = texture;
}

// Matches values and uniforms by name. A value whose name the program does not use gets -1 and is
// skipped in apply, but stays for a later link that may have it.
void GLProgramState::findLocations() {
    // Uniforms that nobody set get a value too: another state of the program may have left one.
    for (const GLProgram::Uniform& uniform : program_->uniforms_) value(uniform.name);
    for (Value& value : values_) {
        value.location = -1;
        for (const GLProgram::Uniform& uniform : program_->uniforms_) {
            if (uniform.name != value.name) continue;
            value.location = uniform.location;
            value.type = uniform.type;
        }
    }
    // Has to come last, since value sets the number to 0 whenever it adds a name.
    linkNumber_ = program_->linkNumber_;
}

void GLProgramState::apply(const float matrix[16]) {
    program_->use(matrix);
    if (linkNumber_ != program_->linkNumber_) findLocations();

    int unit = 0;
    for (const Value& value : values_) {
        if (value.location < 0) continue;
        // The type in the shader decides what is sent, not the setter that was called.
        switch (value.type) {
            case GL_FLOAT:
                glUniform1fv(value.location, 1, value.numbers);
                break;
            case GL_FLOAT_VEC2:
                glUniform2fv(value.location, 1, value.numbers);
                break;
            case GL_FLOAT_VEC3:
                glUniform3fv(value.location, 1, value.numbers);
                break;
            case GL_FLOAT_VEC4:
                glUniform4fv(value.location, 1, value.numbers);
                break;
            case GL_FLOAT_MAT4:
                glUniformMatrix4fv(value.location, 1, GL_FALSE, value.numbers);
                break;
            case GL_INT:
            case GL_BOOL:
                glUniform1i(value.location, int(value.numbers[0]));
                break;
            case GL_SAMPLER_2D:
                // Counts up before use, so two textures take units 1 and 2 and unit 0 is left to
                // the node's picture.
                glActiveTexture(GLenum(GL_TEXTURE0 + ++unit));
                glBindTexture(GL_TEXTURE_2D, value.texture ? value.texture->getName() : 0);
                glUniform1i(value.location, unit);
                break;
        }
    }
    // Later calls that bind a texture expect the first unit to be active.
    if (unit > 0) glActiveTexture(GL_TEXTURE0);
}

}  // namespace engine
