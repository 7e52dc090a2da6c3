#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "zokCore/component/SingletonT.h"

namespace cc {

class InputStream;

// Translates the game's texts at the moment when they are shown. They are written in the source
// language everywhere, and are themselves the keys of their translations.
//
// Texts that are on the screen already stay as they are when the language changes.
class MultiLanguageManager : public SingletonT<MultiLanguageManager> {
public:
    // Where a text comes from. Each kind has translations of its own.
    enum InterpretDataType { kDesignTable, kUI, kThird, kFourth, kTypeCount };

    // Reads which languages there are; the source language becomes the current one.
    void initWithFile(const std::string& path);
    // Nothing happens for a language that the game does not have.
    void changeLanguageByTag(const std::string& tag);
    // Only reads the language's translations. Those of the last language stay when it has no file.
    void initAnotherLanguageDataWithTag(const std::string& tag);

    // The text itself when it has no translation.
    const std::string& getString(const std::string& text, int type, bool searchOtherTypes) const;
    // Whether the language that was read last translates the text.
    bool isStringExists(const std::string& text) const;
    // The current language's font in the place of one of the source language.
    const std::string& getCurrentLanguageFontPath(const std::string& fontPath) const;

    const std::string& getCurrentLanguageTag() const { return currentTag_; }
    // 0 is the source language, -1 none.
    int getCurrentLanguageIndex() const;
    std::vector<std::string> getExistLanguageTag() const;

private:
    // Null when the text has no translation of this type.
    const std::string* findTranslation(const std::string& text, int type) const;

    std::vector<std::string> tags_;  // the source language first
    std::string currentTag_;
    std::map<std::string, std::vector<std::string>> fonts_;  // by tag; all lists go together
    std::array<std::map<std::string, int>, kTypeCount> textIds_;
    std::array<std::map<int, std::string>, kTypeCount> translations_;
};

}  // namespace cc
