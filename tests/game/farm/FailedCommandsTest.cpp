// The farm's dialogs when their commands come to nothing, and when one reply changes much.

#include <gmock/gmock.h>

#include "farm/field/objects/FactoryBase.h"
#include "farm/field/panels/MatagameFactoryPanel.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/market/MarketManager.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "net/ApiConnector.h"
#include "player/billing/BillingTransactionBase.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/rewards/RewardManager.h"
#include "services/device/NativeAppHelper.h"
#include "tests/game/farm/WealthyGame.h"
#include "ui/scroll/UIGridScrollController.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::test {
namespace {

using net::ApiConnector;
using player::RewardItemChecker;

// Refused means that the player seems to own nothing of the price, Failed that reading the amount
// throws, and Unanswered that the command is dropped without a reply.
enum class Outcome { Refused, Failed, Unanswered };

/// One way of paying in a dialog.
struct Payment {
    std::string command;
    std::string_view dialog;
    std::function<void()> open;  ///< called whenever the dialog isn't there
    std::function<void()> touches;
    // Names the price both in possessions() and for the reward manager's checker, so it must be
    // known to both.
    std::string paidWith;
};

struct PayingGame : WealthyGame {
    PayingGame() {
        // Sold market packs and finished reward effects raise the same counter, so a payment that
        // failed but still shows either of them is noticed.
        const auto count = events::Listener::closure(_listener.get(), [this](events::Event&) { ++_rewards; });
        user().addEventListener(farm::FarmGameEvent::MARKET_SELL_PACK, count);
        widgets::RewardEffectsLayer::getInstance().addEventListener(
            widgets::RewardEffectsLayer::COMPLETE_REWARD,
            display::Listener::closure(_listener.get(), [this](display::Event&) { ++_rewards; }));
    }

    /// The payment comes to nothing in each way, and then succeeds by the same touches.
    void tryOut(const Payment& payment) {
        SCOPED_TRACE(payment.command);
        // Taken once for the three failures, so a loss in any of them shows up.
        auto before = possessions();
        for (const Outcome outcome : {Outcome::Refused, Outcome::Failed, Outcome::Unanswered}) {
            SCOPED_TRACE(static_cast<int>(outcome));
            queue(payment);
            // Counting starts when the command is waiting, so rewards from opening the dialog or
            // from an earlier payment don't matter.
            _rewards = 0;
            // Throws away the requests made so far, so the check below sees just those that follow
            // the failure.
            takeRequests();
            end(payment, outcome);
            // A purchase through billing waits for its reply until its own timeout, so that time
            // has to pass before the dialog can be judged.
            if (outcome == Outcome::Unanswered && payment.command == "billing.buyItem") {
                player().seconds(player::BillingTransactionBase::REPLY_TIMEOUT);
            }
            player().seconds(0.7);
            // Errors are expected here and are taken out of the log.
            log.takeErrors();
            EXPECT_FALSE(dialogs().isWaitViewVisible());
            EXPECT_EQ(possessions(), before);
            EXPECT_EQ(_rewards, 0);
            EXPECT_THAT(takeRequests(), testing::IsEmpty());
        }
        // The same touches must work again after three failures, this time with the real checker
        // in place.
        queue(payment);
        // queue() has stopped the connector, and this starts it again.
        ApiConnector::getInstance().setup();
        // The payment counts as done when the player has less of the price than at the start.
        waitUntil(payment.command + " is paid",
                  [&] { return possessions()[payment.paidWith] < before[payment.paidWith]; });
        player().seconds(0.2);
        dialogs().closeAll();
        waitUntil("the farm is free", [] { return !dialogs().isWaitViewVisible(); });
        // Closes what has opened since the first call, so the next payment starts from the bare
        // farm.
        dialogs().closeAll();
    }

private:
    /// Stops the connector, and plays until the command waits in it.
    void queue(const Payment& payment) {
        // A dialog that survived the failure is used as it is, which shows that it still works.
        // Otherwise the background of the previous dialog must be gone before a new one is opened.
        if (!dialogs().hasWindow(payment.dialog)) {
            waitUntilGone("dialogModalBackAlpha");
            payment.open();
        }
        waitUntilOpen(payment.dialog);
        // Outside the juggler the connector gets no time, so the command stays in its queue until
        // end() decides its fate.
        ApiConnector::getInstance().leaveJuggler();
        payment.touches();
        waitUntil(payment.command + " is sent",
                  [&] { return ApiConnector::getInstance().hasMethod(payment.command, false); });
    }

