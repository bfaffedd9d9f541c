// The farm's screen has three menus, which the BuilderState owns: this one, with the player's balances, the buttons and
// the two panels that give out tools; MetagameTopMenu, whose panels catch flying rewards above the dialogs; and
// MetagameBuildStylesMenu, which takes the place of both while the player chooses a style.
#pragma once

#include <map>
#include <vector>

#include "farm/field/panels/MatagameFieldPanel.h"
#include "farm/field/panels/MatagameHarvestPanel.h"
#include "farm/field/panels/MatagameResourcesPanel.h"
#include "farm/field/panels/MetagameMapButton.h"
#include "farm/field/panels/MetagameTasksButton.h"
#include "ui/templates/StateUI.h"

namespace game::shell {
class DialogEvent;
}

namespace game::widgets {
class SettingsButton;
class UIActionButton;
class UIEventsButtonDovizudiv;
}  // namespace game::widgets

namespace game::farm {

class MetagameMenu : public ui::StateUI {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Null unless the farm is the current state.
    static MetagameMenu* instance();
    /// Hides the two buttons in the bottom corners until the Hold ends; nothing away from the farm.
    static Hold makeRoomForBottomPanel();

    void construct() override;
    void setField(BuilderField& field);

    /// The menu also stays hidden under the dialogs that fill the screen or have balances of their own.
    void setShown(bool isVisible) override;
    /// Hides every element until the Hold ends. The menu does this by itself while the main dialog is open.
    Hold hideAll();
    /// Hides all elements but the two panels that give out tools.
    Hold hideAllButTools();
    /// Whether a Hold hides this element of the menu.
    bool isHidden(const DisplayObject& element) const { return _hideCounts.contains(&element); }

    /// The part of the stage that the panels leave free.
    Rectangle noPanelArea() const;

    MatagameFieldPanel& getFieldPanel() const { return *_fieldPanel; }
    MatagameHarvestPanel& getharvestPanel() const { return *_harvestPanel; }
    MatagameResourcesPanel& getResourcesPanel() const { return *_resourcesPanel; }
    MatagameStarsPanel& getStarsPanel() const { return *_starsPanel; }
    MetagameTasksButton& getButtonMain() const { return *_buttonMain; }
    ui::UIButton& getButtonBarn() const { return *_buttonBarn; }

private:
    void onUIInitialized() override;
    void onTemplateChanged() override { applyHiding(); }
    void onDesrtoying() override;

    std::vector<DisplayObject*> allPanels() const;
    Hold hidePanels(const std::vector<DisplayObject*>& panels);
    void applyHiding() const;
    void onDialogEvent(shell::DialogEvent& event);

    void onStorageChanged(events::Event& /*event*/) { updateBarnButton(); }
    void updateBarnButton() const;
    static void barnHandler();

    MatagameResourcesPanel* _resourcesPanel = nullptr;
    MatagameStarsPanel* _starsPanel = nullptr;
    widgets::UIActionButton* _saleButton = nullptr;
    MetagameMapButton* _buttonBack = nullptr;
    MetagameTasksButton* _buttonMain = nullptr;
    ui::UIButton* _buttonBarn = nullptr;
    display::TextField* _tfButtonBarnLabel = nullptr;  // may be null
    widgets::SettingsButton* _settingsPanel = nullptr;
    MatagameFieldPanel* _fieldPanel = nullptr;
    MatagameHarvestPanel* _harvestPanel = nullptr;
    widgets::UIEventsButtonDovizudiv* _buttonEvents = nullptr;
    ui::UIButton* _buttonEventsLeague = nullptr;  // may be null

    std::vector<Hold> _listening;
    /// How many Holds hide each element that is hidden.
    std::map<const DisplayObject*, int> _hideCounts;
    Hold _hiddenForMainDialog;
};

}  // namespace game::farm
