#pragma once

#include <vector>

#include "cloud/DataServerManager.h"
#include "core/startup/RuntimeConfigManager.h"
#include "engine/scene/Scene.h"
#include "tests/support/Layouts.h"
#include "zokCore/component/ui/UIControlCreators.h"
#include "zokCore/component/ui/UICustomBase.h"

// Takes the place of the form "cloud_xz". It only notes the times that it is to show.
class ChoiceForm : public cc::CreateSimpleT<ChoiceForm, cc::UICustomBase>, public zok::SaveChoice {
public:
    // Afterwards the manager can open it in this scene.
    static void registerIn(engine::Scene* scene) {
        cc::registerUIDefaultCreater();
        forms().initUISystem(scene);
        Layouts layouts;
        layouts.form("cloud_xz").add("or1", "animationBox", {0, 0, 480, 854});
        layouts.load();
        the<zok::RuntimeConfigManager>().registerUI<ChoiceForm>("cloud_xz");
    }

    explicit ChoiceForm(Parameters&& parameters) { initWith(std::move(parameters)); }
    void refreshTime(int localTime, int cloudTime) override { shownTimes = {localTime, cloudTime}; }

    inline static std::vector<int> shownTimes;
};
