#pragma once

#include "engine/app/Application.h"

namespace zok {

// The game as the platform runs it.
class GameApplication : public engine::Application {
public:
    // From here on the host may say that its live rooms are ready.
    GameApplication();
    // Ends all sounds.
    ~GameApplication() override;

    std::string getName() const override { return "QuorvaLumeX"; }
    std::string getTitle() const override { return "Quorva"; }
    bool launch() override;
    void enterBackground() override;
    void enterForeground() override;
    void loseFocus() override;
};

}  // namespace zok
