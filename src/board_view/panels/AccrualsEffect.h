#pragma once

#include "board_view/graphics/ArmaturePoolObject.h"
#include "display/tree/Sprite.h"

namespace game::match3 {
class GameStone;
}

namespace game::board_view {

/// A figure of the board away from it: in flight, or on a panel.
class AccrualsEffect : public display::Sprite {
public:
    static constexpr const char* STAR = "star";

    /// It plays already. The name is a figure's, or that of one of its levels: "red", "netLvl1". Null where there is no
    /// such thing.
    static Ref<AccrualsEffect> getEffect(std::string_view name);
    static Ref<AccrualsEffect> getEffectOrStar(std::string_view name);
    /// The face of the friend in a milk stone; a star where it has none.
    static Ref<AccrualsEffect> getFriendOrStar(const match3::GameStone& milk);
    /// Takes it away, ends its tweens and gives its figure back. Twice does no harm.
    static void putEffect(display::DisplayObject& effect);

    void dispose() override;

private:
    ArmaturePoolObject _poolObject;
};

}  // namespace game::board_view
