// The offline farm over restarts and against a server, which the tests play.
#include <gmock/gmock.h>

#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/commands/WholeFarmCommands.h"
#include "farm/model/offline/FarmLocalUserModule.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "net/ApiConnector.h"
#include "player/M3Repository.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/LocalUserProcessor.h"
#include "services/device/InternetExtension.h"
#include "tests/farm/model/SmallFarm.h"
#include "tests/player/session/ConnectedPlayer.h"
#include "tests/support/spoilEachPlace.h"

namespace game::farm {
namespace {

using net::ApiConnector;
using test::json;
using test::SmallFarm;
using testing::ElementsAre;

// Plays both sides: commands change the local farm at once, and the test answers the requests that
// follow as the server. nextRequest and sent only look at the waiting request, so a test can
// inspect it several times before serve answers the whole batch. The store, the user and the
// connector are singletons, so the helpers fetch them anew instead of keeping references over a
// restart.
class FarmSyncTest : public testing::Test {
protected:
    static LocalFarmProcessor& store() { return LocalFarmProcessor::instance(); }
    // The entity's record in the local store, not the live building. Its "sync" is 1 while a
    // change waits for confirmation and 0 after it.
    static Value stored(std::string_view id) { return store().entityProcessor().getFarmBuildingById(id); }
    static FarmUser& user() { return FarmUser::instance(); }

    void setConnected(bool isConnected) {
        services::InternetExtension::getInstance()->manualMode = true;
        services::InternetExtension::getInstance()->manualAvaliable = isConnected;
        ApiConnector::getInstance().updateToken("TOKEN");
        ApiConnector::getInstance().lockModeChange(0);
        // The frames give the game time to notice the new connection state before the test goes
        // on.
        game.player().frames(3);
    }
    /// Waits for the next request, and returns its commands.
    Value nextRequest() {
        // ASSERT_TRUE cannot be used in a function that returns a value, so after a timeout the
        // test is marked as failed but runs on.
        EXPECT_TRUE(game.player().waitFor([this] { return game.wire().isBusy(); }, 10));
        return game.wire().commands();
    }
    /// The command of this name in the next request.
    Value sent(std::string_view name) {
        const Value commands = nextRequest();
        for (const Value& command : commands.items()) {
            if (command["command"] == name) {
                return Value(command);
            }
        }
        // An absent command gives an empty Value, so the caller's check on its fields fails
        // instead of the lookup.
        return {};
    }
    /// Answers the next request: the commands that the map names with their "response", and all others with {}.
    void serve(std::string_view responses = "{}") {
        const Value byName = json(responses);
        const Value commands = nextRequest();
        ValueList replies;
        for (const Value& command : commands.items()) {
            const Value& response = byName[command["command"].asString()];
            // A reply does not name its command, so there must be one for each, in the order of
            // the commands.
            replies.push_back(Value::map({{"response", response.isNull() ? Value::map() : Value(response)}}));
        }
        game.wire().answerBatch(replies);
    }
    void plant() { game.call(make<MethodContractStart>(FarmBuildingID{"20"}, "wheat", false)); }

    // beginSync takes the pending changes and makeSynced confirms them, so a test starts with
    // nothing to upload.
    void SetUp() override {
        // Live events have started offline, and count as changes.
        store().makeSynced(store().beginSync(false));
    }

