/*
 * Turns texts into numbers and pieces, and converts frames, points and pictures for the screen.
 * The integer conversions share one stream reader, and the splitting that returns a list rests on
 * the one that appends. Times and points depend on the GlobleConfig singleton, so its frame rate
 * and design size must be set before they are used. The shorter screenShot makes a picture of the
 * window's size and leaves the drawing and saving to the other.
 */
#include "zokCore/component/Tools.h"

#include <sstream>

#include "core/Md5.h"
#include "core/ReplaceAll.h"
#include "core/Tools.h"
#include "engine/base/Value.h"
#include "engine/draw/RenderTexture.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "zokCore/component/GlobleConfig.h"
#include "zokCore/component/SingletonT.h"

namespace cc {

namespace {

template <class Number>
Number read(const std::string& text) {
    // "12abc" gives 12 and "abc" gives 0. A number too large for the type becomes its largest
    // value, so 99999999999 read as an int gives 2147483647.
    Number number = 0;
    std::istringstream(text) >> number;
    return number;
}

}  // namespace

int Tools::toInt(const std::string& text) {
    return read<int>(text);
}

unsigned Tools::toUInt(const std::string& text) {
    return read<unsigned>(text);
}

uint64_t Tools::toUInt64(const std::string& text) {
    return read<uint64_t>(text);
}

float Tools::toFloat(const std::string& text) {
    return engine::Value(text).toFloat();  // a stream refuses "42abc" on some phones
}

std::vector<int> Tools::toInts(const std::vector<std::string>& texts) {
    std::vector<int> numbers;
    for (const std::string& text : texts) numbers.push_back(toInt(text));
    return numbers;
}

std::vector<std::string> Tools::split(const std::string& text, const std::string& separators) {
    std::vector<std::string> pieces;
    split(text, separators, &pieces);
    return pieces;
}

void Tools::split(const std::string& text, const std::string& separators,
                  std::vector<std::string>* out) {
    // "a,b;;c" cut at ",;" gives "a", "b", an empty piece and "c".
    size_t start = 0;
    for (size_t end; (end = text.find_first_of(separators, start)) != std::string::npos;) {
        out->push_back(text.substr(start, end - start));
        start = end + 1;
    }
    // What follows the last separator is a piece too, so an empty text gives one empty piece.
    out->push_back(text.substr(start));
}

std::string Tools::splitS(std::string& text, const std::string& separators) {
    const size_t end = text.find_first_of(separators);
    // An empty result can also mean that the text began with a separator; only then has the text
    // become shorter.
    if (end == std::string::npos) return {};
    std::string piece = text.substr(0, end);
    text.erase(0, end + 1);
    return piece;
}

void Tools::replace_all(std::string& text, const std::string& from, const std::string& to) {
    zok::replaceAll(text, from, to);
}

std::string Tools::md5(const std::string& text) {
    return zok::md5(text);
}

std::string Tools::toTime(int frames, TimeShowType kind) {
    const auto& config = the<GlobleConfig>();
    // Both divisors and frames are whole, so part of a second is dropped: 150 frames at 60 give 2
    // seconds. The rate must be at least 1, or the cast makes it 0.
    return zok::Tools::toTimeHMS(frames / static_cast<int>(config.framesPerSecond), kind);
}

Vec2 Tools::ConvertPointToGL(Vec2 point) {
    const auto& config = the<GlobleConfig>();
    // With a height of 480, y 100 becomes 380, and 380 becomes 100 again; this is why the same
    // method serves both directions.
    return {point.x, config.designResolutionSize.height - point.y};
}

engine::RenderTexture* Tools::screenShot(bool save, const ScreenShotCallback& callback, Node* node,
                                         int) {
    const Size window = engine::Director::get().getWinSize();
    auto* texture = engine::RenderTexture::create(static_cast<int>(window.width),
                                                  static_cast<int>(window.height));
    // The picture is returned even when saving it fails and the callback stays silent.
    screenShot(texture, save, callback, node);
    return texture;
}

void Tools::screenShot(engine::RenderTexture* texture, bool save,
                       const ScreenShotCallback& callback, Node* node) {
    // A picture passed in by the caller may still hold an earlier drawing.
    texture->clear();
    texture->draw(node ? node : engine::Director::get().getRunningScene());

    std::string file;
    if (save) {
        // Counts through the whole process and begins at 1 again in the next. It goes up before
        // the file is written, so a failed save uses up its number.
        static int number = 0;
        file = engine::formatText("ScreenShot_%04d.png", ++number);
        if (!texture->savePng(file)) return;
    }
    // Without saving, the file name passed on is empty.
    if (callback) callback(texture, file);
}

}  // namespace cc
