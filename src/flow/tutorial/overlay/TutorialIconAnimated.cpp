/*
 * Creates the character's clip on the first call and restarts it on later ones; if the library
 * yields no clip, the next call tries again.
 */
#include "flow/tutorial/overlay/TutorialIconAnimated.h"

#include "assets/libraries/AssetManager.h"

namespace game::flow {

void TutorialIconAnimated::initialise() {
    if (!_clip) {
        _clip = assets::AssetManager::getByName("common")->createSkeletalAnimationClip(_nameAnimation);
        if (!_clip) {
            return;
        }
        addChild(_clip);
    }
    if (_entersFirst) {
        _clip->gotoAndPlay("In", 1, {this, &TutorialIconAnimated::idle});
    } else {
        idle();
    }
}

}  // namespace game::flow