    test::ConnectedPlayer game{SmallFarm::options()};
    const FarmBuildingID mill{"12"};
};

TEST_F(FarmSyncTest, anOfflineUpgradeSurvivesARestartAndIsUploadedWithItsTimeLeft) {
    setConnected(false);
    game.call(make<MethodUserAddResources>("fast", 1));
    game.call(make<MethodBuildStart>(mill, SmallFarm::entity("mill_2")));
    EXPECT_EQ(user().farmMoney(), 60);
    EXPECT_EQ(user().getFarmBuildingById("12")->timeRemain(), 449);

    game.restart(200);
    // The time away counts: 449 - 200 = 249.
    EXPECT_EQ(user().getFarmBuildingById("12")->timeRemain(), 249);
    game.skipTime(100);
    setConnected(true);
    EXPECT_FALSE(sent("user.sync")["data"].has("builder"));
    const Value upload = sent("builder.sync").edit("data").edit("builder");
    EXPECT_EQ(upload["farmMoney"], 60);
    // The upload states the time left as a duration, 150 after 200 and 100 seconds have passed,
    // instead of an end time. Only the mill is listed, because the other entities have not
    // changed.
    EXPECT_EQ(upload["buildEntities"], json(R"([{"id": "12", "tName": "mill_1", "x": 1, "y": 1, "utName": "mill_2",
                                                 "effects": [], "sync": 1, "duration": 150}])"));
    serve();
    EXPECT_FALSE(store().needSync());
    EXPECT_FALSE(store().syncInProgress());
}

TEST_F(FarmSyncTest, aNewStyleIsConfirmedByItsReply) {
    user().getFarmBuildingById("12")->params.style = BuildingStyle("b");
    game.call(make<MethodBuildStyle>(mill, BuildingStyle("b")));
    EXPECT_TRUE(store().needSync());
    // The reply lists no entity, yet it must confirm the mill's change.
    serve(R"({"build.style": {"builder": {}}})");
    EXPECT_FALSE(store().needSync());
}

TEST_F(FarmSyncTest, theServersReplyNumbersANewEntityAlsoForCommandsThatWereMadeWithItsLocalId) {
    game.call(make<MethodBuildStart>(std::nullopt, SmallFarm::entity("hen_slot")));
    // Until the server replies, a new entity goes by a local id made of its name and place, here x
    // 4 and y 7.5.
    game.call(make<MethodBuildFinish>(FarmBuildingID{"hen_slot_4_7.5"}));
    const Ref<FarmBuilding> hen = user().getFarmBuildingByTag("hen");
    // Made before the reply, so it holds the local id. It is called only after the entity has
    // become 57, and must still find the hen and go up with the new id.
    const auto collect = make<MethodContractFinish>(hen->id, 0);
    serve(R"({"build.start": {"builder": {"buildEntities": [{"id": 57, "tName": "hen_slot", "x": 4, "y": 7.5}]}},
              "build.finish": {"builder": {"buildEntities": [{"id": 57, "tName": "hen_1", "x": 4, "y": 7.5}]}}})");
    EXPECT_EQ(hen->id.id, "57");
    EXPECT_EQ(stored("57")["local_id"], "hen_slot_4_7.5");
    EXPECT_FALSE(store().needSync());

    game.call(collect);
    EXPECT_EQ(user().inventory().getCountName("wheat"), 3);
    EXPECT_EQ(sent("contract.finish")["id"], "57");
    EXPECT_EQ(game.log.takeErrors(), "");
}

TEST_F(FarmSyncTest, aChangeDuringASyncIsHeldBackAndGoesUpWithTheNext) {
    plant();  // its reply and the sync's, which come together, confirm the same change
    ApiConnector::getInstance().call(make<MethodBuilderSync>(false, false));
    // This change comes after the sync has taken its data, so the batch below holds no boost.
    game.call(make<MethodContractBoost>(FarmBuildingID{"20"}, 0, 2, false));
    nextRequest();
    EXPECT_THAT(game.wire().commandNames(), ElementsAre("contract.start", "builder.sync", "user.sync"));
    EXPECT_EQ(sent("user.sync")["data"]["currency"]["coins"], 18);
    // Both the reply to contract.start and the one to the sync confirm the planting. Neither may
    // clear the flag, because the boost is still waiting.
    serve(R"({"contract.start": {"builder": {"buildEntities": [{"id": "20"}]}}})");
    EXPECT_EQ(stored("20")["sync"], 1);

    // The boost has ended the contract, so its time left goes up as 0.
    EXPECT_EQ(sent("builder.sync")["data"]["builder"]["buildEntities"][0]["params"]["contracts"][0]["duration"], 0);
    serve();
    EXPECT_EQ(stored("20")["sync"], 0);
    EXPECT_EQ(FarmLocalUserModule::instance().builder()["sync"], 0);
    EXPECT_FALSE(player::LocalSyncProcessor::instance().needSync());
}

TEST_F(FarmSyncTest, twoSyncsUnderWayDoNotConfirmOneChangeTwice) {
    plant();
    const Value first = store().beginSync(false);
    const Value second = store().beginSync(false);
    // Both syncs hold the first planting, and this second one is in neither. If the second
    // confirmation were counted as another change, it would clear the flag and the new planting
    // would not be uploaded.
    plant();
    store().makeSynced(first);
    store().makeSynced(second);
    EXPECT_EQ(stored("20")["sync"], 1);
}

