#pragma once

#include <vector>

#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"

namespace game::player {
class ConnectFailureEvent;
}

namespace game::dialogs {

/// The "no connection" dialog, which player::ConnectDialog::show() opens. It collects the actions of all failures that
/// happen while it is open: its main button runs the retries, and its close button the cancellations.
class ConnectDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    bool isInTopLayer() const override { return true; }
    bool canAutoClose() const override { return false; }

    /// Empty actions, and those that it has already, are left out.
    void updateButton();
    void addCallbacks(const Delegate<void()>& onRetry, const Delegate<void()>& onCancel);

protected:
    void initialize() override;
    /// The internet icon also shows when none of the networks' does.
    void showIcons(bool imgInternet, bool imgFB, bool imgOK, bool imgVK);
    virtual void updateStatus();
    virtual void onOkClick(display::Event& event);
    virtual void onCloseClick(display::Event& /*event*/) { closeAndRun(_onCancelCallbacks); }

    /// The ending of the keys of texts that name the social network.
    std::string _localizationPostfix;

    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfText = nullptr;
    ui::UIButton* _buttonOk = nullptr;
    ui::UIButton* _buttonClose = nullptr;
    DisplayObject* _check = nullptr;
    DisplayObject* _cross = nullptr;
    DisplayObject* _imgInternet = nullptr;
    DisplayObject* _imgFacebook = nullptr;
    DisplayObject* _okImg = nullptr;
    DisplayObject* _vkImg = nullptr;

private:
    using Actions = std::vector<Delegate<void()>>;

    void onAnotherFailure(player::ConnectFailureEvent& event);
    void onConnectionChecked();
    void retry() { closeAndRun(_onRetryCallbacks); }
    void closeAndRun(Actions actions);

    Actions _onRetryCallbacks;
    Actions _onCancelCallbacks;
    Hold _listening;
};

}  // namespace game::dialogs
