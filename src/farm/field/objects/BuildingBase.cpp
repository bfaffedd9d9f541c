/*
 * Connects a building's record with its view, overlay and scaffold, and its actions with the
 * server. added() creates these parts, tick() and change() keep them current, and dispose() takes
 * them down. A view that has its picture calls viewUpdated(), which places the picture, measures
 * it and has the field sort the building again. Commands that go through send() lock the building
 * until their outcome is known.
 */
#include "farm/field/objects/BuildingBase.h"

#include <cmath>
#include <numbers>

#include "display/drawing/Quad.h"
#include "farm/field/BuilderField.h"
#include "farm/field/scaffolds/scaffoldDecorations.h"
#include "farm/field/views/AnimationClipObjectView.h"
#include "farm/model/user/FarmUser.h"
#include "net/ApiConnector.h"
#include "services/sound/SoundManager.h"

namespace game::farm {

// Virtual calls made here reach this class's versions, not those of a subclass. So setRotated()
// runs updateImage() below, which finds no picture and no field yet, and just sets the default
// bounds.
BuildingBase::BuildingBase(Ref<FarmBuilding> record) : BuilderObjectBase(std::move(record)) {
    isoHeight = static_cast<float>(info().params.getParam("h").asDouble(1));
    setIsoPosition(data().x, data().y, data().z);
    setRotated(data().rotated);
}

void BuildingBase::dispose() {
    _awaitingSpeech.clear();
    // The finish command is still waiting for the scaffold to fall, which will not happen now, so
    // it is sent here. Clearing the flag first keeps it from being sent twice.
    if (std::exchange(_isFinishPending, false) && isUpgrading()) {
        net::ApiConnector::getInstance().call(createFinishCommand());
    }
    // With _view already null, a late viewUpdated() returns at once.
    if (const Ref<BaseObjectView> view = std::exchange(_view, nullptr)) {
        view->dispose();
    }
    disposeUI();
    destroyScaffold();
    BuilderObjectBase::dispose();
}

BuilderState* BuildingBase::builderState() const {
    return builderField() ? &builderField()->state() : nullptr;
}

void BuildingBase::added() {
    // Brings the countdown up to date before the parts are made. When the building is first added
    // the previous time is 0, so a construction that ended earlier raises no EN_COMPLETED.
    tick();
    if (!_view) {
        _view = createView();
        _view->initView();
    }
    initUI();
    if (isUpgrading()) {
        createScaffold(builderField() && builderField()->initialized());
    }
}

void BuildingBase::tick() {
    BuilderObjectBase::tick();
    // The base tick may dispatch an event whose handlers dispose this building, so the members are
    // read only after it. The local Refs keep each part alive during its own tick, even if that
    // clears the member.
    if (const Ref<BaseObjectUI> ui = _ui) {
        ui->tick();
    }
    if (const Ref<BaseObjectView> view = _view) {
        view->tick();
    }
}

void BuildingBase::change() {
    tick();
    if (_view) {
        _view->change();
    }
    if (isUpgrading()) {
        createScaffold(true);
    }
}

void BuildingBase::onUIClicked() {
    if (!isUpgrading() || isJobFinished() || !_ui) {
        onClicked();
    }
}

void BuildingBase::send(const Ref<net::Method>& command, std::function<void()> onSuccess,
                        std::function<void()> onFailure) {
    lock();
    // ApiConnector::clear() drops callbacks. The Hold ends with the callback, whether that has run or not.
    const auto succeeded = std::make_shared<bool>(false);
    // The captured Ref keeps the building alive until the outcome is known. Unlocking comes first,
    // so that a callback can send the next command and its lock stays. A disposed building no
    // longer ticks, but its callback still runs.
    const auto end = [self = refTo(this), succeeded, onSuccess, onFailure] {
        self->unlock();
        if (!self->disposed()) {
            self->tick();
        }
        if (const std::function<void()>& next = *succeeded ? onSuccess : onFailure) {
            next();
        }
    };
    // The reply's closure shares this Hold. If the closure is dropped unanswered, succeeded is
    // still false and onFailure is called.
    const auto pending = std::make_shared<Hold>(&FarmUser::instance(), end);
    net::ApiConnector::getInstance().call(command, net::ReplyCallback::closure(this, [=](const Value& reply) {
                                              *succeeded = !reply.has("error");
                                              // The result must be stored by now, because ending
                                              // the Hold runs the code that reads it.
                                              pending->release();
                                          }));
}

bool BuildingBase::isBoosterInUse(const net::Method& command) {
    return net::ApiConnector::getInstance().hasMethod(command.method(), /*includeToSend=*/false);
}

// Its look.

Ref<BaseObjectView> BuildingBase::createView() {
    return make<AnimationClipObjectView>(*this);
}

void BuildingBase::playSound(const std::string& id) {
    context::AppContext::get<services::SoundManager>().playSound(id);
}

void BuildingBase::playBuildSound() {
    playSound(getScaffoldSound(info()));
}

void BuildingBase::initUI() {
    if (!_ui && (_ui = createUI())) {
        _ui->initUI();
    }
}

void BuildingBase::disposeUI() {
    if (const Ref<BaseObjectUI> ui = std::exchange(_ui, nullptr)) {
        ui->dispose();
    }
}

void BuildingBase::createScaffold(bool animate) {
    // While the finish is pending the record still counts as upgrading, so without that test a
    // change() could put up a new scaffold after the old one has fallen.
    if (_scaffold || _isFinishPending || !builderField()) {
        return;
    }
    if (const ScaffoldType* const type = ScaffoldType::of(info())) {
        _scaffold = make<DiderScaffoldController>(refTo(this), *type);
        _scaffold->create(animate);
    }
}

std::vector<ExtraItem> BuildingBase::getUpgradeExtraItems() const {
    return createExtraItems(info(), isoWidth, isoLength);
}

void BuildingBase::destroyScaffold() {
    if (const Ref<DiderScaffoldController> scaffold = std::exchange(_scaffold, nullptr)) {
        scaffold->destroyScaffold();
    }
}

void BuildingBase::toggleVisible(bool isInView) {
    BuilderObjectBase::toggleVisible(isInView);
    toggleUIVisible(isInView);
}

void BuildingBase::toggleUIVisible(bool visible) const {
    if (_ui) {
        _ui->toggleUIButtonsVisible(visible);
    }
}

display::DisplayObject& BuildingBase::collectBoundsObject() {
    return _ui ? _ui->getCollectBoundsObject() : *this;
}

void BuildingBase::viewUpdated() {
    if (!_view) {
        return;
    }
    _display = _view->getDisplay();
    // The view may report the same picture in another size. It is a child already then, and only
    // needs placing again.
    if (_display && _display->parent() != this) {
        addChild(_display);
    }
    updateImage();
}

void BuildingBase::updateImage() {
    if (_display) {
        // The picture's origin goes to the front corner of the footprint, whose sides setRotated()
        // has already swapped. For 3 by 2 tiles that is (75, 125) in pixels.
        const Point frontCorner = IsoField::isoToLocal({isoWidth, isoLength});
        _display->setScaleX(rotated() ? -1 : 1);
        _display->setX(frontCorner.x);
        _display->setY(frontCorner.y);
        // Measured relative to the building, so that moving it later only takes adding x() and
        // y().
        _displayBounds = _display->getBounds(this);
        _displayBounds.width += 1;
        _displayBounds.height += 1;
    }
    // The size has to be set before recalculateIsoBounds(), which changes only the origin and then
    // has the field sort by the whole rectangle. Without a picture the initial bounds give 2 by 2,
    // so the building still covers a cell.
    screenBounds.width = _displayBounds.width + 1;
    screenBounds.height = _displayBounds.height + 1;
    recalculateIsoBounds();
    updateDebugOverlays();
}

void BuildingBase::recalculateIsoBounds() {
    screenBounds.x = x() + _displayBounds.x;
    screenBounds.y = y() + _displayBounds.y;
    if (field()) {
        field()->forceResortSingleSprite(*this);
    }
}

std::vector<BorderPathItem> BuildingBase::getUpgradeFencePath() const {
    const Point back{0, 0};
    const Point right{isoWidth, 0};
    const Point front{isoWidth, isoLength};
    const Point left{0, isoLength};
    // A side of 3 or 5 tiles runs from front to right, one of 1, 2 or 4 from right to front.
    const bool isOdd = isoLength > 1 && std::fmod(isoLength, 2.0F) == 1;
    return {{front, left},
            {left, back},
            {back, right},
            isOdd ? BorderPathItem{front, right} : BorderPathItem{right, front}};
}

void BuildingBase::setDebugOverlays(DebugOverlays overlays) {
    const bool wereCellsShown = std::exchange(_debug, overlays).cells;
    if (_display && wereCellsShown != overlays.cells) {  // else the alpha is the view's own
        _display->setAlpha(overlays.cells ? 0.4F : 1);
    }
    updateDebugOverlays();
}

void BuildingBase::updateDebugOverlays() {
    // The overlays are made anew each time, since the bounds they show may have changed.
    for (const Ref<DisplayObject>& overlay : std::exchange(_debugViews, {})) {
        overlay->removeFromParent(true);
    }
    if (_debug.bounds) {
        const auto quad = make<display::Quad>(screenBounds.width, screenBounds.height, 0xFFFF00);
        quad->setX(_displayBounds.x);
        quad->setY(_displayBounds.y);
        quad->setAlpha(0.3F);
        _debugViews.push_back(addChild(quad));
    }
    if (_debug.cells) {
        const SortBox& box = sortBox();
        const auto quad = make<display::Quad>(box.maxX - box.minX, box.maxY - box.minY, 0xFF0000);
        // Turned by 45 degrees and then stretched, one tile along x becomes (0.707 * 106.07, 0.707
        // * 35.36) = (75, 25), just as isoToLocal() has it. The stretching must follow the turn,
        // so it is set on a parent.
        quad->setRotation(std::numbers::pi_v<float> / 4);
        const auto footprint = make<display::Sprite>();
        footprint->addChild(quad);
        footprint->setScaleX(IsoField::TILE_WIDTH / std::numbers::sqrt2_v<float>);
        footprint->setScaleY(IsoField::TILE_HEIGHT / std::numbers::sqrt2_v<float>);
        UILayer::updatePosition({-isoDX, -isoDY}, *footprint);
        footprint->setAlpha(0.6F);
        // Index 0 puts it beneath the picture, which setDebugOverlays() makes translucent.
        _debugViews.push_back(addChildAt(footprint, 0));
    }
    if (_debug.clickZone) {
        _debugViews.push_back(addChild(_clickZone.createDebugView()));
    }
}

}  // namespace game::farm
