#pragma once

#include <string>

#include "board_view/gfx/ArmatureGfx.h"
#include "display/text/TextField.h"

namespace game::match3 {
struct PlatformTriggerData;
}

namespace game::board_view {

/// A button or a lever, in the colour of the stones that it asks for and with the number that is still needed.
class PlatformTriggerGfx : public ArmatureGfx {
public:
    void construct() override;
    void dispose() override;

    void setStone(const match3::GameStone& stone) override;
    void beginCreate() override;
    Ref<BaseStoneGfx> clone() const override;

    void explode() override;
    void stoneLevel(int /*level*/) override { showCount(); }
    float explodeDuration() const override { return _explodeDuration; }

    StoneSubLayer defaultLayer() const override { return _defaultLayer; }
    bool isConstantLayer() const override { return false; }
    bool updateByLevel() const override { return true; }

    const std::string& countText() const { return _textFied->text(); }

private:
    /// The name of an animation, such as "platformBtn_explode_red" for the deed "explode_".
    std::string nameOf(std::string_view deed) const;
    void explodeComplete() { _armatureObj.play(nameOf("")); }
    void showCount();

    bool _isLever = false;
    const match3::PlatformTriggerData* _data = nullptr;
    Ref<display::TextField> _textFied;
    float _explodeDuration = 0;
};

}  // namespace game::board_view
