#pragma once

#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// Lets a player who is logged in nowhere choose a social network, and hands over to the login.
class ConnectDifferentNetwokDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    bool isInTopLayer() const override { return true; }

protected:
    void initialize() override;

private:
    void switchTo(const std::string& networkCode);
    void onSwitchCompleted();

    ui::UIButton* _buttonClose = nullptr;
    ui::UIButton* _buttonFacebook = nullptr;
    ui::UIButton* _buttonOdnoklassniki = nullptr;
    ui::UIButton* _buttonVkontakt = nullptr;
};

}  // namespace game::dialogs
