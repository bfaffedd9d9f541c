#pragma once

#include "board_view/gfx/BaseStoneGfx.h"
#include "board_view/graphics/ArmaturePoolObject.h"

namespace game::board_view {

/// A view that is one figure of the pool, beneath whatever its kind adds.
class ArmatureGfx : public BaseStoneGfx {
public:
    /// What the next beginCreate() shows, if it differs from what was set last. Without a name it is the figure's first
    /// animation; if it is not to play, the first frame of that. Without an id it is nothing.
    void setGfx(std::string_view id, bool play, std::string_view animationName = {});

    void beginCreate() override;
    void destroy() override;
    void updateMirrored(bool value, bool immediately) override;
    bool mirrored() const override { return _mirror != nullptr; }
    void setGfxVisible(bool visible) override;

    /// Empty before beginCreate() and after destroy().
    const ArmaturePoolObject& armatureObj() const { return _armatureObj; }

protected:
    /// Shows it at once. Whoever waited for the end of the animation before is not told.
    void updateArmatureObj(std::string_view id, bool play, std::string_view animationName = {});
    /// Instead of what was set, and until it has ended. A hidden figure plays nothing.
    /// Returns its seconds.
    float playInBetween(std::string_view id, std::string_view animationName = {});
    /// Of a view that has nothing to play when it is hit: a twin is seen a moment longer.
    float plainExplodeDuration() const;

    /// The last step of every clone().
    Ref<BaseStoneGfx> applyBaseCloneParams(const Ref<ArmatureGfx>& gfx) const;
    void destroyMirror();

    const std::string& id() const { return _id; }
    bool isGfxVisible() const { return _armatureObj && _gfxVisible; }

    ArmaturePoolObject _armatureObj;

private:
    void playAnimationComplete();

    std::string _id;
    std::string _animation;
    bool _play = false;
    bool _updateGfx = false;
    bool _gfxVisible = true;
    bool _playedAnimation = false;  // one is played in between
    Ref<BaseStoneGfx> _mirror;
};

}  // namespace game::board_view
