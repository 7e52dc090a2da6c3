#pragma once

#include "zokCore/component/UIManager.h"

// A control that is nothing but its place. In a test it may stand for every type.
class PlainControl : public cc::CreateT<PlainControl, cc::UIBase> {
public:
    PlainControl(const std::string& formName, const std::string& elementName,
                 const cc::UISourceControlData& record) {
        initWithRecord(formName, elementName, record);
    }

    static void standForAll() {
        for (int id = 0; id < 24; ++id) {
            cc::UIManager::getInstance().registerUIControlCreateFunc(
                id, [](const auto&... given) { return PlainControl::create(given...); });
        }
    }
};
