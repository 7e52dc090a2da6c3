#pragma once

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>

#include "TempFolder.h"
#include "tools/assetc/forms/UIFiles.h"
#include "zokCore/component/UIManager.h"

// Forms that a test or a page of the gallery writes itself:
//
//     Layouts layouts;
//     layouts.form("shop")
//         .add("panel", "animationBox", {40, 100, 400, 300})
//         .add("bt1", "button", {60, 120, 100, 50}, "panel").set("clickAction", "3");
//     layouts.load();
class Layouts {
public:
    // Begins a form, in the place of an earlier one of that name; what follows belongs to it.
    Layouts& form(const std::string& name) {
        auto& forms = files.forms;
        forms.erase(std::remove_if(forms.begin(), forms.end(),
                                   [&](const assetc::UIForm& each) { return each.name == name; }),
                    forms.end());
        files.forms.push_back({name, {}});
        return *this;
    }
    // The types are those of `cc::uiControlTypes`; "" is never shown.
    Layouts& add(const std::string& name, const std::string& type, const engine::Rect& box,
                 const std::string& father = "") {
        files.forms.back().elements.emplace_back(name, type, box, father);
        return *this;
    }
    // Of the element that was added last.
    Layouts& set(const std::string& field, const std::string& value) {
        if (last().set(field, value)) return *this;
        std::fprintf(stderr, "no %s takes %s=\"%s\"\n", last().getType().c_str(), field.c_str(),
                     value.c_str());
        std::abort();
    }
    Layouts& layout(cc::UIManager::FormDataType type, int value) {
        last().layout[type] = value;
        return *this;
    }

    // Into the game's manager, in the place of what was there.
    void load() const {
        const TempFolder folder;
        const std::string forms = folder.file("uiform.bin"),
                          controls = folder.file("uicontrol.bin");
        write(forms, &assetc::UIFiles::writeForms);
        write(controls, &assetc::UIFiles::writeControls);
        cc::UIManager::getInstance().initUIDataWithFile(forms);
        cc::UIManager::getInstance().initUIControlDataWithFile(controls);
    }

    assetc::UIFiles files;

private:
    assetc::UIElement& last() { return files.forms.back().elements.back(); }
    void write(const std::string& path,
               void (assetc::UIFiles::*fill)(zok::DataOutputStreamEx&) const) const {
        zok::DataOutputStreamEx out(path);
        (files.*fill)(out);
        out.flush();
    }
};
