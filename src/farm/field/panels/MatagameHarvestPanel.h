#pragma once

#include <vector>

#include "farm/field/objects/BuilderObjectBase.h"
#include "farm/field/panels/SlidingPanel.h"

namespace game::farm {

class BuilderField;
class DovizudivInactiveHint;

/// Clicks as soon as the finger is down, so that the same touch goes on to drag the tool.
class HarvestButton : public ui::UIElement {
public:
    void construct() override;
};

/// Offers the sickle for a ripe bed, or the basket for a ripe tree. While the player is idle, a hand shows what to do
/// with it.
class MatagameHarvestPanel : public SlidingPanel {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// From now on the field's events open and close the panel.
    void initialise(BuilderField& field);
    void show(const Ref<BuilderObjectBase>& building);
    void hide();
    /// While locked, hide() only puts the tool back on the panel.
    void lockHide(bool isLocked) { _lockHide = isLocked; }

    /// Null while the player holds the tool.
    HarvestButton* getHavestButton() const;
    void startAnimationHelp();
    void removeAnimationHelp();

private:
    void onUIInitialized() override;
    void onTemplateChanged() override;
    void onPositionUpdated() override;
    void onDesrtoying() override;
    void onSlidIn() override;

    std::string_view toolName() const;
    void updateButton();
    void clickHandler();
    void menuShowHandler(events::Event& event);
    void menuHideHandler(events::Event& event);
    void openDialogHandler(events::Event& /*event*/) { hide(); }

    void metagameStateInactiveHandler(events::Event& event);
    void metagameStateActiveHandler(events::Event& event);
    void startTween();
    void setAlphaButton(float alpha) const;

    HarvestButton* _sickleButton = nullptr;
    HarvestButton* _basketButton = nullptr;

    Ref<BuilderObjectBase> _building;
    std::vector<Hold> _listening;
    Hold _menuButtonsHidden;
    bool _buttonHide = false;
    bool _lockHide = false;

    Ref<DovizudivInactiveHint> _inactiveHint;
    Ref<DisplayObject> _cursor;
    std::vector<Hold> _hearingIdleness;
};

}  // namespace game::farm
