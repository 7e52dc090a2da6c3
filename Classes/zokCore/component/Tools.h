#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <type_traits>
#include <vector>

#include "core/EngineNames.h"
#include "engine/base/Format.h"

namespace engine {
class RenderTexture;
}

namespace cc {

// The framework's small helpers for texts, numbers and places.
class Tools {
public:
    // As in `zok::Tools`.
    using TimeShowType = int;
    // Texts have any size; request bodies are still written with one.
    using FormatSize = int;

    // --- numbers and texts

    // The number at the start of a text, spaces skipped; 0 when there is none.
    static int toInt(const std::string& text);
    static unsigned toUInt(const std::string& text);
    static uint64_t toUInt64(const std::string& text);
    static float toFloat(const std::string& text);
    static std::vector<int> toInts(const std::vector<std::string>& texts);

    // Six digits of a decimal number; 1 or 0 for a truth.
    template <class T>
    static std::string toString(T value) {
        if constexpr (std::is_floating_point_v<T>) {
            return engine::formatText("%g", static_cast<double>(value));
        } else {
            return std::to_string(value);
        }
    }

    // Text from outside is always an argument, never the format.
    template <class... Args>
    static std::string string_format(const std::string& format, Args... args) {
        return engine::formatText(format.c_str(), args...);
    }
    template <class... Args>
    static std::string format(const std::string& format, FormatSize, Args... args) {
        return engine::formatText(format.c_str(), args...);
    }

    // --- cutting and replacing. Every character of `separators` separates.

    // Empty pieces stay, so there is always at least one.
    static std::vector<std::string> split(const std::string& text, const std::string& separators);
    // Appends them.
    static void split(const std::string& text, const std::string& separators,
                      std::vector<std::string>* out);
    // Takes the first piece and its separator away from the text. Without a separator the piece is
    // empty and the text stays.
    static std::string splitS(std::string& text, const std::string& separators);
    // One such piece for each of the separators, then the rest.
    template <class... Separators>
    static std::vector<std::string> splitByMultiSeparator(std::string text,
                                                          const Separators&... separators) {
        std::vector<std::string> pieces;
        (pieces.push_back(splitS(text, separators)), ...);
        pieces.push_back(std::move(text));
        return pieces;
    }
    // Goes on until none is left; see `zok::replaceAll`.
    static void replace_all(std::string& text, const std::string& from, const std::string& to);
    static std::string md5(const std::string& text);

    // --- what the screen shows

    // A clock text for a count of frames.
    static std::string toTime(int frames, TimeShowType kind);
    // From the editors' points, which count from the top, to the engine's, and back.
    static Vec2 ConvertPointToGL(Vec2 point);
    static Vec2 ConvertPointFromGL(Vec2 point) { return ConvertPointToGL(point); }

    using ScreenShotCallback = std::function<void(engine::RenderTexture*, const std::string& file)>;
    // Draws a node, or the running scene when there is none, into a new picture of the window's
    // size. Pictures have four channels of 8 bits, whatever format is asked for. To save it means
    // to write the next "ScreenShot_0001.png" into the player's folder; the function then hears of
    // it with the file's name, and not at all when that fails.
    static engine::RenderTexture* screenShot(bool save, const ScreenShotCallback& callback,
                                             Node* node, int pixelFormat);
    // Into the given picture.
    static void screenShot(engine::RenderTexture* texture, bool save,
                           const ScreenShotCallback& callback, Node* node);
};

}  // namespace cc
