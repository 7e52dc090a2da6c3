#pragma once

#include "cloud/DataServerManager.h"
#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "cloud_xz": the cloud save has gone on without this device. The player keeps what he has, or
// takes the cloud's and starts again from the title.
class FormCloudChoose : public cc::CreateSimpleT<FormCloudChoose, cc::UICustomBase>,
                        public SaveChoice {
public:
    explicit FormCloudChoose(Parameters&& parameters);

    void onEnter() override;
    void onExit() override;
    void refreshTime(int localTime, int cloudTime) override;

private:
    void initUI();
    void takeCloudSave();
};

}  // namespace zok
