/*
 * Turns the program's arguments into LaunchOptions by way of one table, which also feeds the help
 * text. parse looks each argument up, passes the following one to the entry's read function if the
 * entry takes a value, and gives up with the help at the first that is unknown or refused.
 */
#include "engine/app/LaunchOptions.h"

namespace engine {

namespace {

bool readSize(LaunchOptions& options, const std::string& text) {
    int width = 0, height = 0;
    char rest = 0;
    // The %c is there to catch leftovers: "480x854" fills two fields, "480x854px" three and is
    // refused. Five digits at most keep the numbers well inside an int. Zero and negative sizes
    // fail below, after the options were changed, which does no harm because parse then drops
    // them.
    if (std::sscanf(text.c_str(), "%5dx%5d%c", &width, &height, &rest) != 2) return false;
    options.frameSize = {float(width), float(height)};
    options.hasFrameSize = true;
    return width > 0 && height > 0;
}

bool readDelay(LaunchOptions& options, const std::string& text) {
    char rest = 0;
    return std::sscanf(text.c_str(), "%lf%c", &options.scriptDelay, &rest) == 1;
}

// The field is a template argument so that each instance is a plain function that fits
// Option::read.
template <std::string LaunchOptions::*field>
bool readText(LaunchOptions& options, const std::string& text) {
    options.*field = text;
    return !text.empty();
}

struct Option {
    const char* name;
    const char* value;  // what it is called in the help; null when there is none
    const char* help;
    bool (*read)(LaunchOptions&, const std::string& value);
};

const Option kOptions[] = {
    {"--size", "WxH", "the frame in pixels, by default 480x854 or larger", readSize},
    {"--save", "DIR", "go on from what the game saved in DIR, and save there",
     readText<&LaunchOptions::writableFolder>},
    {"--script", "FILE", "run a script without a display, as fast as possible",
     readText<&LaunchOptions::script>},
    {"--shots", "DIR", "where the script's pictures go", readText<&LaunchOptions::shotFolder>},
    {"--later", "SECONDS", "the script's clock begins so much later", readDelay},
    {"--assets", "DIR", "the compiled assets", readText<&LaunchOptions::assetFolder>},
    {"--digit-keys", nullptr, "the keys 0 to 9 reach the game",
     [](LaunchOptions& options, const std::string&) { return options.digitKeys = true; }},
    {"--help", nullptr, "show this list",
     [](LaunchOptions& options, const std::string&) { return options.help = true; }},
};

const Option* findOption(const std::string& name) {
    for (const Option& option : kOptions) {
        if (name == option.name) return &option;
    }
    return nullptr;
}

}  // namespace

void LaunchOptions::printHelp(std::FILE* file) {
    std::fputs("Options:\n", file);
    for (const Option& option : kOptions) {
        const std::string left =
            option.name + std::string(option.value ? " " : "") + (option.value ? option.value : "");
        // The 15 columns just hold the longest entry, "--later SECONDS".
        std::fprintf(file, "  %-15s %s\n", left.c_str(), option.help);
    }
    std::fflush(file);
}

std::optional<LaunchOptions> LaunchOptions::parse(const std::vector<std::string>& arguments) {
    LaunchOptions options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const Option* option = findOption(arguments[i]);
        const bool hasValue = option && option->value;
        // A value missing at the end of the line becomes an empty text, which every reader of a
        // value refuses. So parse needs no check of its own for it.
        const std::string value = hasValue && i + 1 < arguments.size() ? arguments[i + 1] : "";
        if (!option || !option->read(options, value)) {
            std::fprintf(stderr, "cannot use \"%s\". ", arguments[i].c_str());
            printHelp(stderr);
            return {};
        }
        // Steps over the value, which would otherwise be looked up as an option.
        if (hasValue) ++i;
    }
    return options;
}

}  // namespace engine