TEST_F(FarmSyncTest, aConflictConfirmsNothingUntilThePlayerHasChosen) {
    setConnected(false);
    plant();
    setConnected(true);
    // A reply with progressMobile reports a conflict. The change stays pending, and fetching the
    // farm fails with SYNC_NEEDED until one side is chosen.
    serve(R"({"builder.sync": {"progressMobile": {"farmLevel": 9}}})");
    EXPECT_EQ(stored("20")["sync"], 1);
    EXPECT_EQ(game.call(make<MethodBuilderGet>())["error"]["code"], net::ApiErrorCodes::SYNC_NEEDED);

    game.send(make<MethodBuilderSync>(true, true));
    EXPECT_EQ(sent("builder.sync")["forceSync"], true);
    // A forced sync sends the whole farm, not just the entity that has changed.
    EXPECT_EQ(sent("builder.sync")["data"]["builder"]["buildEntities"].size(), 3U);
    serve();
    EXPECT_FALSE(store().needSync());

    // Taking the server's farm gives the device's changes up.
    plant();
    // Leaves a sync open, so that the server's farm has to end it as well as drop the pending
    // change.
    store().beginSync(false);
    game.send(make<MethodBuilderGet>(std::nullopt, true));
    // Two records share the id 5. One building must come of them, and the first record wins.
    serve(R"({"builder.get": {"builder": {"full": true, "farmMoney": 7, "buildEntities": [
        {"id": "5", "tName": "mill_2"}, {"id": "5", "tName": "mill_1"}]}}})");
    EXPECT_FALSE(store().needSync() || store().syncInProgress());
    game.restart();
    EXPECT_EQ(user().farmMoney(), 7);
    ASSERT_EQ(user().entities().size(), 1U);
    EXPECT_EQ(user().getFarmBuildingById("5")->info->name, "mill_2");
}

TEST_F(FarmSyncTest, clothesLeagueAndGrantedMoneyAreKeptOffline) {
    setConnected(false);
    // The reward goes through the player's processor, not a farm command, and must still reach the
    // farm's store and count as a change.
    player::LocalUserProcessor::instance().applyRewards(player::Rewards{{"farmMoney", 11}});
    EXPECT_TRUE(store().needSync());
    game.call(make<MethodBuyEntity>(SmallFarm::entity("hat")));
    user().skinManager().wearItem(SmallFarm::entity("hat"));
    // Lets the change made by wearItem reach the store before the restart drops the live user.
    game.player().frames(3);

    game.restart();
    EXPECT_TRUE(game.call(make<MethodBuilderGet>())["response"]["builder"]["full"].asBool());
    EXPECT_TRUE(user().skinManager().isWeared(SmallFarm::entity("hat")));
    EXPECT_EQ(user().leagueLevel(), 2);
    EXPECT_EQ(user().farmMoney(), 111);
    EXPECT_EQ(store().getSyncData(false)["builder"]["skin"], json(R"(["hat"])"));
}

TEST_F(FarmSyncTest, aPartialReplyKeepsTheDevicesStarsAndOnlyAForcedOneIsStored) {
    game.send(make<net::Method>("any"));
    serve(R"({"any": {"builder": {"farmStars": 10, "farmMoney": 1, "leagueLevel": 3}}})");
    // The reply says 10, but the device's 14 stars stay. Its money is not stored either, while the
    // league level is taken over even without force.
    EXPECT_EQ(user().farmStars(), 14);
    EXPECT_EQ(store().loadLocalData()["builder"]["farmMoney"], 100);
    EXPECT_EQ(store().loadLocalData()["builder"]["leagueLevel"], 3);

    game.call(make<MethodUserAddResources>("shell", 1));
    Value reply = json(R"({"builder": {"force": true, "farmMoney": 5, "inventory": {"wheat": 2}}})");
    store().updateFromResponse(reply, false);
    EXPECT_EQ(store().loadLocalData()["builder"]["farmMoney"], 5);
    // A forced reply replaces the money but is merged into the inventory: the shell it does not
    // mention stays.
    EXPECT_EQ(store().loadLocalData()["builder"]["inventory"], json(R"({"shell": 1, "wheat": 2})"));
}

TEST_F(FarmSyncTest, theStoredFarmWinsOverTheUserRecordUnlessTheAccountHasChanged) {
    plant();
    const auto loadUser = [this] {
        Value reply = Value::map({{"response", game.stored()}});
        reply.edit("response").set("builder", json(R"({"full": true, "farmMoney": 7, "buildEntities": []})"));
        return reply;
    };
    // Both replies copy the stored user record, so they are made before clearLocalUser removes it.
    Value sameAccount = loadUser();
    Value otherAccount = loadUser();
    player::LocalGameManager& manager = player::LocalGameManager::getInstance();
    manager.loadFromResponse(sameAccount, true);
    // loadFromResponse changes the reply in place: the server's 7 gives way to the stored farm's
    // money, 100 less 2 for the wheat.
    EXPECT_EQ(sameAccount["response"]["builder"]["farmMoney"], 98);

    plant();
    // With the local user gone, the next record counts as another account's. The server's farm
    // then wins, although the planting above is still pending.
    manager.clearLocalUser();
    manager.flush();
    manager.loadFromResponse(otherAccount, true);
    game.restart();
    EXPECT_EQ(user().farmMoney(), 7);
    EXPECT_EQ(user().entities().size(), 0U);
}

