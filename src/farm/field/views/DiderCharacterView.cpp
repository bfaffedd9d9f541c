/*
 * Dresses a character in the player's current items and lets a scene put a second clip in front.
 * The usual clip gets its skin when the library is ready, and SKIN_CHANGED renews the items from
 * then on. playScenarioAnimation() hides that clip, plays the scene's own in the same container
 * and announces the end with SCEN_ANIM_FINISHED.
 */
#include "farm/field/views/DiderCharacterView.h"

#include "assets/libraries/AssetsLibrary.h"
#include "farm/field/objects/BuildingBase.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"
#include "platform/util/Cc.h"

namespace game::farm {

void DiderCharacterView::dispose() {
    // Listening stops before the skin goes, because onSkinChanged() relies on _skin.
    _hearingSkin.release();
    disposeOldScenarioAnimation();
    if (const Ref<Skin> skin = std::exchange(_skin, nullptr)) {
        skin->dispose();
    }
    AnimationClipObjectView::dispose();
}

void DiderCharacterView::onAssetLibraryReady(const Ref<assets::AssetsLibrary>& library) {
    AnimationClipObjectView::onAssetLibraryReady(library);
    // The library's notice can arrive more than once; the test for _skin keeps it to one skin and
    // one listener.
    if (_clip && !_skin) {
        _skin = dress(*_clip);
        _hearingSkin =
            FarmUser::instance().listen(FarmGameEvent::SKIN_CHANGED, {this, &DiderCharacterView::onSkinChanged});
    }
}

Ref<DiderCharacterView::Skin> DiderCharacterView::dress(const animation::SkeletalAnimationClip& clip) {
    const auto skin = make<Skin>(clip, "miniEl");
    skin->wearItems(FarmUser::instance().skinManager().currentItems());
    return skin;
}

void DiderCharacterView::onSkinChanged(events::Event& /*event*/) {
    _skin->wearItems(FarmUser::instance().skinManager().currentItems());
}

void DiderCharacterView::playScenarioAnimation(const std::string& armature, const std::string& animationName,
                                               float xflip) {
    // The same armature keeps its clip and just changes the animation. An empty name removes the
    // scene's clip and creates none, so the usual clip becomes visible again below.
    if (armature != _scenarioArmature) {
        disposeOldScenarioAnimation();
        createScenarioAnimation(armature);
    }
    if (_clip) {
        _clip->setVisible(!_scenarioAnimation);
    }
    const bool canPlay = _scenarioAnimation && _scenarioAnimation->hasAnimation(animationName);
    if (canPlay) {
        // Zero leaves the scale as it is; -1 mirrors the clip.
        if (xflip != 0) {
            _scenarioAnimation->setScaleX(xflip);
        }
        _scenarioAnimation->gotoAndPlay(animationName, animation::PlaySettings::OWN_PLAY_TIMES,
                                        {this, &DiderCharacterView::dispatchScenAnimFinshed});
    } else if (!armature.empty()) {
        Cc::warn("A scene asks for the missing animation '" + animationName + "' of '" + armature + "'");
    }
    _bld.viewUpdated();
    // With nothing to play, no clip will ever call back, so the end is announced here. Otherwise a
    // scene that waits for the event would hang.
    if (!canPlay) {
        dispatchScenAnimFinshed();
    }
}

void DiderCharacterView::createScenarioAnimation(const std::string& armature) {
    const Ref<assets::AssetsLibrary> library = armature.empty() ? nullptr : getAssetsLibrary();
    if (library && (_scenarioAnimation = library->createSkeletalAnimationClip(armature))) {
        // The name is kept only on success, so after a failure the next request for this armature
        // tries again.
        _scenarioArmature = armature;
        _scenarioSkin = dress(*_scenarioAnimation);
        _container->addChild(_scenarioAnimation);
    }
}

void DiderCharacterView::disposeOldScenarioAnimation() {
    _scenarioArmature.clear();
    if (_scenarioAnimation) {
        // The skin is disposed of while the clip that it dresses still exists.
        std::exchange(_scenarioSkin, nullptr)->dispose();
        std::exchange(_scenarioAnimation, nullptr)->removeFromParent(true);
    }
}

}  // namespace game::farm
