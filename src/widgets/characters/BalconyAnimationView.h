#pragma once

#include "animation/SkeletalAnimationClip.h"
#include "board_view/heroes/CharacterAnimationView.h"

namespace game::widgets {

/// A balcony with lights and a place for a character, whose skeleton the first of the clip's additional arguments
/// names.
class BalconyAnimationView : public animation::SkeletalAnimationClip {
public:
    bool isProtagonist() const {
        return settings().additionalArguments[0].toText() == board_view::CharacterAnimationView::MAIN_CHARACTER;
    }
    bool isAntagonist() const { return !isProtagonist(); }
    /// Null where the armature has no such slot.
    Ref<DisplayObjectContainer> getHeroContainer() const { return getBoneSlot("conteiner"); }
    void toggleLights(bool on) { gotoAndPlay(on ? "on" : "off", 1); }
};

}  // namespace game::widgets