TEST_F(FarmSyncTest, aStoredFarmThatIsNotWholeGivesWayToAMakeshiftOne) {
    for (const char* content : {R"({"builder": [1]})", R"({"builder": {"farmMoney": 7}})"}) {
        store().reset();
        // Written past the store's own methods, so that the restart meets content that the store
        // would not have made.
        player::M3Repository::getInstance().localDataUtil().updateSavedResponse(LocalFarmProcessor::STORE_KEY,
                                                                                json(content));
        game.restart();
        EXPECT_EQ(user().farmMoney(), 100) << content;  // as at the last login
        plant();
        // Changes to the makeshift farm do not count as pending, so it cannot be uploaded over the
        // real one.
        EXPECT_FALSE(store().needSync()) << content;
    }
}

TEST_F(FarmSyncTest, noValueInAStoredFarmOrInAReplyBreaksTheRules) {
    // These commands fill the farm with goods, an effect and a completed collection, so that the
    // record has more places to spoil.
    game.call(make<MethodUserAddResources>("fast", 1));
    game.call(make<MethodUserAddResources>("shell", 1));
    game.call(make<MethodCollectionComplete>("shells"));
    game.call(make<MethodUserAddResources>("clock", 1));
    Value record = store().loadLocalData();
    // One building with an upgrade, slots, styles and two contracts under way, so that each
    // command below has fields to read.
    record.edit("builder").set("buildEntities", json(R"([{
        "id": "20", "tName": "bakery_1", "utName": "hen_1", "x": 2, "y": 2, "endTime": 5, "sync": 1, "effects": ["fast"],
        "params": {"slotsCount": 2, "styles": ["a"], "style": "b", "contracts": [
            {"contract": "wheat", "endTime": 9, "effects": ["fast"]}, {"contract": "wheat", "endTime": 99}]}}])"));
    player::LocalGameManager& manager = player::LocalGameManager::getInstance();
    // Must live until the end of the test: while it is held, the many passes do not write files.
    const Hold unsaved = manager.holdFlushes();
    player::M3Repository& repository = player::M3Repository::getInstance();
    const Value userRecord = game.stored();
    manager.clearLocalUser();  // a stored farm is loaded as the user record's, and files would make this slow

    const FarmBuildingID id{"20"};
    // Runs the steps once for each spoiled form of the record. The trace prints the form that a
    // failure belongs to.
    test::spoilEachPlace(record, [&] {
        SCOPED_TRACE(record.toText());
        store().reset();
        // Loading changes the reply in place, so each pass works on clones and leaves the two
        // records as they are.
        Value loaded = Value::map({{"response", userRecord.clone()}});
        loaded.edit("response").set("builder", record["builder"].clone());
        manager.loadFromResponse(loaded, false);
        repository.setUser(loaded["response"]);

        const Ref<net::Method> commands[] = {
            make<MethodContractStart>(id, "wheat", false),
            make<MethodContractUseBoost>(id, 0, "clock"),
            make<MethodContractBoost>(id, 0, 1, true),
            make<MethodContractFinish>(id, 0),
            make<MethodBuildBuySlot>(id),
            make<MethodBuildStyle>(id, BuildingStyle("b")),
            make<MethodBuildFinish>(id),
            make<MethodUserAddResources>("xp", 5000),
            make<MethodUserAddResources>("fast", 1),
            make<MethodUserCheat>(MethodUserCheat::REFRESH_MY_PERKS, Value()),
            make<MethodUserEnlargeInventory>(),
        };
        // Each answer is applied before the next command runs, so later commands meet the state
        // that earlier ones left. A command may be refused, but it must not throw.
        for (const Ref<net::Method>& command : commands) {
            EXPECT_NO_THROW(user().updateData(command->emulateResponse()["response"])) << command->method();
        }
        EXPECT_NO_THROW(store().makeSynced(store().beginSync(true)));

        // The same spoiled record now arrives as a server's reply and passes through the entity
        // processor, the local manager and the live user.
        Value reply = Value::map({{"response", record.clone()}});
        EXPECT_NO_THROW(store().entityProcessor().receivedEntityResponse(reply));
        EXPECT_NO_THROW(manager.updateFromResponse(reply));
        EXPECT_NO_THROW(user().updateData(reply["response"]));
        const Value kept = store().loadLocalData();
        // Whatever came in, the store holds either nothing or a farm whose inventory is a map.
        EXPECT_TRUE(kept.isNull() || kept["builder"]["inventory"].isMap());
    });
}

}  // namespace
}  // namespace game::farm
