#pragma once

#include "board_view/gfx/ArmatureGfx.h"

namespace game::board_view {

/// A ghost: it comes out of a portal, hovers, now and then makes a face, and goes back into a portal. One of two levels
/// looks different and makes no faces.
class GhostGfx : public ArmatureGfx {
public:
    static constexpr const char* FIGURE = "ghostItem";

    void beginCreate() override;
    void destroy() override;
    Ref<BaseStoneGfx> clone() const override { return applyBaseCloneParams(make<GhostGfx>()); }

    void animateAppearing();
    /// Returns the seconds until it is gone.
    float animateDisappearing();
    float playEffect(std::string_view nameEffect) override;

    void explode() override;
    float explodeDuration() const override { return _explodeDuration; }

    StoneSubLayer defaultLayer() const override { return StoneSubLayer::Ghost; }
    bool isConstantLayer() const override { return false; }

    /// Whether the stone's wrapper waits for the death animation.
    bool hasExplodeAnimation = true;
    /// When false, the ghost makes its faces without a sound.
    bool isGameActive = true;

private:
    std::string atLevel(std::string_view animation) const;
    void animateIdle();
    void onAppeared();
    void onHitPlayed();

    bool _canPlayIdle = true;
    bool _canPlayActiveIdle = true;
    float _explodeDuration = 0;
};

}  // namespace game::board_view
