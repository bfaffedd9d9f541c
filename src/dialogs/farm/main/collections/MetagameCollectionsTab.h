#pragma once

#include "dialogs/farm/main/BaseMetagemeMainTab.h"
#include "platform/tween/Tween.h"

namespace game::dialogs {

/// The list of the collections that the player can work on, under an offer of the small lootbox.
class MetagameCollectionsTab : public BaseMetagemeMainTab {
public:
    explicit MetagameCollectionsTab(DovizudivMetagameMainDialog& dialog)
        : BaseMetagemeMainTab(dialog, "MetagameCollectionsTab") {}
    void dispose() override;

    void initialize(const farm::MetagameMainTabParams& params) override;
    bool showUserLevel() const override { return false; }

private:
    void update() override;
    void resize() override;
    void initTopBlock(const std::string& block);
    void updateTopBlocks() const;

    void collectionShowArrow(events::Event& event);
    void addListenerHide();
    void collectionHideArrow(events::Event& /*event*/) { hideArrows(); }
    void hideArrows();

    tween::Tween _arrowsGrace;
    Hold _awaitingTouch;
};

}  // namespace game::dialogs