    /// The device's rules refuse a price if the player owns nothing of it, and fail if the amount can't be read.
    static void end(const Payment& payment, Outcome outcome) {
        ApiConnector& connector = ApiConnector::getInstance();
        // With the queue emptied, the loop below finds no command and ends at once.
        if (outcome == Outcome::Unanswered) {
            connector.clear();
        }
        // The manager hands out its checker as const, but it has to be replaced in place for the
        // device's rules to meet the false amount.
        auto& checker =
            const_cast<RewardItemChecker&>(player::RewardManager::getInstance().getRewardItemChecker(payment.paidWith));
        const auto amount = [outcome] {
            // Any other exception would end the game with the error dialog.
            return outcome == Outcome::Failed ? throw std::runtime_error(services::NativeAppHelper::SKIPPED_ERROR) : 0;
        };
        // Keeps the real checker, which must be back before the payment is tried for good.
        const RewardItemChecker real = std::exchange(checker, RewardItemChecker(payment.paidWith, amount));
        // Steps the connector by hand, without letting time pass, until the command has left it.
        // The limit of 20 keeps a stuck command from hanging the test.
        for (int frames = 0; frames < 20 && connector.hasMethod(payment.command, true); ++frames) {
            connector.advanceTime(0);
        }
        checker = real;
        connector.setup();
    }

