#pragma once

#include "board_view/graphics/ArmaturePoolObject.h"
#include "display/tree/IAnimatable.h"
#include "display/tree/Sprite.h"

namespace game::match3 {
class GameStone;
}

namespace game::board_view {

/// Where a stone's view belongs, from below.
enum class StoneSubLayer { Bottom, Middle, Top };

/// How a stone looks: an animated figure, with whatever its kind adds.
class BaseStoneGfx : public display::Sprite, public display::IAnimatable {
public:
    /// The view for the stone's kind, which shows the stone already.
    static Ref<BaseStoneGfx> create(const match3::GameStone& stone);

    void construct() override;
    void dispose() override;
    void advanceTime(float time) override;

    /// Shows what the stone is now.
    virtual void update(const match3::GameStone& stone) = 0;
    /// Whether it can show this stone, too.
    virtual bool isCompatible(const match3::GameStone& stone) const = 0;

    /// It was hit. Returns the seconds until it stands there again or is gone.
    virtual float explode(const match3::GameStone& /*stone*/) { return 0; }
    /// It appears, or becomes a bonus.
    virtual void playCreateAnimation() {}
    /// The last of what covered it is gone.
    virtual void blockersRemoved() {}

    virtual StoneSubLayer defaultLayer() const { return StoneSubLayer::Middle; }
    /// Goes over all others before it explodes.
    virtual bool explodeOnTopLayer() const { return false; }

    /// Covers that can't be seen through hide it.
    void setGfxVisible(bool visible);

protected:
    /// Takes another figure if the id is another, and plays the animation or shows its first frame.
    void setGfx(std::string_view id, bool play, std::string_view animation = {});
    ArmaturePoolObject& armature() { return _armature; }

private:
    ArmaturePoolObject _armature;
    std::string _id;
    std::string _animation;
    bool _play = false;
    bool _gfxVisible = true;
};

}  // namespace game::board_view
