/*
 * Shows how far a contract has grown in a bed or a tree. tick() compares the factory's contract
 * and stage with those on show: another contract rebuilds the clip through initView(), while
 * another stage only plays its transition and renews the mark. The overridden name getters read
 * _contract and _stage, which is how the base class comes to the right armature and animation.
 */
#include "farm/field/views/DiderCropView.h"

#include "assets/libraries/AssetManager.h"
#include "farm/field/objects/FactoryBase.h"
#include "platform/context/AppContext.h"
#include "services/sound/SoundManager.h"

namespace game::farm {

DiderCropView::DiderCropView(FactoryBase& crop, std::string animTag, Point markPosition)
    : AnimationClipObjectView(crop), _factory(crop), _animTag(std::move(animTag)), _markPosition(markPosition) {}

int DiderCropView::selectStage(int secondsLeft, int secondsTotal) {
    if (secondsLeft == 0) {
        return RIPE;
    }
    // Of 100 seconds, 80 left is a progress of 0.2 and gives stage 1, 50 left gives stage 2 and 20
    // left gives stage 3. A length of 0 counts as no progress, which avoids a division by zero.
    const double progress = secondsTotal > 0 ? 1 - static_cast<double>(secondsLeft) / secondsTotal : 0;
    return progress < 0.33 ? 1 : progress < 0.66 ? 2 : 3;
}

int DiderCropView::currentStage() const {
    const Contract* const growing = _factory.activeContract();
    return !_contract ? 0 : selectStage(_factory.contractTimeRemain(), growing ? growing->getStageLengthWEffects() : 0);
}

std::string DiderCropView::getInitArmName() const {
    return _contract ? _animTag + "_" + _contract->name : AnimationClipObjectView::getInitArmName();
}

std::string DiderCropView::getInitAnimName() const {
    return _contract ? "stage" + std::to_string(_stage) : AnimationClipObjectView::getInitAnimName();
}

void DiderCropView::initView() {
    // Both fields must be set before the base call, which asks the name getters for the armature.
    _contract = _factory.contractData();
    _stage = currentStage();
    AnimationClipObjectView::initView();
    // From here on playCreateAnim() is false, so a rebuild for another contract does not play the
    // building's own creation animation.
    _hasBeenShown = true;
    playTransition();
    checkDone();
}

void DiderCropView::tick() {
    if (_contract != _factory.contractData()) {
        initView();
    } else if (const int stage = currentStage(); std::exchange(_stage, stage) != stage) {
        playTransition();
        checkDone();
    }
}

void DiderCropView::playTransition() {
    if (!_clip || !_contract) {
        return;
    }
    // Plays once; onPlayCreateCompleted() then goes on to idle, so "create2" leads to "stage2".
    _clip->gotoAndPlay("create" + std::to_string(_stage), 1, {this, &DiderCropView::onPlayCreateCompleted});
    if (_stage == RIPE) {
        context::AppContext::get<services::SoundManager>().playSound("grow_wheat");
    }
}

void DiderCropView::checkDone() {
    // The old mark goes at any stage, so a harvested bed loses it and a ripe one does not collect
    // two.
    if (const Ref<animation::SkeletalAnimationClip> mark = std::exchange(_animationDone, nullptr)) {
        mark->removeFromParent(true);
    }
    const Ref<assets::AssetsLibrary> library = _stage == RIPE ? assets::AssetManager::getByName("metaCommon") : nullptr;
    if (library && (_animationDone = library->createSkeletalAnimationClip("cropReady"))) {
        _animationDone->gotoAndPlay("cropReady");
        _animationDone->setX(_markPosition.x);
        _animationDone->setY(_markPosition.y);
        _container->addChild(_animationDone);
    }
}

float DiderCropClearView::getAnimLength(std::string_view suffix) const {
    // A first level with 2.5 seconds of its own gives 2.5; a second level gives 3 whatever its
    // clip holds.
    const float own = _bld.info().level > 1 ? 0 : AnimationClipObjectView::getAnimLength(suffix);
    return own > 0 ? own : 3;
}

}  // namespace game::farm
