/*
 * Lets the player try styles on a decoration and reports the result to the server.
 * beginChoosingStyle() remembers the current choice and opens the style menu, and
 * forceStyleUpdate() writes each tried style into the record. completeStyleChoosing() then either
 * puts the old style back or stores the new one in _unsentChoice, which sendChoice() delivers once
 * the building is unlocked. A slot takes the same path, but its choice finishes the construction.
 */
#include "farm/field/buildings/DiderDecor.h"

#include <algorithm>

#include "farm/field/BuilderState.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/field/panels/MetagameBuildStylesMenu.h"
#include "farm/field/scenes/StyleChangingBlink.h"
#include "farm/field/views/decorViews.h"
#include "farm/model/commands/BuildingCommands.h"
#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "shell/ITutorialGate.h"

namespace game::farm {

void DiderDecor::dispose() {
    // When info() and infoView() are different objects, the record is left as it is and nothing is
    // sent; only the blink, the group and the base are cleaned up.
    const bool isReplaced = &info() != &infoView();
    if (std::exchange(_isStyleChoosing, false) && !isReplaced) {
        restore(_previous);  // the player has neither chosen nor paid for the style that is being tried
    }
    if (const std::optional<Choice> choice = std::exchange(_unsentChoice, std::nullopt); choice && !isReplaced) {
        // The record is written first because createFinishCommand() takes the style from it. For a
        // decoration that is no slot, the style read below is present, as completeStyleChoosing()
        // stores such a choice only if it has one.
        restore(*choice);
        net::ApiConnector::getInstance().call(isSlot() ? createFinishCommand()
                                                       : make<MethodBuildStyle>(id(), *choice->style));
    }
    stopBlinking();
    _fakeDecors.clear();
    DovizUdivBuilding::dispose();
}

Ref<BaseObjectView> DiderDecor::createView() {
    return make<DiderDecorView>(*this);
}

Ref<BaseObjectUI> DiderDecor::createUI() {
    return isSlot() ? DovizUdivBuilding::createUI() : nullptr;
}

void DiderDecor::onClicked() {
    DovizUdivBuilding::onClicked();
    // A slot is left out, since its chooser is opened by DovizUdivDecorSlot::tick() and not by a
    // tap.
    if (!isLocked() && !_isStyleChoosing && !isSlot()) {
        beginChoosingStyle();
    }
}

void DiderDecor::tick() {
    // Delivers a choice that was completed while the building was locked, on the first tick after
    // the lock is gone.
    sendChoice();
    DovizUdivBuilding::tick();
    if (_isNeedScrollToBuilding) {
        scrollToBuilding();
    }
}

void DiderDecor::change() {
    if (_isStyleChoosing && _triedStyle) {
        data().params.style = _triedStyle;  // a late reply to an earlier command has brought the stored style back
    }
    DovizUdivBuilding::change();
    if (_isStyleChoosing) {
        destroyScaffold();
    }
}

bool DiderDecor::scrollToBuilding() {
    constexpr float FILLED_SHARE = 0.95F;
    // Without a width there is nothing to fit yet, so the flag makes tick() try again until the
    // bounds are known.
    _isNeedScrollToBuilding = bounds().width <= 0;
    BuilderState* const state = builderState();
    if (_isNeedScrollToBuilding || !state) {
        return true;
    }
    const Rectangle group = getObjectBounds(true);
    const Rectangle& view = state->scroll().viewPort();
    const float scale = state->scroll().contentScale();
    // Zooms out only, never in. For a group of 1200 x 400 in a view of 800 x 600 at scale 1, the
    // ratio is 1.5 and the new zoom is 1 / 1.5 * 0.95 = 0.63. The group is then 760 wide, which is
    // 95% of the view.
    if (const float ratio = std::max(group.width / view.width, group.height / view.height) * scale; ratio > 1) {
        state->scrollZoom(scale / ratio * FILLED_SHARE, true);
    }
    state->scrollToBuildng(*this, true);
    return true;
}

// Choosing.

void DiderDecor::setStyleChoosing(bool isChoosing) {
    _isNeedScrollToBuilding = false;
    _isStyleChoosing = isChoosing;
}

void DiderDecor::beginChoosingStyle() {
    FarmBuildingParams& params = data().params;
    // Taken before the record is touched below, because cancelling and dispose() go back to it.
    _previous = {params.style, params.styles};
    setStyleChoosing(true);
    // Must come after setStyleChoosing(), which clears the retry flag that this call may set.
    scrollToBuilding();
    _fakeDecors = selectGroup();
    disposeUI();
    destroyScaffold();  // its bow would cover the styles
    if (!params.style && !getAvailableStyles().empty()) {
        params.style = getAvailableStyles().front();
    }
    forceStyleUpdate(std::nullopt);
    // The style filled in above counts as the previous one here, so applying it unchanged sends
    // nothing and cancelling returns to it.
    if (!isSlot()) {
        _previous.style = params.style;
    }
    BuilderState& state = *builderState();
    state.getMenuBuildStyles()->show(refTo(this), isSlot());
    // If the choice has ended by the time show() returns, a blink started now would have missed
    // its stopBlinking().
    if (_isStyleChoosing) {
        const auto blink = make<StyleChangingBlink>(refTo(this), _fakeDecors);
        _blinkAnimation = blink;
        state.animations().add(blink);
    }
}

void DiderDecor::stopBlinking() {
    // The member is weak, so a scene that has already gone gives null and is skipped. It is
    // emptied before stop(), so a nested call finds nothing to stop.
    if (const Ref<StyleChangingBlink> blink = std::exchange(_blinkAnimation, {}).lock()) {
        blink->stop();
    }
}

void DiderDecor::forceStyleUpdate(const std::optional<BuildingStyle>& style) {
    if (style) {
        data().params.style = style;
    }
    // Kept in step with the record, because change() writes this value back while a choice runs.
    _triedStyle = data().params.style;
    // Ticks the decoration and its group at once instead of waiting for their next regular tick.
    tick();
    for (const Ref<BuilderObjectBase>& piece : _fakeDecors) {
        piece->tick();
    }
}

void DiderDecor::completeStyleChoosing(bool isApply) {
    if (!_isStyleChoosing) {
        return;
    }
    // Has to be cleared before sendChoice(), since finishBuild() refuses to run while a style is
    // being chosen.
    setStyleChoosing(false);
    stopBlinking();
    const FarmBuildingParams& params = data().params;
    Choice choice{params.style, isSlot() ? std::vector<std::string>() : params.styles};
    // Adds the style only if it isn't owned yet: with "a" and "b" owned, choosing "b" leaves the
    // list alone and choosing "c" makes it "a", "b", "c".
    if (choice.style && std::ranges::count(choice.owned, choice.style->value) == 0) {
        choice.owned.push_back(choice.style->value);
    }
    const bool isAnother = choice.style && (!_previous.style || _previous.style->value != choice.style->value);
    // A slot gets here even when the player cancels. Any other decoration needs both a
    // confirmation and a different style; confirming the same one changes nothing.
    if (isSlot() || (isApply && isAnother)) {
        _unsentChoice = std::move(choice);
        sendChoice();
    } else if (!isApply) {
        forceStyleUpdate(_previous.style);
    }
    // Emptied last, because forceStyleUpdate() above still has to tick these pieces.
    _fakeDecors.clear();
}

void DiderDecor::restore(const Choice& choice) {
    data().params.style = choice.style;
    data().params.styles = choice.owned;
}

// Telling the server.

void DiderDecor::sendChoice() {
    if (!_unsentChoice || isLocked()) {
        return;
    }
    // The choice is taken out before sending, so it can't go out twice. It is written into the
    // record again because a reply that arrived during the wait may have changed the style there.
    restore(*std::exchange(_unsentChoice, std::nullopt));
    if (isSlot()) {
        finishBuild();
    } else {
        buildStyleServerApply();
    }
}

void DiderDecor::finishBuild() {
    if (isLocked()) {
        return;
    }
    if (_isStyleChoosing) {
        Cc::warn("DiderDecor :: illegal finishBuild() call while choosing styles! allowed only from stylesPanel!");
        return;
    }
    disposeUI();
    // Locked before the command goes out, so a second call returns at the check above.
    lock();
    finishBuildInternal();
}

Ref<net::Method> DiderDecor::createFinishCommand() const {
    const auto command = make<MethodBuildFinish>(id());
    if (data().params.style) {
        command->setBuildingStyle(*data().params.style);
    }
    return command;
}

void DiderDecor::buildStyleServerApply() {
    // The handler holds its own copy of _previous, as the next beginChoosingStyle() overwrites the
    // member.
    send(make<MethodBuildStyle>(id(), *data().params.style), {}, [this, previous = _previous] { restore(previous); });
    playSound("final_building");
}

// The slot.

const std::vector<BuildingStyle>& DovizUdivDecorSlot::getAvailableStyles() const {
    // A slot offers the styles of the building it turns into, if its configuration names one.
    return (info().upgradeDO ? *info().upgradeDO : info()).availableStyles;
}

bool DovizUdivDecorSlot::canUpgrade() const {
    return !isStyleChoosing() && !isBusy() && info().upgradeDO && isUpgradeRequirementMet();
}

void DovizUdivDecorSlot::tick() {
    // A style in the record means that the choice has been made, so the chooser doesn't open a
    // second time while the finish command is pending.
    const bool isOver = isBusy() && data().timeRemain() == 0 && !data().params.style;
    if (isOver && !isStyleChoosing() && !isLocked() && builderField()->initialized() && !getAvailableStyles().empty()) {
        // The chooser takes the whole screen, so it waits for another decoration's choice, a speech, a lesson or a
        // dialog with news, and for the player who is sowing. It doesn't open on a farm that is being left.
        BuilderState& state = *builderState();
        if (state.active() && !state.getMenuBuildStyles()->isInUse() && !state.animations().speechLock().isLocked() &&
            !shell::ITutorialGate::isLessonRunning() && !builderField()->isToolInUse() && !isAnnouncing()) {
            // This calls tick() again through forceStyleUpdate(). The choosing flag is set by
            // then, so the nested call goes to DiderDecor::tick().
            beginChoosingStyle();
        }
    } else {
        DiderDecor::tick();
    }
}

}  // namespace game::farm
