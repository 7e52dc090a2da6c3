#include "tools/assetc/sounds/Sounds.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstring>
#include <memory>

#include "tools/assetc/base/Text.h"
#include "tools/assetc/sounds/Synthesizer.h"

extern char** environ;

namespace assetc {

namespace {

constexpr const char* kInstruments = "instruments";

// Gives the first line of what it complains of; none when it has succeeded.
std::string run(const std::vector<std::string>& command) {
    std::vector<char*> arguments;
    for (const std::string& word : command) arguments.push_back(const_cast<char*>(word.c_str()));
    arguments.push_back(nullptr);

    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) return "no pipe is left";
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDERR_FILENO);
    pid_t process = 0;
    const int error =
        posix_spawnp(&process, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);

    std::string complaint;
    char buffer[256];
    for (ssize_t size; (size = read(ends[0], buffer, sizeof buffer)) > 0;) {
        complaint.append(buffer, static_cast<size_t>(size));
    }
    close(ends[0]);
    if (error != 0) return std::strerror(error);
    int status = 0;
    waitpid(process, &status, 0);
    if (status != 0 && complaint.empty()) return "it broke off";
    return complaint.substr(0, complaint.find('\n'));
}

// Encodes with sox, which also adds the room ("effects" of the recipe) and brings the loudest
// moment to the "level". What has none is raised to the full, with a little room for what MP3 adds.
void encode(const Sound& sound, const Json& recipe, const std::string& path, Problems& problems) {
    const auto& root = recipe.root();
    const bool loop = yes(recipe, root, "loop", problems);
    const std::string effects = text(recipe, root, "effects", problems);
    const int level = number(recipe, root, "level", loop ? -4 : -2, problems);
    if (level > 0) problems.add(recipe.placeOf(root), "a \"level\" above 0 would crackle");
    if (sound.samples.empty()) return;

    const std::string raw = path + ".raw";
    std::string samples(reinterpret_cast<const char*>(sound.samples.data()),
                        sound.samples.size() * sizeof(float));
    // The second round already has the echo of the first, so the loop has no seam.
    if (!writeText(raw, loop ? samples + samples : samples)) {
        return problems.addUnwritten(raw);
    }

    std::vector<std::string> command = {"sox", "-V1", "-t", "raw", "-r", "44100", "-e",  "float",
                                        "-b",  "32",  "-c", "2",   raw,  "-C",    "112", path};
    for (const std::string& word : parts(effects, ' ')) command.push_back(word);
    if (loop) {
        const std::string frames = std::to_string(sound.samples.size() / 2) + "s";
        command.insert(command.end(), {"trim", frames, frames});
    }
    command.insert(command.end(), {"norm", std::to_string(level)});
    // On a full disk it says so, and ends as if it had succeeded.
    const std::string complaint = run(command);
    if (!complaint.empty()) {
        problems.add({recipe.name(), 0}, "sox cannot make the sound: " + complaint);
        std::remove(path.c_str());
    }
    std::remove(raw.c_str());
}

// Runs beside others, so it collects its problems by itself.
void make(const Json& recipe, const Instruments& instruments, const std::string& path,
          Problems& problems) {
    Problems own;
    encode(play(recipe, instruments, own), recipe, path, own);
    problems.add(own);
}

}  // namespace

void makeSounds(Workshop& workshop) {
    const std::string folder = workshop.sources + "/sounds";
    const std::string instrumentPath = folder + "/" + kInstruments + ".json";
    const std::string instrumentText = readText(instrumentPath);
    const Instruments instruments =
        readInstruments(Json(instrumentPath, instrumentText, workshop.problems), workshop.problems);

    std::vector<std::string> numbered;
    std::vector<Output::Product> products;
    for (const std::string& path : filesIn(folder, ".json")) {
        const std::string name = baseName(path);
        if (name == kInstruments) continue;
        const std::string recipe = readText(path);
        const auto json = std::make_shared<const Json>(path, recipe, workshop.problems);
        std::string file = text(*json, json->root(), "file", workshop.problems);
        if (file.empty()) {
            workshop.names.add("sound", name, static_cast<int>(numbered.size()), {path, 0});
            numbered.push_back(name + ".mp3");
            file = "sounds/" + numbered.back();
        }
        products.push_back(
            {file, recipe + instrumentText, [&workshop, &instruments, json](const std::string& to) {
                 make(*json, instruments, to, workshop.problems);
             }});
    }
    workshop.output.makeOnce(products);
    workshop.output.write("Scene/music.bin", [&](zok::DataOutputStreamEx& out) {
        out.writeShort(static_cast<int>(numbered.size()));
        for (const std::string& file : numbered) out.writeUTF(file);
    });
}

}  // namespace assetc
