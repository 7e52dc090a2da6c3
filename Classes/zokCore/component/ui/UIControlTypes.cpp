#include "zokCore/component/ui/UIControlTypes.h"

#include <algorithm>
#include <cstring>

#include "zokCore/component/UIManager.h"

namespace cc {

namespace {

using Fields = std::vector<UIControlField>;

constexpr auto kText = UIControlField::kText;
constexpr auto kInt = UIControlField::kInt;
constexpr auto kUInt = UIControlField::kUInt;
constexpr auto kFloat = UIControlField::kFloat;

constexpr UIControlField kAnchor{"anchor", kInt, "0"};
constexpr UIControlField kEnter{"enterAction", kInt, "-1"};
constexpr UIControlField kOut{"outAction", kInt, "-1"};

}  // namespace

const std::vector<UIControlType>& uiControlTypes() {
    static const std::vector<UIControlType> kTypes = {
        {"animationBox",
         {kAnchor,
          kEnter,
          kOut,
          {"background", kUInt, "0"},
          {"touchMode", kInt, "0"},
          {"outsideAction", kInt, "-1"},
          {"playState", kInt, "0"},
          {"wholeScreen", kInt, "0"},
          {"localised", kInt, "0"}}},
        {"button",
         {kAnchor,
          kEnter,
          kOut,
          {"pressAction", kInt, "-1"},
          {"releaseAction", kInt, "-1"},
          {"multiTouch", kInt, "0"},
          {"controlState", kInt, "-1"},
          {"clickAction", kInt, "-1"},
          {"swallowTouches", kInt, "1"},
          {"pressLook", kInt, "0"},
          {"localised", kInt, "0"}}},
        {"label",
         {kAnchor,
          kEnter,
          kOut,
          {"text", kText, ""},
          {"font", kText, ""},
          {"fontSize", kInt, "12"},
          {"colour", kUInt, "0xFFFFFFFF"},
          {"bold", kInt, "0"},
          {"italic", kInt, "0"},
          {"glow", kInt, "0"},
          {"glowColour", kUInt, "0"},
          {"outline", kInt, "0"},
          {"outlineColour", kUInt, "0"},
          {"outlineSize", kInt, "0"},
          {"shadow", kInt, "0"},
          {"shadowColour", kUInt, "0"},
          {"shadowX", kInt, "0"},
          {"shadowY", kInt, "0"},
          {"shadowBlur", kInt, "0"},
          {"strikeThrough", kInt, "0"},
          {"underline", kInt, "0"},
          {"wrap", kInt, "0"},
          {"kerning", kFloat, "0"},
          {"lineSpacing", kFloat, "0"},
          {"systemFont", kInt, "0"},
          {"shrink", kInt, "0"}}},
        {"bitmapLabel",
         {kAnchor,
          kEnter,
          kOut,
          {"text", kText, ""},
          {"font", kText, ""},
          {"fontSize", kInt, "12"},
          {"colour", kUInt, "0xFFFFFFFF"},
          {"italic", kInt, "0"},
          {"shadow", kInt, "0"},
          {"shadowColour", kUInt, "0"},
          {"shadowX", kInt, "0"},
          {"shadowY", kInt, "0"},
          {"shadowBlur", kInt, "0"},
          {"strikeThrough", kInt, "0"},
          {"underline", kInt, "0"},
          {"wrap", kInt, "0"},
          {"kerning", kFloat, "0"},
          {"lineSpacing", kFloat, "0"},
          {"rollingFrames", kInt, "0"},
          {"rollingSound", kText, ""},
          {"rollingSoundInterval", kInt, "-1"},
          {"unused1", kFloat, "0"},
          {"unused2", kFloat, "0"}}},
        {"bar",
         {kAnchor,
          kEnter,
          kOut,
          {"picture", kText, ""},
          {"percent", kInt, "0"},
          {"colour", kUInt, "0xFFFFFFFF"},
          {"direction", kInt, "0"},
          {"offsetX", kInt, "0"},
          {"offsetY", kInt, "0"},
          {"trail", kInt, "0"},
          {"trailPicture", kText, ""},
          {"trailColour", kUInt, "0"},
          {"trailSpeed", kInt, "0"},
          {"decorationBelow", kInt, "0"},
          {"radial", kInt, "0"},
          {"unused1", kFloat, "0"},
          {"unused2", kFloat, "0"},
          {"capInsets", kText, ""}}},
        {"checkBox",
         {kAnchor,
          kEnter,
          kOut,
          {"checked", kInt, "0"},
          {"checkAction", kInt, "-1"},
          {"uncheckAction", kInt, "-1"},
          {"touchEnabled", kInt, "1"},
          {"displayMode", kInt, "0"}}},
        {"checkBoxGroup", {kAnchor, kEnter, kOut, {"boxes", kText, ""}}},
        {"layerGroup",
         {kAnchor,
          kEnter,
          kOut,
          {"boxes", kText, ""},
          {"layers", kText, ""},
          {"layersBehind", kInt, "0"},
          {"hiddenDepth", kInt, "0"}}},
        {"list",
         {kAnchor,
          kEnter,
          kOut,
          {"direction", kInt, "1"},
          {"bounce", kInt, "1"},
          {"gravity", kInt, "0"},
          {"margin", kFloat, "0"},
          {"inertia", kInt, "1"},
          {"magnet", kInt, "0"},
          {"scrollBar", kInt, "0"},
          {"scrollBarX", kInt, "0"},
          {"scrollBarY", kInt, "0"},
          {"adaptScreen", kInt, "2"}}},
        {"skillButton",
         {kAnchor,
          kEnter,
          kOut,
          {"pressAction", kInt, "-1"},
          {"releaseAction", kInt, "-1"},
          {"multiTouch", kInt, "0"},
          {"controlState", kInt, "-1"},
          {"clickAction", kInt, "-1"},
          {"swallowTouches", kInt, "1"},
          {"coolDownFont", kText, ""},
          {"unused", kInt, "0"},
          {"coolDownColour", kUInt, "0xFFFFFFFF"},
          {"skill", kInt, "0"}}},
        {"joystick", {{"unused", kInt, "0"}, kEnter, kOut, {"controlState", kInt, "-1"}}},
        {"slider",
         {kAnchor,
          kEnter,
          kOut,
          {"picture", kText, ""},
          {"colour", kUInt, "0xFFFFFFFF"},
          {"progressPicture", kText, ""},
          {"ballPicture", kText, ""},
          {"percent", kInt, "0"},
          {"maximum", kInt, "100"}}},
        {"richText",
         {kAnchor,
          kEnter,
          kOut,
          {"text", kText, ""},
          {"oneLine", kInt, "0"},
          {"font", kText, ""},
          {"colour", kUInt, "0xFFFFFFFF"},
          {"fontSize", kFloat, "12"},
          {"lineSpacing", kFloat, "0"},
          {"scrollable", kInt, "0"}}},
        {"editBox",
         {kAnchor,
          kEnter,
          kOut,
          {"picture", kText, ""},
          {"text", kText, ""},
          {"hint", kText, ""},
          {"colour", kUInt, "0xFFFFFFFF"},
          {"hintColour", kUInt, "0xFFFFFFFF"},
          {"fontSize", kInt, "12"},
          {"hintFontSize", kInt, "12"},
          {"maximumLength", kInt, "0"},
          {"inputMode", kInt, "0"},
          {"inputFlag", kInt, "0"},
          {"returnKey", kInt, "0"}}},
        {"buttonStick",
         {{"unused", kInt, "0"},
          kEnter,
          kOut,
          {"controlState", kInt, "-1"},
          {"zone1", kFloat, "0"},
          {"zone2", kFloat, "0"},
          {"zone3", kFloat, "0"},
          {"zone4", kFloat, "0"},
          {"zone5", kFloat, "0"},
          {"zone6", kFloat, "0"},
          {"zone7", kFloat, "0"},
          {"zone8", kFloat, "0"},
          {"zone9", kFloat, "0"},
          {"zone10", kFloat, "0"},
          {"zone11", kFloat, "0"},
          {"zone12", kFloat, "0"}}},
        {"flowPanel",
         {kEnter,
          kOut,
          {"gapX", kFloat, "0"},
          {"gapY", kFloat, "0"},
          {"rowAlignment", kInt, "0"},
          {"alignmentInRow", kInt, "0"},
          {"blockAlignment", kInt, "0"}}},
        {"shrinkGroup",
         {kEnter,
          kOut,
          {"toggle", kText, ""},
          {"children", kText, ""},
          {"level", kInt, "-1"},
          {"duration", kFloat, "0"},
          {"shrinkPoint", kText, ""}}},
        {"particleBox",
         {kEnter,
          kOut,
          {"delay", kFloat, "0"},
          {"particles", kText, ""},
          {"autoRemove", kInt, "1"},
          {"positionType", kInt, "0"}}},
        {"nineSliceBox",
         {kEnter,
          kOut,
          {"picture", kText, ""},
          {"insetLeft", kFloat, "0"},
          {"insetRight", kFloat, "0"},
          {"insetTop", kFloat, "0"},
          {"insetBottom", kFloat, "0"},
          {"background", kUInt, "0"},
          {"touchMode", kInt, "0"},
          {"outsideAction", kInt, "-1"}}},
        {"videoBox",
         {{"sourceType", kInt, "0"},
          {"source", kText, ""},
          {"loop", kInt, "0"},
          kEnter,
          kOut,
          {"finishAction", kInt, "-1"}}},
        {"clipBox",
         {{"alphaThreshold", kFloat, "0"},
          {"stencilColour", kUInt, "0"},
          kEnter,
          kOut,
          {"stencilPicture", kText, ""},
          {"inverted", kInt, "0"}}},
        {"relativeBox", {kEnter, kOut, {"placement", kInt, "1"}}},
        {"tiledPicture",
         {kEnter,
          kOut,
          {"picture", kText, ""},
          {"wrapX", kInt, "0"},
          {"wrapY", kInt, "0"},
          {"borderColour", kUInt, "0"}}},
        {"tabGroup",
         {kEnter,
          kOut,
          {"tabs", kInt, "1"},
          {"picture", kText, ""},
          {"selectedPicture", kText, ""},
          {"selected", kInt, "0"},
          {"selectedWidth", kInt, "0"},
          {"icons", kText, ""},
          {"iconX", kFloat, "0"},
          {"iconY", kFloat, "0"},
          {"selectedIconX", kFloat, "0"},
          {"selectedIconY", kFloat, "0"},
          {"iconDuration", kFloat, "0"},
          {"iconEase", kInt, "0"},
          {"texts", kText, ""},
          {"labelStyle", kText, ""},
          {"labelX", kFloat, "0"},
          {"labelY", kFloat, "0"},
          {"labelVisibility", kInt, "0"},
          {"duration", kFloat, "0"},
          {"ease", kInt, "0"},
          {"pages", kText, ""},
          {"hiddenPagesBehind", kInt, "0"},
          {"pageDepth", kInt, "0"},
          {"touchDuringChange", kInt, "0"},
          {"unused", kInt, "0"},
          {"changeAction", kInt, "-1"},
          {"lockedPicture", kText, ""},
          {"locked", kText, ""},
          {"lockedIconX", kFloat, "0"},
          {"lockedIconY", kFloat, "0"},
          {"background", kText, ""},
          {"backgroundEase", kInt, "0"},
          {"pageActions", kText, ""}}},
    };
    return kTypes;
}

int uiControlTypeId(const std::string& name) {
    const auto& types = uiControlTypes();
    const auto found = std::find_if(types.begin(), types.end(),
                                    [&](const UIControlType& type) { return name == type.name; });
    return found == types.end() ? -1 : static_cast<int>(found - types.begin());
}

int UIControlValues::place(const char* field) const {
    const auto type = static_cast<size_t>(record_.typeIndex);
    if (type >= uiControlTypes().size()) return -1;

    const Fields& fields = uiControlTypes()[type].fields;
    const auto found = std::find_if(fields.begin(), fields.end(), [=](const UIControlField& each) {
        return !std::strcmp(each.name, field);
    });
    const auto place = static_cast<size_t>(found - fields.begin());
    return place < record_.valueIndices.size() ? record_.valueIndices[place] : -1;
}

int UIControlValues::getInt(const char* field) const {
    return UIManager::getInstance().getControlIntDataByFindIndex(place(field));
}

unsigned UIControlValues::getUInt(const char* field) const {
    return UIManager::getInstance().getControlUIntDataByFindIndex(place(field));
}

engine::Color4B UIControlValues::getColor(const char* field) const {
    const unsigned argb = getUInt(field);
    const auto channel = [argb](int shift) { return static_cast<uint8_t>(argb >> shift); };
    return {channel(16), channel(8), channel(0), channel(24)};
}

float UIControlValues::getFloat(const char* field) const {
    return UIManager::getInstance().getControlFloatDataByFindIndex(place(field));
}

const std::string& UIControlValues::getString(const char* field) const {
    return UIManager::getInstance().getControlStringDataByFindIndex(place(field));
}

}  // namespace cc
