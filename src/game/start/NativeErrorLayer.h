#pragma once

#include "display/drawing/Quad.h"
#include "display/text/TextField.h"
#include "display/tree/BaseLayer.h"
#include "shell/layout/GameResizer.h"

namespace game::app {

/// Darkens the whole window and shows a text on it, for errors that happen while no dialog can be shown.
class NativeErrorLayer : public display::BaseLayer {
public:
    NativeErrorLayer(std::string_view text, shell::GameResizer& resizer);
    void construct() override;

    /// Lets a tap remove the layer and call back.
    void closeOnTap(Delegate<void()> onClosed);

private:
    void onTouch(display::TouchEvent& event);
    void onResize(events::Event& /*event*/) { fitToStage(); }
    void fitToStage();

    shell::GameResizer& _resizer;
    Ref<display::Quad> _veil;
    Ref<display::TextField> _message;
    Delegate<void()> _onClosed;
};

}  // namespace game::app
