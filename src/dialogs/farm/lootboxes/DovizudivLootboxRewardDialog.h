#pragma once

#include "dialogs/farm/common/LootboxAnimation.h"
#include "dialogs/farm/rewards/DovizudivRewardDialog.h"

namespace game::dialogs {

/// A lootbox flies in from the shop and waits. The first tap opens it and shows the contents; the next one lets them
/// fly to the panels. No tap counts while the box flies or opens.
class DovizudivLootboxRewardDialog : public DovizudivRewardDialog {
public:
    void triggered() override;

private:
    void initialize() override;
    void onPostResize(int width, int height) override;
    void onDesrtoying() override;
    void initChest() override {}
    void startAnimation() override {}

    /// Where the box rests, in the hints layer.
    Point restingPlace() const;
    void showCaptions(bool visible) const;
    void completeFlyAnimationHandler(display::Event& event);
    void completeOpenAnimationHandler(display::Event& event);
    void completeAnimationHandler(display::Event& /*event*/) { removeLootbox(); }
    void removeLootbox();

    /// It lies in the hints layer, outside the dialog.
    Ref<LootboxAnimation> _lootboxAnimation;
    Point _endPoint;
    bool _openedLootbox = false;
    Hold _tapsBlocked;
};

}  // namespace game::dialogs
