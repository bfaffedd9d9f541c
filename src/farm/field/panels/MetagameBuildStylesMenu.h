#pragma once

#include <vector>

#include "farm/field/panels/MatagameStylesPanel.h"
#include "platform/tween/IAnimatable.h"
#include "ui/elements/UIButton.h"
#include "ui/templates/StateUI.h"

namespace game::shell {
class DialogEvent;
}

namespace game::farm {

class DiderDecor;

/// The bar on which the player chooses a decoration's style. While it is open the other menus are hidden, the field
/// takes no touches and dialogs wait. The first choice for a decoration is free and can't be cancelled. Each step is
/// announced by one of the UIEvents STYLES_PANEL_*.
class MetagameBuildStylesMenu : public ui::StateUI, public tween::IAnimatable {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Null unless the farm is the current state.
    static MetagameBuildStylesMenu* instance();

    void construct() override;

    void show(const Ref<DiderDecor>& decor, bool isFirstTime);
    /// True from show() until the bar has slid out.
    bool isInUse() const { return _building != nullptr; }
    /// The tiles of the styles, or else the Done button.
    std::vector<Ref<DisplayObject>> getTutorItems(bool isStyleItems) const;

    void advanceTime(float time) override;

private:
    void onUIInitialized() override;
    void onDesrtoying() override;
    void onPreResize() override { animationForceStop(); }
    void onPostResize(int width, int height) override;

    void close();
    void onHideMenuCompeleted();
    void toggleOtherMenusVisible(bool isVisible) const;
    static void toggleMapEnabled(bool isEnabled);
    void announce(const char* type) const;

    void uiAnimateShowMenuBar(bool isShowing, tween::Callback onComplete);
    void animationForceStop();

    void onStyleChanged(display::Event& event);
    void onButtonCancelClick(display::Event& event);
    void onButtonDoneClick(display::Event& event);
    void closeStylesMenuFinish();

    void onDialogEvent(shell::DialogEvent& event);
    void toggleVisibleByModalDialogs(bool isVisible);

    MatagameStylesPanel* _stylesPanel = nullptr;
    ui::UIButton* _buttonCancel = nullptr;
    ui::UIButton* _buttonDone = nullptr;

    Ref<DiderDecor> _building;
    bool _isFirstTime = false;
    float _timeIdle = 0;
    // Held from show() until the bar begins to slide out.
    Hold _showLock;
    std::vector<Hold> _whileOpen;
    bool _isModalDialogBeingShowed = false;

    // Where the layout has put the panel and the buttons.
    float _panelY = 0;
    float _cancelX = 0;
    float _doneX = 0;
    std::vector<tween::Tween> _tweensList;
};

}  // namespace game::farm
