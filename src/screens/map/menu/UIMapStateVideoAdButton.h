#pragma once

#include "platform/base/Hold.h"
#include "ui/elements/UIButton.h"

namespace game::player {
class BillingItem;
}

namespace game::screens {

/// Offers a video for coins, which then fly from the button to their panel. A button that starts hidden stays so until
/// the menu is built again.
class UIMapStateVideoAdButton : public ui::UIButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void triggered() override;

protected:
    void onUIInitialized() override;
    void onDesrtoying() override { _listening.release(); }

private:
    void onUserUpdate(events::Event& /*event*/) { updateVisibility(); }
    void updateVisibility();
    void onSuccessVideo();

    display::TextField* _tfCount = nullptr;
    Ref<player::BillingItem> _videoBillingItem;
    Hold _listening;
};

}  // namespace game::screens
