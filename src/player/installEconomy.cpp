/*
 * Fills the context with the members behind the shop, ads, rewards, tasks and events, then
 * connects the match-3 and farm parts to them. The connecting comes last because it reaches into
 * the new RewardManager and into the user, who must exist before the call.
 */
#include "player/installEconomy.h"

#include "player/ads/StandInAdsSdk.h"
#include "player/ads/VideoAdManager.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/boosters/BuyBoostersController.h"
#include "player/events/GameEventsManager.h"
#include "player/events/M3EventsManagerModule.h"
#include "player/events/PiggyBankEventController.h"
#include "player/portOrStandIn.h"
#include "player/quests/QuestManager.h"
#include "player/rewards/FarmRewardItemCheckersFactory.h"
#include "player/rewards/M3RewardItemCheckersFactory.h"
#include "player/rewards/RewardManager.h"
#include "player/social/SocialApi.h"
#include "player/store/MobileBillingApi.h"
#include "player/store/StandInStore.h"
#include "player/tasks/GlobalChecker.h"
#include "player/tasks/TasksHelper.h"
#include "player/triggers/TriggerManager.h"
#include "player/user/User.h"

namespace game::player {

namespace {

constexpr const char* STORE_PRODUCT_PREFIX = "com.kelvora.dovizudiv.";

template <class T, class... Args>
void addUnlessPresent(context::AppContext& context, Args&&... args) {
    if (!context::AppContext::find<T>()) {
        context.add<T>(std::forward<Args>(args)...);
    }
}

}  // namespace

void installEconomy(context::AppContext& context) {
    addUnlessPresent<MobileBillingApi>(context, make<StandInStore>(), STORE_PRODUCT_PREFIX);
    context.add<VideoAdManager>(portOrStandIn<IAdsSdk, StandInAdsSdk>(context));
    context.add<SocialApi>();
    context.add<TriggerManager>();
    context.add<GlobalChecker>();
    context.add<TasksHelper>();
    context.add<BillingItemManager>();
    context.add<BillingApi>();
    context.add<BuyBoostersController>();
    context.add<PiggyBankEventController>();
    // The quest manager added here is switched off. One that was added beforehand keeps its own
    // setting.
    addUnlessPresent<QuestManager>(context, /*enabled=*/false);

    // The factory belongs to the manager just added, so both checker modules serve that manager's
    // rewards.
    RewardItemCheckersFactory& checkers = context.add<RewardManager>()->rewardItemCheckersFactory();
    checkers.addModule(make<M3RewardItemCheckersFactory>());
    checkers.addModule(make<FarmRewardItemCheckersFactory>());

    User& user = User::instance();
    // Each module is built with the same manager that it is then added to.
    user.tasks().addModule(make<M3TaskManagerModule>(user.tasks()));
    user.events().addModule(make<M3EventsManagerModule>(user.events()));
}

}  // namespace game::player
