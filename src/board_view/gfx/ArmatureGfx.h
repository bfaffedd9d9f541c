#pragma once

#include "board_view/gfx/BaseStoneGfx.h"
#include "board_view/graphics/ArmaturePoolObject.h"

namespace game::board_view {

/// A stone view made of one pooled armature, beneath anything that subclasses add.
class ArmatureGfx : public BaseStoneGfx {
public:
    /// Sets what the next beginCreate() shows, if it differs from the last setting. An empty name is the armature's
    /// first animation; with `play` false only its first frame is shown. An empty id shows nothing.
    void setGfx(std::string_view id, bool play, std::string_view animationName = {});

    void beginCreate() override;
    void destroy() override;
    void updateMirrored(bool value, bool immediately) override;
    bool mirrored() const override { return _mirror != nullptr; }
    void setGfxVisible(bool visible) override;

    /// Empty before beginCreate() and after destroy().
    const ArmaturePoolObject& armatureObj() const { return _armatureObj; }

protected:
    /// Shows the armature at once. A pending completion callback of the previous animation is dropped.
    void updateArmatureObj(std::string_view id, bool play, std::string_view animationName = {});
    /// Plays an animation once in place of what was set with setGfx(). A hidden armature plays nothing. Returns the
    /// seconds.
    float playInBetween(std::string_view id, std::string_view animationName = {});
    /// The explode duration of a view without a hit animation: a mirrored twin stays visible a moment longer.
    float plainExplodeDuration() const;

    /// Copies the common state to a clone. It must be the last step of every clone().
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
    bool _playedAnimation = false;  // a one-off animation is playing
    Ref<BaseStoneGfx> _mirror;
};

}  // namespace game::board_view
