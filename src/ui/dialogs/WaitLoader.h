#pragma once

#include "animation/SkeletalAnimationClip.h"
#include "display/drawing/Quad.h"
#include "platform/base/Hold.h"
#include "platform/events/Event.h"
#include "shell/dialogs/IDialogManager.h"

namespace game::ui {

/// The wait screen: it covers the game, and its dialogs, while a server or a store is waited for.
class WaitLoader : public display::Sprite {
public:
    void construct() override;
    void dispose() override;

    void show(shell::WaitScreen look);
    void hide();

private:
    void onResize(events::Event& /*event*/) { layOut(); }
    void layOut();

    const Ref<display::Quad> _background = make<display::Quad>(64.0F, 64.0F, 0);
    Ref<animation::SkeletalAnimationClip> _clip;
    Hold _listening;
};

}  // namespace game::ui
