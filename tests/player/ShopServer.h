// The fixture of the tests that buy with real money or for a video.
#pragma once

#include <deque>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "player/billing/BillingCallbacks.h"
#include "player/store/StandInStore.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::test {

/// A server in memory that knows the player's coins and credits each receipt once. Other commands get an empty
/// "response". It outlives the restarts of the game.
class ShopServer {
public:
    /// Makes the options of a HeadlessPlayer that talks to this server once connect() was called.
    HeadlessPlayer::Options serving(HeadlessPlayer::Options options);

    /// Brings the game online and lets it settle, which also initialises the store.
    static void connect(HeadlessPlayer& game);
    static void disconnect(HeadlessPlayer& game);

    /// How often a command has arrived.
    int count(std::string_view command) const;
    /// The parameters of the latest command of this name; null if none has arrived.
    Value lastParams(std::string_view command) const;

    int coins = 500;
    /// The next replies to a command, as JSON, in place of what the server would do.
    std::map<std::string, std::deque<std::string>> script;
    /// The request with this command is never answered; with `worksInSilence` it is carried out all the same.
    std::string silentOn;
    bool worksInSilence = false;

private:
    class Transport;

    Value answer(const std::string& command, const Value& params);

    std::vector<std::pair<std::string, Value>> _received;
    std::set<std::string> _receipts;
    std::map<std::string, int> _multipliers;
};

player::StandInStore& standInStore();

/// Notes the callbacks of purchases: "success", or the reason of the failure.
struct Buyer : Object {
    player::BillingSuccessCallback onSuccess();
    player::BillingFailCallback onFail();
    /// Buys the catalogue's item of this name.
    void buy(std::string_view item);

    std::vector<std::string> heard;
};

}  // namespace game::test
