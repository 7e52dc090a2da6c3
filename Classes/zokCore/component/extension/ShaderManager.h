#pragma once

#include <map>
#include <string>

#include "core/EngineNames.h"
#include "engine/draw/GLProgram.h"

// Builds programs from shader files. `GLProgram` says what their texts have to declare. Reached
// through `SingletonT`.
class ShaderManager {
public:
    // With the engine's own vertex shader, which suits every sprite. Null when the file is missing
    // or does not compile. From the cache everybody gets the same state, and so the same uniforms.
    GLProgramState* getOrCreateWithGLProgram(const std::string& fragment, bool useCache);
    GLProgramState* getOrCreateWithGLProgram(const std::string& vertex, const std::string& fragment,
                                             bool useCache);
    // A sprite keeps its program when there is no such shader.
    void initGLProgram(Sprite* sprite, const std::string& fragment);

    // --- the caches: texts by file, and states by the names of their files in a row

    bool checkShaderSourceCached(const std::string& name) const {
        return shaderSources_.count(name) > 0;
    }
    std::string getCachedShaderSource(const std::string& name) const;
    void addShaderSource(const std::string& name, const std::string& source) {
        shaderSources_[name] = source;
    }
    bool checkShaderGLProgramStateCached(const std::string& key) const {
        return programStates_.count(key) > 0;
    }
    GLProgramState* getCachedGLProgramState(const std::string& key) const;
    void addShaderProgramState(const std::string& key, GLProgramState* state) {
        programStates_[key] = state;
    }

private:
    GLProgramState* getOrCreate(const std::string& key, const std::string& vertexSource,
                                const std::string& fragment, bool useCache);
    // Empty for a missing file.
    const std::string& loadSource(const std::string& name);

    std::map<std::string, std::string> shaderSources_;
    std::map<std::string, RefPtr<GLProgramState>> programStates_;
};
