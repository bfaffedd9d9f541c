// The sheets that lie between the game and whatever is modal. BlockerManager makes them.
#pragma once

#include "display/drawing/Image.h"
#include "display/tree/Sprite.h"
#include "platform/base/Hold.h"
#include "platform/events/Event.h"

namespace game::ui {

/// Takes all touches on the stage and far beyond it, and shows nothing.
class BlockerLayerBase : public display::Sprite {
public:
    static constexpr float EXTRA_SIZE = 512;  ///< how far it reaches beyond each edge of the stage

    void construct() override;
    void dispose() override;

    /// Ends the share of one user.
    virtual void destroy();

protected:
    virtual void onResize();

    const Ref<display::Quad> _background = make<display::Quad>(64.0F, 64.0F, 0);

private:
    void resizeHandler(events::Event& /*event*/) { onResize(); }

    Hold _listening;
};

/// The dark veil that all dialogs share. It fades in for its first user, and out after its last.
class BlockerLayerAlpha : public BlockerLayerBase {
public:
    void construct() override;

    /// The last user's alpha holds for all. A veil that is fading out comes back.
    void incrementUseCount(float alpha);
    void setMaxAlpha(float maxAlpha);
    void destroy() override;

private:
    void playAppear();
    void destroyAlphaLayer() { BlockerLayerBase::destroy(); }

    float _alpha = 0;
    float _maxAlpha = 1;
    int _useCount = 0;
};

/// Shows the game out of focus, as it was without dialogs when the layer was made or the window last resized.
class BlockerLayerBlur : public BlockerLayerBase {
public:
    void dispose() override;

protected:
    void onResize() override;

private:
    void destroyTexture();
    void captureTexture();

    Ref<display::Image> _image;
};

}  // namespace game::ui
