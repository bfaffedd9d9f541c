#pragma once

#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class CombinationFinder;
class Direction;
class GameField;
class GameStone;
}  // namespace game::match3

namespace game::board_view {

/// Shows to which sides the ice creams on the board can be swapped. It has no timer: it shows them when it is asked to.
class IceCreamHintLayaer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    IceCreamHintLayaer() : BaseLayer("layer_field_ice_cream_hint") { touchable = false; }

    void createHintAnimations();

private:
    bool canRoll(const match3::GameStone& iceCream, const match3::Direction* direction) const;

    match3::GameField* _field = nullptr;
    match3::CombinationFinder* _combinationFinder = nullptr;
};

}  // namespace game::board_view
