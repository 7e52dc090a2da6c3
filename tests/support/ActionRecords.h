#pragma once

#include <gtest/gtest.h>

#include <string>
#include <utility>
#include <vector>

#include "TempFolder.h"
#include "tools/assetc/forms/ActionFile.h"
#include "zokCore/component/editorData/KodoActionCreater.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"

// An action with its values, as `assetc::ActionStep` knows them:
//
//     step("moveBy", {{"duration", "1"}, {"by", "0 100"}})
inline assetc::ActionStep step(const std::string& type,
                               const std::vector<std::pair<const char*, std::string>>& values = {},
                               std::vector<assetc::ActionStep> inner = {}) {
    assetc::ActionStep step(type, std::move(inner));
    for (const auto& [name, text] : values) EXPECT_TRUE(step.set(name, text)) << type << name;
    EXPECT_FALSE(step.missing()) << type;
    return step;
}

// The editor's action records, which a test writes itself.
class ActionRecords {
public:
    // The number of the new record.
    int add(const assetc::ActionStep& action) {
        file.records.emplace_back().steps.push_back(action);
        return static_cast<int>(file.records.size()) - 1;
    }
    void write(const std::string& path) const {
        zok::DataOutputStreamEx out(path);
        file.write(out);
        out.flush();
    }
    // Into the game's manager, in the place of what was there.
    void load() const {
        const TempFolder folder;
        write(folder.file("gameaction.bin"));
        cc::KodoActionDataManager::getInstance().initWithFile(folder.file("gameaction.bin"));
        cc::KodoActionCreater::getInstance().init();
    }

    assetc::ActionFile file;
};
