#pragma once

#include "board_view/graphics/ArmaturePoolObject.h"
#include "display/tree/Sprite.h"

namespace game::match3 {
class GameStone;
}

namespace game::board_view {

/// An armature of the board shown outside the board: in flight, or on a panel.
class AccrualsEffect : public display::Sprite {
public:
    static constexpr const char* STAR = "star";

    /// Returns an effect that is already playing. The name is that of an armature, or of one of its levels: "red",
    /// "netLvl1". Null for an unknown name.
    static Ref<AccrualsEffect> getEffect(std::string_view name);
    static Ref<AccrualsEffect> getEffectOrStar(std::string_view name);
    /// The face of the friend in a milk stone; a star where it has none.
    static Ref<AccrualsEffect> getFriendOrStar(const match3::GameStone& milk);
    /// Removes the effect, kills its tweens and returns its armature to the pool. A second call does no harm.
    static void putEffect(display::DisplayObject& effect);

    void dispose() override;

private:
    ArmaturePoolObject _poolObject;
};

}  // namespace game::board_view
