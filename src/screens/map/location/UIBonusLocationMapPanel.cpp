/*
 * Keeps one of two panels as its child, stars or levels, and swaps them when the bonus location
 * opens. For flying stars, prepareForStarFromLevelAnimation() comes first and lowers the count,
 * then finishStarFromLevelAnimation() restores it and may bring the levels panel after a delay.
 * The type of _panel is the only record of which one is showing, so asking for the current kind
 * does nothing.
 */
#include "screens/map/location/UIBonusLocationMapPanel.h"

#include "display/tree/tweenProperties.h"
#include "platform/tween/Delayed.h"
#include "player/user/M3User.h"
#include "screens/map/location/bonusLocationPanels.h"

namespace game::screens {

namespace {

constexpr double PANEL_SWITCH_SECONDS = 0.5;
constexpr float HIDDEN_PANEL_SCALE = 0.3F;

}  // namespace

void UIBonusLocationMapPanel::construct() {
    Sprite::construct();
    isBonusLocationOpen() ? switchToLevelsPanel(false) : switchToStarsPanel();
}

void UIBonusLocationMapPanel::dispose() {
    tween::Tweens::killTweensOf(this);
    Sprite::dispose();
}

void UIBonusLocationMapPanel::prepareForStarFromLevelAnimation(int newStars) {
    // The new stars are already in the player's data and may have opened the location, so the
    // levels panel can be showing here. After this call _panel is surely a stars panel, which the
    // static cast below relies on.
    switchToStarsPanel();
    static_cast<UIBonusLocationStarsPanel&>(*_panel).setNewStars(newStars, false);
}

void UIBonusLocationMapPanel::finishStarFromLevelAnimation() {
    if (auto* const stars = dynamic_cast<UIBonusLocationStarsPanel*>(_panel.get())) {
        stars->setNewStars(0, true);
        // The wait is as long as the dial's own turn in setNewStars(), so the panels change when
        // the dial has arrived.
        tween::Delayed::call(PANEL_SWITCH_SECONDS, this, &UIBonusLocationMapPanel::updatePanelAfterAnimation);
    }
}

void UIBonusLocationMapPanel::updatePanelAfterAnimation() {
    if (isBonusLocationOpen()) {
        switchToLevelsPanel(true);
    }
}

bool UIBonusLocationMapPanel::isBonusLocationOpen() const {
    return player::M3User::instance().findLocation(_locationData->numBonusLocation) != nullptr;
}

void UIBonusLocationMapPanel::switchToLevelsPanel(bool animate) {
    if (!dynamic_cast<UIBonusLocationLevelsPanel*>(_panel.get())) {
        switchPanel(make<UIBonusLocationLevelsPanel>(_locationData), animate);
    }
}

void UIBonusLocationMapPanel::switchToStarsPanel() {
    if (!dynamic_cast<UIBonusLocationStarsPanel*>(_panel.get())) {
        switchPanel(make<UIBonusLocationStarsPanel>(_locationData), false);
    }
}

void UIBonusLocationMapPanel::switchPanel(const Ref<DisplayObject>& newPanel, bool animate) {
    using display::ALPHA, display::SCALE;
    // From here on _panel means the new panel, though an animated old one stays a child until its
    // tween ends.
    const Ref<DisplayObject> old = std::exchange(_panel, newPanel);
    addChild(newPanel);
    if (!old) {
        return;
    }
    if (!animate) {
        old->removeFromParent(true);
        return;
    }
    newPanel->setAlpha(0);
    newPanel->setScale(HIDDEN_PANEL_SCALE);
    tween::to(newPanel, PANEL_SWITCH_SECONDS, {{ALPHA, 1}, {SCALE, 1}}).ease(tween::Ease::BackOut);
    tween::to(old, PANEL_SWITCH_SECONDS, {{ALPHA, 0}, {SCALE, HIDDEN_PANEL_SCALE}})
        .ease(tween::Ease::BackOut)
        .onComplete(old.get(), [panel = old.get()] { panel->removeFromParent(true); });
}

}  // namespace game::screens
