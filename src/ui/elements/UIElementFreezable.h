#pragma once

#include "ui/elements/UIElement.h"

namespace game::ui {

/// A panel that stops reacting while something else has the stage: a reward that flies to it, a purchase, the wait
/// screen (Repository::freezePanels). Freezes are not counted: the first one that ends unfreezes the panel. Only the
/// wait screen's is kept apart, and it calls no hooks.
class UIElementFreezable : public UIElement {
public:
    void dispose() override;

    bool isFreezed() const { return _frozen || _frozenFrowWaiter; }
    /// Ends the freeze of this panel alone: its reward has landed.
    void unfreeze();

protected:
    void onUIInitialized() override;
    virtual void onFreezed() {}
    virtual void onUnfreezed() {}

private:
    void toggleFreeze(events::Event& event);

    Hold _hearingFreeze;
    Hold _hearingUnfreeze;
    bool _frozen = false;
    bool _frozenFrowWaiter = false;
};

}  // namespace game::ui
