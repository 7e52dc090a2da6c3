/*
 * Builds program states from shader files and keeps two caches, one of source texts and one of
 * finished states. Both public ways of getting a state meet in `getOrCreate`, which looks for the
 * state, loads the texts, compiles them and stores the result if asked to. Texts are cached in any
 * case; failures are not, so the next request tries again.
 */
#include "zokCore/component/extension/ShaderManager.h"

#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/service/Files.h"

GLProgramState* ShaderManager::getOrCreateWithGLProgram(const std::string& fragment,
                                                        bool useCache) {
    return getOrCreate(fragment, GLProgram::vertexTextOf(GLProgram::kPositionTextureColorNoMvp),
                       fragment, useCache);
}

GLProgramState* ShaderManager::getOrCreateWithGLProgram(const std::string& vertex,
                                                        const std::string& fragment,
                                                        bool useCache) {
    // The key is both names joined in this order. The vertex text is loaded before the cache of
    // states is asked.
    return getOrCreate(vertex + fragment, loadSource(vertex), fragment, useCache);
}

GLProgramState* ShaderManager::getOrCreate(const std::string& key, const std::string& vertexSource,
                                           const std::string& fragment, bool useCache) {
    if (useCache && checkShaderGLProgramStateCached(key)) return getCachedGLProgramState(key);

    // `vertexSource` may refer to a text inside `shaderSources_`. It stays valid while this call
    // adds another, since a map does not move its entries.
    const std::string& fragmentSource = loadSource(fragment);
    if (vertexSource.empty() || fragmentSource.empty()) return nullptr;
    GLProgram* program = GLProgram::create(vertexSource, fragmentSource);
    if (!program) return nullptr;
    GLProgramState* state = GLProgramState::create(program);
    if (useCache) addShaderProgramState(key, state);
    return state;
}

void ShaderManager::initGLProgram(Sprite* sprite, const std::string& fragment) {
    // Uncached, so that the sprite has a state of its own and its uniforms do not show on others.
    if (GLProgramState* state = getOrCreateWithGLProgram(fragment, false)) {
        sprite->setGLProgramState(state);
    }
}

// --- the caches

const std::string& ShaderManager::loadSource(const std::string& name) {
    const auto known = shaderSources_.find(name);
    if (known != shaderSources_.end()) return known->second;

    static const std::string kMissing;
    std::string source = engine::Files::get().readText(name);
    if (source.empty()) {
        engine::log("there is no shader %s", name.c_str());
        // Not put into the map, so each further request reads the file and logs again.
        return kMissing;
    }
    return shaderSources_[name] = std::move(source);
}

std::string ShaderManager::getCachedShaderSource(const std::string& name) const {
    const auto known = shaderSources_.find(name);
    return known == shaderSources_.end() ? std::string() : known->second;
}

GLProgramState* ShaderManager::getCachedGLProgramState(const std::string& key) const {
    const auto known = programStates_.find(key);
    return known == programStates_.end() ? nullptr : known->second.get();
}
