// What the map's views share in using the clips of the library "common".
#pragma once

#include <string_view>

#include "assets/libraries/AssetManager.h"
#include "display/text/TextField.h"

namespace game::screens {

/// Plays an animation as often as its data says.
inline constexpr int OWN_TIMES = animation::PlaySettings::OWN_PLAY_TIMES;

/// Null where the library has no such armature.
template <class Clip = animation::SkeletalAnimationClip>
Ref<Clip> createCommonClip(std::string_view armature) {
    const Ref<assets::AssetsLibrary> common = assets::AssetManager::getByName("common");
    return common ? std::static_pointer_cast<Clip>(common->createSkeletalAnimationClip(armature, Clip::info()))
                  : nullptr;
}

/// A text field in the map's font that moves with a bone of the clip and shrinks its text to fit. Where the clip has
/// no such bone, the field is never shown.
Ref<display::TextField> addTextToSlot(const animation::SkeletalAnimationClip& clip, std::string_view bone,
                                      const Rectangle& box, float fontSize, uint32_t color);

}  // namespace game::screens
