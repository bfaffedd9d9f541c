#pragma once

#include "animation/SkeletalAnimationClip.h"
#include "board_view/heroes/Hero.h"

namespace game::board_view {

/// A character of the library "common". Its position is the point between its feet.
class CharacterAnimationView : public animation::SkeletalAnimationClip, public IHeroView {
public:
    static constexpr const char* MAIN_CHARACTER = "MainCharacter";
    static constexpr const char* ANTAGONIST = "AntagonistCharacter";
    // The two sides of a level on which the boss plays.
    static constexpr const char* BOSS_AI_PROTAGONIST = "BossIIProtagonistCharacter";
    static constexpr const char* BOSS_AI_ANTAGONIST = "BossIIAntagonistCharacter";

    /// Null while the library isn't loaded, and for a skeleton that it lacks.
    static Ref<CharacterAnimationView> create(std::string_view skeleton);

    void playStateAnimation(const std::string& name, bool repeat, Delegate<void()> onComplete) override;

    /// The character's hand, for what it holds and what flies at it.
    Ref<DisplayObjectContainer> getStoneContainer() const;
    /// Null for all but the heroine.
    Ref<DisplayObjectContainer> getPosterContainer() const { return getBoneSlot("poster_container"); }
};

}  // namespace game::board_view
