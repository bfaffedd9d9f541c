/*
 * Plays the shop's server inside the test process. The game's requests reach Transport, which
 * hands each command to ShopServer::answer() and sends the replies back; a null reply means that
 * the request stays unanswered. Coins, receipts and multipliers live in ShopServer and not in
 * Transport, which is made anew in every start of the game. The server must therefore outlive the
 * HeadlessPlayer that was built from its options.
 */
#include "tests/player/ShopServer.h"

#include <algorithm>

#include "platform/tween/Delayed.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/store/MobileBillingApi.h"
#include "services/device/InternetExtension.h"
#include "tests/net/FakeTransport.h"

namespace game::test {

using context::AppContext;
using player::BillingItemManager;
using services::InternetExtension;

class ShopServer::Transport : public FakeTransport {
public:
    explicit Transport(ShopServer& server) : _server(server) {}

    void send(const assets::RequestData& request, Done done) override {
        FakeTransport::send(request, std::move(done));
        // Served through a delayed call, so that the reply does not arrive while the sender is
        // still inside send().
        tween::Delayed::call(0, this, &Transport::serve);
    }

private:
    void serve() {
        // Between send() and this delayed call the request may have ended, and then there is
        // nothing to answer.
        if (!isBusy()) {
            return;
        }
        if (!field("receipt").isNull()) {
            const Value reply =
                _server.answer("verifyPurchase", Value::map({{"item", field("item")}, {"receipt", field("receipt")}}));
            return reply.isNull() ? void() : answer(reply.toText());
        }
        if (field("commands").isNull()) {
            return answer(R"({"response": {}})");
        }
        ValueList replies;
        const Value batch = commands();
        for (const Value& command : batch.items()) {
            replies.push_back(_server.answer(command["command"].asString(), command));
        }
        // One silent command silences the whole batch. The others have been carried out and
        // recorded by then, so their effects on the server stay although the game hears nothing.
        if (std::ranges::none_of(replies, &Value::isNull)) {
            answerBatch(replies);
        }
    }

    ShopServer& _server;
};

// The ports are added in every start, with the probe set to offline. A restarted game is therefore
// offline until connect() is called again. The caller's own addPorts is kept and runs last.
HeadlessPlayer::Options ShopServer::serving(HeadlessPlayer::Options options) {
    Value parameters = json(options.startParameters);
    parameters.set("token", "t0ken");
    options.startParameters = parameters.toText();
    options.addPorts = [this, others = options.addPorts](AppContext& context) {
        const Ref<InternetExtension> probe = context.add<InternetExtension>();
        probe->manualMode = true;
        probe->manualAvaliable = false;
        context.add<Transport, FakeTransport, net::IApiTransport>(*this);
        if (others) {
            others(context);
        }
    };
    return options;
}

void ShopServer::connect(HeadlessPlayer& game) {
    // The flag alone does nothing visible; the frames that follow give the game the time to notice
    // it.
    AppContext::get<InternetExtension>().manualAvaliable = true;
    game.player().seconds(0.5);
}

void ShopServer::disconnect(HeadlessPlayer& game) {
    AppContext::get<InternetExtension>().manualAvaliable = false;
    game.player().seconds(0.5);
}

int ShopServer::count(std::string_view command) const {
    return static_cast<int>(std::ranges::count(_received, command, &std::pair<std::string, Value>::first));
}

Value ShopServer::lastParams(std::string_view command) const {
    const auto found =
        std::ranges::find(_received.rbegin(), _received.rend(), command, &std::pair<std::string, Value>::first);
    return found == _received.rend() ? Value() : Value(found->second);
}

// Records the command first, so count() and lastParams() also see commands that get no reply. A
// scripted reply comes before everything else: it skips silence, credit and the check of receipts.
// When the script for a command is used up, the server's own behaviour resumes.
Value ShopServer::answer(const std::string& command, const Value& params) {
    _received.emplace_back(command, params);
    if (std::deque<std::string>& scripted = script[command]; !scripted.empty()) {
        Value reply = json(scripted.front());
        scripted.pop_front();
        return reply;
    }
    if (command == silentOn && !worksInSilence) {
        return {};
    }
    Value response = Value::map();
    // An item without a started transaction has multiplier 0 in the map, which max() raises to 1.
    // An item worth 25 coins thus adds 25, or 50 after a transaction with multiplier 2.
    const auto credit = [&] {
        const std::string& item = params["item"].asString();
        coins += BillingItemManager::getInstance().getItemById(item)->getRewardCount("coins") *
                 std::max(_multipliers[item], 1);
    };
    if (command == "billing.startTransaction") {
        const Value order = json(params["data"].asString());
        // The insertion is part of the condition: a known receipt is turned down here without
        // credit, and a new one is stored and falls through to the next branch.
        _multipliers[order["item"].asString()] = order["multiplier"].asInt();
    } else if (command == "verifyPurchase" && !_receipts.insert(params["receipt"].asString()).second) {
        response = json(R"({"completed": false, "reason": {"code": 705}})");
    } else if (command == "verifyPurchase" || command.ends_with("checkVideoReward")) {
        credit();
        response.set("completed", true);
    } else if (command == "user.getCustomParams") {
        response.set("currency", Value::map({{"coins", coins}}));
    }
    // With `worksInSilence` the command has taken effect above, and only its reply is lost.
    return command == silentOn ? Value() : Value::map({{"response", response}});
}

player::StandInStore& standInStore() {
    return static_cast<player::StandInStore&>(player::MobileBillingApi::getInstance().store());
}

player::BillingSuccessCallback Buyer::onSuccess() {
    return player::BillingSuccessCallback::closure(this, [this](const auto&) { heard.emplace_back("success"); });
}

player::BillingFailCallback Buyer::onFail() {
    return player::BillingFailCallback::closure(this, [this](std::string_view reason) { heard.emplace_back(reason); });
}

void Buyer::buy(std::string_view item) {
    player::BillingApi::getInstance().buy(BillingItemManager::getInstance().getItemById(item), onSuccess(), onFail());
}

}  // namespace game::test
