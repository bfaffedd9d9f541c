/*
 * Fills the two tiles of the video offer: one whose button starts the video, and one that ticks
 * itself off. Both take their reward from the ad offer's billing item, and the second uses the
 * same tickOff() sequence as the farm tasks.
 */
#include "dialogs/farm/main/tasks/videoTiles.h"

#include "player/billing/BillingItem.h"
#include "player/rewards/Reward.h"
#include "player/user/M3User.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

player::RewardItem MetagameVideoTileBase::getReward() {
    const Ref<player::BillingItem> item = player::M3User::instance().adOffer()->coinsVideoBillingItem();
    return item ? item->getFirstRewardItem() : player::RewardItem();
}

void MetagameVideoTileBase::updateView() {
    showIcon("metaGame/icons/buildings/icon_video.png");
    showChapter({});
    // The row shows a fixed coin picture; only the quantity comes from the offer.
    showRewards({{.name = "coin_one", .count = getReward().q}});
    _tfDescr->setText(services::T::text("q_coins_video_task"));
}

void MetagameVideoFakeTaskTile::updateView() {
    MetagameVideoTileBase::updateView();
    ui::UIButton* const button = getButton("ButtonVideo");
    button->setLabel(services::T::domainText("common", "free"));
    ui::whenClicked(this, button, [this] { player::M3User::instance().adOffer()->showCoinsVideo(_onVideoSuccess); });
}

void MetagameVideoFakeTaskCompleteTile::updateView() {
    MetagameVideoTileBase::updateView();
    getButton("ButtonEnd")->setVisible(false);
    showEmptyCheck();
    std::vector<widgets::RewardAnimationData> flights = rewardFlights();
    // The flights carry the picture's name, so each gets the name of the item really given.
    for (widgets::RewardAnimationData& flight : flights) {
        flight.name = getReward().itemName;
    }
    // Done, because the user already has the coins and the flight only shows them.
    tickOff(std::move(flights), Payment::Done, _dialog);
}

}  // namespace game::dialogs
