/*
 * Fetches the pictures for the load views from one asset library, found by its name. A missing
 * clip is replaced by an empty one, while a missing library makes the transition picture null,
 * which the caller has to check.
 */
#include "flow/views/stateLoaderLibrary.h"

#include "assets/libraries/AssetManager.h"
#include "platform/util/Cc.h"

namespace game::flow {

namespace {

constexpr const char* STATE_LOADER = "STATE_LOADER";

}  // namespace

Ref<animation::SkeletalAnimationClip> createCurtainClip() {
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName(STATE_LOADER);
    Ref<animation::SkeletalAnimationClip> clip = library ? library->createSkeletalAnimationClip("loaderAnim") : nullptr;
    if (!clip) {
        Cc::warn("The curtain's armature is missing");
        // With an empty clip callers can add, place and remove the curtain without checking for
        // null.
        clip = make<animation::SkeletalAnimationClip>();
    }
    clip->setName("CurtainsAnimation");
    return clip;
}

Ref<display::Image> createMapTransition() {
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName(STATE_LOADER);
    return library ? make<display::Image>(library->getTexture("back_transition")) : nullptr;
}

}  // namespace game::flow