    Ref<Object> _listener = make<Object>();
    int _rewards = 0;
};

TEST(FailedCommands, leaveTheMarketTheBoardAndTheStorageUsableAndCostNothing) {
    PayingGame game;
    const farm::MarketDO& market = *farm::MarketManager::instance()->marketDo();
    const auto order = market.getSellLots(0);
    // The player must own what the order asks for, or it could never be sent at the end of its
    // round.
    for (const farm::MarketResourceConfigDO& needed : order->resources) {
        game.give(needed.name, needed.count);
    }
    // The helpers return functions that outlive the call, so the tag is copied and only the game
    // is held by reference.
    const auto at = [&](const char* tag) { return [&game, tag] { game.tapObject(tag); }; };
    const auto tap = [&](const char* path) { return [&game, path] { game.tap(path); }; };
    const auto onOrder = [&](const char* slot, const char* button) {
        return [&game, slot, button] {
            game.tap(slot);
            game.tap(button);
        };
    };
    // The tooltip may still be open from the failed try before, and then the wheat needs no second
    // tap.
    const auto sellWheat = [&] {
        if (!game.find("StorageTooltip")) {
            game.tap("ContainerItems.wheat");
        }
        game.tap("ButtonSell");
    };
    // Cancelling the order in slot 1 beforehand gives the row "market.sellrefresh" a wait that it
    // can pay to end.
    farm::MarketManager::instance()->cancelSellPack(*market.getSellLots(1));
    // The fields are the command, its dialog, how to open that, the touches that pay, and the
    // price.
    const Payment payments[] = {
        {"market.buy", farm::MARKET_DIALOG.id, at("market"), tap("lot0.ButtonBuy"), "farmMoney"},
        {"market.buyboosters", farm::MARKET_DIALOG.id, at("market"), tap("boosters.ButtonBuy"), "farmMoney"},
        {"market.buyslot", farm::MARKET_DIALOG.id, at("market"), tap("newSlot.ButtonBuy"), "coins"},
        {"market.buyrefresh", farm::MARKET_DIALOG.id, at("market"), tap("BlockUpdate.ButtonSpeedUp"), "coins"},
        {"market.sellrefresh", farm::MARKET_SELL_DIALOG.id, at("board"),
         onOrder("order1", "BlockOrderCancel.ButtonBuy"), "coins"},
        {"market.sell", farm::MARKET_SELL_DIALOG.id, at("board"), onOrder("order0", "ButtonSend"),
         order->resources.front().name},
        {"storage.sell", farm::STORAGE_DIALOG.id, at("barn"), sellWheat, "wheat"},
        {"user.enlargeInventory", player::FULL_STORAGE_DIALOG.id,
         [&] { game.dialogs().createWindow(player::FULL_STORAGE_DIALOG); }, tap("PopupCanvas.ButtonBuy"), "coins"}};
    for (const Payment& payment : payments) {
        game.tryOut(payment);
    }
}

TEST(FailedCommands, leaveTheDialogsOfBuildingsUsableAndCostNothing) {
    PayingGame game;
    const auto at = [&](const char* tag) { return [&game, tag] { game.tapObject(tag); }; };
    const auto upgrade = [&](const char* tag) { return [&game, tag] { game.object(tag)->uiUpgradeClick(); }; };
    const auto tap = [&](const char* path) { return [&game, path] { game.tap(path); }; };
    const auto orderFlour = [&] {
        // The cast to a reference throws if the panel is of another type, so the test can't go on
        // with a wrong one.
        auto& recipes = dynamic_cast<farm::MatagameFactoryPanel&>(game.waitFor("PopupMetagameFactory.FieldMenu"));
        // The tile's position is read after a short wait, since the drag starts from where it is
        // at that moment.
        game.player().seconds(0.3);
        game.dragAlong({recipes.getContractTile("flour")->getBounds(recipes.stage()).center(),
                        game.middleOf("BlockProductionQueue")});
    };
    const auto feed = [&] {
        game.dragAlong({game.middleOf("FeedBlock"), game.middleOf("animal1_hen.CoinsContainer")});
    };
    const auto boostTheHen = [&] { game.object<farm::FactoryBase>("animal1_hen")->boostContractWDialog(0); };
    // Starting a contract without its feed leads to the dialog that sells what is missing.
    const auto feedTheCowWithoutFeed = [&] {
        game.object<farm::FactoryBase>("animal2_cow")
            ->tryStartContract(*game.config().listContractsData.getByName("milk"));
    };
    // The order matters: the cow is bought before its contract is started in the last row, and the
    // hen is fed before its contract is boosted.
    const Payment payments[] = {
        {"build.boost", farm::BUILD_BOOST_DIALOG.id, upgrade("kitchen"), tap("PopupCanvas.ButtonBuy"), "coins"},
        {"build.start", farm::BUILD_BUY_DIALOG.id, upgrade("barn"), tap("ButtonBuild"), "farmMoney"},
        {"contract.start", farm::FACTORY_DIALOG.id, at("windmill"), orderFlour, "wheat"},
        {"build.buyslot", farm::FACTORY_DIALOG.id, at("windmill"), tap("newSlot"), "coins"},
        {"build.start", farm::COWSHED_DIALOG.id, at("cowshed"), tap("animal2_cow.ButtonBuy"), "farmMoney"},
        {"contract.start", farm::COWSHED_DIALOG.id, at("cowshed"), feed, "hen_feed"},
        {"contract.boost", farm::BOOST_CONTRACT_DIALOG.id, boostTheHen, tap("PopupCanvas.ButtonBuy"), "coins"},
        {"resources.buy", player::NO_RESOURCES_DIALOG.id, feedTheCowWithoutFeed, tap("PopupCanvas.ButtonBuy"),
         "coins"}};
    for (const Payment& payment : payments) {
        game.tryOut(payment);
    }
}

TEST(FailedCommands, leaveTheMainDialogAndTheShopsUsableAndCostNothing) {
    PayingGame game;
    // The path is copied as a string, because one of the callers passes a temporary.
    const auto tap = [&](const std::string& path) { return [&game, path] { game.tap(path); }; };
    // The name comes from the configuration, so the path to the button follows it.
    const std::string forest = game.config().listCollectionsData.getByTypeAndLevel("forest", 1)->name;
    const auto tryOnAnApron = [&] {
        game.openMainDialog("clothers");
        for (const char* const path : {"ButtonCatSets", "gardener", "garden_apron.ButtonItem"}) {
            game.tap(path);
        }
    };
    // The last row is the one that goes through billing, for which tryOut() waits longer when no
    // reply comes.
    const Payment payments[] = {
        {"user.buyEntity", farm::META_MAIN_DIALOG.id, tryOnAnApron, tap("garden_apron.ButtonBuy"), "farmMoney"},
        {"collection.complete", farm::META_MAIN_DIALOG.id, [&] { game.openMainDialog("collections"); },
         tap(forest + ".ButtonCreate"), "amber"},
        {"billing.buyItem", player::LOOTBOX_SHOP_DIALOG.id,
         [&] { game.dialogs().createWindow(player::LOOTBOX_SHOP_DIALOG); }, tap("lootbox_small.ButtonBuyRunes"),
         "rune"}};
    for (const Payment& payment : payments) {
        game.tryOut(payment);
    }
}

TEST(FarmReplies, oneThatChangesManyEntitiesRebuildsAListAtMostOnce) {
    WealthyGame game;
    // The reply repeats the entities of the local save, so it names many that the farm already
    // has.
    const Value entities = farm::LocalFarmProcessor::instance().loadLocalData().edit("builder").edit("buildEntities");
    // With few entities, a list rebuilt for each of them would hardly stand out.
    ASSERT_GT(entities.size(), 10U);
    const Value reply = net::Method::makeResponse(Value::map({{"builder", Value::map({{"buildEntities", entities}})}}));
    // The upgrades may be rebuilt once for the whole reply, the tasks not at all.
    for (const auto& [tab, expected] : {std::pair{"upgrades", 1}, {"tasks", 0}}) {
        game.openMainDialog(tab);
        game.waitUntilOpen(farm::META_MAIN_DIALOG.id);
        // A rebuild replaces the first row, which is looked at after every entity and every frame.
        const auto& list = dynamic_cast<ui::UIGridScrollController&>(game.waitFor("MetaMain.ContainerItems"));
        const auto firstRow = [&list] { return list.tiles().front(); };
        auto seen = firstRow();
        int rebuilds = 0;
        // Compares the row seen last with the present one and remembers the latter. If the row
        // changes from A to B, this look counts 1, and the next one compares B with B and counts
        // 0.
        const auto look = [&] { rebuilds += std::exchange(seen, firstRow()) != firstRow() ? 1 : 0; };
        const auto listener = make<Object>();
        const Hold looking =
            game.user().listen(farm::FarmGameEvent::EN_UPDATED,
                               events::Listener::closure(listener.get(), [&](events::Event&) { look(); }));
        // Each tab needs its own copy, since the reply is used again for the next one.
        ApiConnector::getInstance().host().processResponse(reply.clone(), false);
        // Catches a rebuild that is put off to a later frame.
        for (int frames = 0; frames < 5; ++frames) {
            look();
            game.player().frames();
        }
        EXPECT_EQ(rebuilds, expected) << tab;
        game.dialogs().closeAll();
        game.waitUntilGone("dialogModalBackAlpha");
    }
}

}  // namespace
}  // namespace game::test
