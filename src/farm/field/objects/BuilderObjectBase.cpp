/*
 * Implements what all objects on the farm share: the countdown, the footprint and the means of
 * drawing attention. The record holds the time, and tick() compares it with the value of the tick
 * before to notice the end once. Turning an object changes its footprint, then its picture, then
 * its place on the layer. The arrow belongs to the farm's UI layer, so this class has to take it
 * away itself.
 */
#include "farm/field/objects/BuilderObjectBase.h"

#include "display/filters/BlurFilter.h"
#include "farm/field/BuilderField.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"
#include "flow/ArrowController.h"
#include "player/rewards/RewardManager.h"
#include "player/tasks/GlobalChecker.h"
#include "player/time/TimeUtil.h"

namespace game::farm {

// The record is moved into _data before _infoView binds to its configuration, because the members
// are declared in that order.
BuilderObjectBase::BuilderObjectBase(Ref<FarmBuilding> data) : _data(std::move(data)), _infoView(*_data->info) {
    setName(_infoView.name);
    initIsoParams();
}

void BuilderObjectBase::dispose() {
    glowHide();
    removeHighlight();
    IsoSprite::dispose();
}

bool BuilderObjectBase::isUpgradeRequirementMet() const {
    // The level check comes first because it is false without a next configuration, which the
    // second check dereferences. An override of it has to keep to that.
    return availableFarmLevel() && player::GlobalChecker::instance().check(info().upgradeDO->requirements);
}

bool BuilderObjectBase::availableFarmLevel() const {
    const BuildingDO* const next = info().upgradeDO;
    return next &&
           player::RewardManager::getInstance().checkRewardRequirement(next->reward, FarmAction::CREATE, "farmLevel");
}

void BuilderObjectBase::tick() {
    const int before = std::exchange(_timeRemain, isBusy() ? _data->timeRemain() : 0);
    // Only the step from a positive time to 0 passes. With 1 before and 0 now the event goes out;
    // at the next tick both are 0 and nothing happens.
    if (!isBusy() || _timeRemain > 0 || before <= 0) {
        return;
    }
    if (isUpgrading()) {
        onUpgradeFinished();
    }
    FarmUser::instance().dispatchEvent(FarmGameEvent(FarmGameEvent::EN_COMPLETED, refTo(this)));
}

// Its place.

void BuilderObjectBase::initIsoParams() {
    isoWidth = _rotated ? info().l : info().w;
    isoLength = _rotated ? info().w : info().l;
}

void BuilderObjectBase::setRotated(bool rotated) {
    if (std::exchange(_rotated, rotated) == rotated) {
        return;
    }
    initIsoParams();
    updateImage();
    if (field()) {
        field()->projectSprite(*this);
    }
}

Point BuilderObjectBase::uiIso() const {
    // The shift leaves x + y alone, so the anchor only moves sideways, to above the footprint's
    // middle. For 4 by 2 tiles it is 0.5, which adds 1 to x - y and so 75 pixels.
    const float shift = (isoWidth - isoLength) / 4;
    return {isoX + shift, isoY - shift};
}

// Touches.

void BuilderObjectBase::onUIClicked() {
    if (!lockedClick) {
        onClicked();
    }
}

void BuilderObjectBase::onBegan() {
    _timeBeganMs = player::TimeUtil::instance().serverTimeMs();
}

// Drawing attention.

void BuilderObjectBase::glowShow() {
    glowHide();
    setFilter(display::BlurFilter::createGlow(0xEDEFA3, 1, 7, 0.15F));
}

void BuilderObjectBase::glowHide() {
    // The local Ref keeps the filter alive until it has been detached and can be disposed.
    if (const Ref<display::FragmentFilter> glow = filter()) {
        setFilter(nullptr);
        glow->dispose();
    }
}

void BuilderObjectBase::highlight(std::string_view reason, std::optional<Point> deltaPosition) {
    if (_arrowContaiter || disposed() || !builderField()) {
        return;
    }
    _arrowReason = reason;
    // The container is kept even if no arrow could be created, and then still blocks further
    // highlights until removeHighlight().
    _arrowContaiter = make<display::Sprite>();
    _arrowContaiter->setName("HighlightArrow");
    if (const auto arrow = flow::ArrowController::createArrow()) {
        arrow->setScale(0.75F);
        arrow->touchable = false;
        arrow->setX(deltaPosition.value_or(Point{}).x);
        arrow->setY(deltaPosition.value_or(Point{}).y);
        _arrowContaiter->addChild(arrow);
    }
    builderField()->uiLayer().addUIElement(arrowIso(), _arrowContaiter, true);
    _arrowShown = flow::ArrowController::instance().addShow(this);
}

void BuilderObjectBase::removeHighlight() {
    if (_arrowContaiter) {
        _arrowReason.clear();
        // The member is cleared before the removal, so a nested call finds no arrow.
        std::exchange(_arrowContaiter, nullptr)->removeFromParent(true);
        _arrowShown.release();
    }
}

void BuilderObjectBase::checkRemoveHighlight() {
    if (BuilderField* const farm = builderField(); farm && farm->lastHighlightedObject().get() == this) {
        farm->setLastHighlightedObject(nullptr);
    }
}

void BuilderObjectBase::updateArrowPosition() const {
    if (_arrowContaiter) {
        UILayer::updatePosition(arrowIso(), *_arrowContaiter);
    }
}

}  // namespace game::farm
