#pragma once

#include "platform/context/AppContext.h"
#include "ui/dialogs/BlockerLayers.h"

namespace game::ui {

/// One user's share of a blocker layer. The layer is let go with it, however its holder ends.
class [[nodiscard]] Blocker {
public:
    Blocker() = default;
    explicit Blocker(const Ref<BlockerLayerBase>& layer)
        : _layer(layer), _share(layer.get(), [raw = layer.get()] { raw->destroy(); }) {}

    void destroy() { *this = {}; }
    void updateVisibility(bool visible) const;
    /// Has an effect on the dark veil only.
    void setMaxAlpha(float maxAlpha) const;

private:
    Weak<BlockerLayerBase> _layer;
    Hold _share;
};

/// Puts blockers into the application's layer "LayerDialogOverlay", above the game and its panels and below the
/// dialogs.
class BlockerManager : public Object {
public:
    static BlockerManager& getInstance() { return context::AppContext::get<BlockerManager>(); }

    /// The dark veil, of which there is only one.
    Blocker createBlocker(float alpha = 0.7F);
    /// The game out of focus, below all other blockers.
    Blocker createBlurBlocker();
    Blocker createTransparentBlocker();
    Blocker createBlockerWithDisplay(const Ref<display::DisplayObject>& display);

    /// Removes all blockers, whoever holds them; the dark veil only loses one of its users.
    void unlockAll();

private:
    Weak<BlockerLayerAlpha> _currentVisibleBlocker;
};

}  // namespace game::ui
