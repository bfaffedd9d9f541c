/*
 * Turns the library, armature and frame names of a building's record into a clip that plays inside
 * a container. initView() finds the library and creates the clip; onAssetLibraryReady() starts the
 * idle animation, tells the building, and then tries the creation animation, which ends in idle
 * again. The names come from virtual getters, so a subclass can show something else along the same
 * path. The container outlives each clip, so a new armature does not change what getDisplay()
 * returns.
 */
#include "farm/field/views/AnimationClipObjectView.h"

#include <fmt/format.h>

#include "assets/libraries/AssetManager.h"
#include "farm/field/objects/BuildingBase.h"
#include "platform/util/Cc.h"

namespace game::farm {

void AnimationClipObjectView::dispose() {
    _container->removeFromParent(true);
    _clip = nullptr;
    assets::AssetManager::unsubscribeLibrary("", this);
    BaseObjectView::dispose();
}

std::string AnimationClipObjectView::getLibrName() const {
    return _bld.info().lib;
}

std::string AnimationClipObjectView::getInitArmName() const {
    return _bld.info().arm;
}

std::string AnimationClipObjectView::getInitAnimName() const {
    return _bld.info().frame;
}

Ref<assets::AssetsLibrary> AnimationClipObjectView::getAssetsLibrary() {
    const std::string name = getLibrName();
    if (name.empty()) {
        Cc::warn("BuildingBase.getAssetsLibrary() :: trying to access assets library without a name  @ " + className());
        return nullptr;
    }
    return assets::AssetManager::getByName(name, refTo(this));
}

void AnimationClipObjectView::initView() {
    // If the library reports ready during its own lookup, the new clip does not exist yet. The
    // flag makes onAssetLibraryReady() just note the fact, and the call at the end of this method
    // does the rest.
    _isInitingView = true;
    const Ref<assets::AssetsLibrary> library = getAssetsLibrary();
    const std::string armature = getInitArmName();
    if (!library || armature.empty()) {
        _isInitingView = false;
        Cc::log(fmt::format("BuildingBase.initImage() :: graphics is empty. Lib: {}, armature: {}, building name: {}",
                            getLibrName(), armature, _bld.info().name));
        return;
    }
    // The old clip goes only after the names have been checked: with an empty armature name it
    // stays on show, but with an unknown armature it is gone and _clip becomes null.
    if (_clip) {
        _clip->removeFromParent(true);
    }
    _clip = library->createSkeletalAnimationClip(armature, customClass());
    _isInitingView = false;
    if (!_clip) {
        Cc::warn(fmt::format("BuildingBase.initImage() :: couldn't find armature '{}' in lib '{}'  @ {}", armature,
                             getLibrName(), className()));
        return;
    }
    // Index 0 puts a replacement below whatever subclasses have added to the container.
    _container->addChildAt(_clip, 0);
    // _isAssetLibraryReady is not lowered again, so a later initView() starts its clip without
    // waiting for another notice.
    if (_clip->isReallyReady() || _isAssetLibraryReady) {
        onAssetLibraryReady(library);
    }
}

void AnimationClipObjectView::onAssetLibraryReady(const Ref<assets::AssetsLibrary>& /*library*/) {
    _isAssetLibraryReady = true;
    if (_isInitingView) {
        return;
    }
    playIdle();
    _bld.viewUpdated();
    // For the frame "barn" this looks for "barn_create". Where that is not to be played,
    // playIdle() runs a second time, which play() ignores because the animation is already on.
    playCreateAnimation(getInitAnimName() + "_create");
}

float AnimationClipObjectView::getAnimLength(std::string_view suffix) const {
    return _clip ? _clip->getAnimLength(getInitAnimName().append(suffix)) : 0;
}

bool AnimationClipObjectView::isDifFrameWParent() const {
    const BuildingDO& info = _bld.info();
    // A building without a parent record counts as different, so a first level qualifies. During
    // an upgrade nothing does.
    return !_bld.isUpgrading() && (!info.parentDO || info.frame != info.parentDO->frame);
}

bool AnimationClipObjectView::playCreateAnim() const {
    return isDifFrameWParent() && !_bld.createdFromEvent.empty();
}

void AnimationClipObjectView::playCreateAnimation(const std::string& name) {
    if (playCreateAnim() && _clip && _clip->hasAnimation(name)) {
        playCreate(name);
    } else {
        playIdle();
    }
}

void AnimationClipObjectView::playCreate(const std::string& name) {
    _createIsPlaying = true;
    play(name, {this, &AnimationClipObjectView::onPlayCreateCompleted});
}

void AnimationClipObjectView::onPlayCreateCompleted() {
    // Idle comes first, so _createIsPlaying is already false when the building reacts.
    playIdle();
    _bld.viewUpdated();
}

void AnimationClipObjectView::playIdle() {
    _createIsPlaying = false;
    play(getInitAnimName());
}

void AnimationClipObjectView::play(const std::string& animation, Delegate<void()> onComplete) {
    if (_clip && _clip->animationName() != animation) {
        _clip->gotoAndPlay(animation, animation::PlaySettings::OWN_PLAY_TIMES, std::move(onComplete));
    }
}

}  // namespace game::farm
