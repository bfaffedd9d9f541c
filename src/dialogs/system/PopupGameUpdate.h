#pragma once

#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// Offers a newer version: on a phone from its store page, elsewhere by a restart. A forced update can't be closed.
class PopupGameUpdate : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    bool isInTopLayer() const override { return true; }

private:
    void initialize() override;
    void onUpdateClick(display::Event& event);
    void onCloseClick(display::Event& event);
    void sendAmplitude(std::string_view button) const;

    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfText = nullptr;
    ui::UISecurityButton* _buttonUpdate = nullptr;
    ui::UIButton* _buttonClose = nullptr;
};

}  // namespace game::dialogs
