#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "player/config/BoostersAvailability.h"
#include "player/config/StarBonusData.h"
#include "player/dialogs/ShopCoinsWindowParams.h"
#include "player/user/LevelResultDO.h"
#include "shell/Repository.h"

namespace game::player {

/// The Repository of this game. It takes in what the server says about the player and the rules, announces changes of
/// the user to its listeners (see UserEvent), and keeps what the screens hand to each other during a run: the chosen
/// level and boosters, the last result, the place on the map. None of that is saved.
///
/// The user, the configuration, the clock and the managers are members of the application's context, each with its own
/// instance() or getInstance(); installPlayer() adds them.
class M3Repository : public shell::Repository {
public:
    static M3Repository& getInstance() { return context::AppContext::get<M3Repository>(); }

    using Repository::Repository;

    /// The application's shared dispatcher, on which GameEvents and most UIEvents travel.
    events::EventDispatcher& eventDispatcher() const;

    // Data from the server.

    /// Takes the "response" of "config.game".
    void setGameConfig(const Value& data);
    /// Replaces the player by the "response" of "user.get", and raises "userSetted".
    void setUser(const Value& data);
    /// Takes the whole reply of "sync.time".
    void syncTimeUtil(const Value& data);
    /// Takes the server time, in milliseconds, of any other reply.
    void updateTimeUtil(double newServerTime);
    /// Also gives the user's id to the random generator that the server can reproduce.
    void setSocialUser(shell::SocialUser user);
    /// The server has bound the player's account to the social user.
    void confirmSocialUser() { _socialIdAfterLogout = socialUser.userId; }
    /// The social id by which the server knows the player. No command tells it of a logout, so it goes on with the same
    /// one until the next start.
    const std::string& socialIdOnServer() const {
        return socialUser.isActualUser() ? socialUser.userId : _socialIdAfterLogout;
    }

    void dispatchUserUpdate();
    void dispatchProfileTypeUpdate();
    void dispatchShopProfileTypeUpdate();

    // Unlocking boosters.

    const BoostersAvailability& boostersAvailable() const { return _boostersAvailability; }
    void setBoostersAvailability(const Value& data) { _boostersAvailability = BoostersAvailability(data); }
    /// The boosters whose level the player hasn't won yet.
    std::vector<std::string_view> getLockBoosters() const;
    bool availableBooster(std::string_view boosterId) const;
    /// Of the boosters that are used on the board, the one that unlocks next.
    std::optional<std::string_view> getNextUnLockBooster() const;
    /// The booster that this level unlocks, if the level has just been won for the first time.
    std::optional<std::string> unlockBoosterOnCurrentLevel(int level) const;

    const std::vector<StarBonusData>& starBonuses() const { return _starBonuses; }
    /// Takes the list "bonuses" of the map.
    void setStarBonus(const Value& data);

    // The map.

    /// The last location that the player has opened and this version of the game has; at least 1.
    int nextLocationId() const;
    /// The request for the map at that location, with the start dialog of the next level open.
    shell::GameStateData lastLocationStateData() const;
    void gotoLastLocation();

    // Dialogs and social networks.

    /// Opens the coin shop or, where nothing can be bought, the offer of a video. Returns whether `onClose` will be
    /// called: not when the connection dialog opens instead, and not while there are no dialogs. With `lacksCoins`,
    /// that dialog also says that the player can't pay.
    bool showCoinsDialog(ShopCoinsWindowParams::CloseCallback onClose = {}, bool lacksCoins = false);
    void showInviteDialog();
    /// Forgets the friends' pictures and the tops.
    void onSocialNetworkLogout();
    /// Has all top lists loaded anew when they are next asked for.
    void resetTops();

    /// False while a level is being played.
    bool isSoftUpdateWindowAllowedToShowNow() const override;
    /// New content ("static_reload") is only offered to a player who is one location before the end of the map.
    bool openSoftUpdate(std::string_view updateType) override;
    std::string getAboutData() const override;
    /// Logs the replay of the level that was played last.
    void additionalDataToLog() override;
    void socialAcivateApp() override;

    // What the screens hand to each other.

    /// The location that the map shows; null before the map was opened.
    Ref<const match3::LocationData> location;
    /// The level to load next, as "lvl" and its number; empty before one was chosen.
    std::string selectedLevel;
    /// The start boosters for that level, by name: those that the player chose, and those that its easing grants.
    std::map<std::string, bool> selectedStartBoosters;
    std::map<std::string, bool> startBoostersSimplification;
    /// The start booster that a lesson lends: the next level takes it from nobody's stock. Empty for none.
    std::string lentStartBooster;
    /// The level that is being played, or was played last.
    int currentLevel = 0;
    /// Its replay text; see match3/replay/ReplayCodes.h.
    std::string replay;
    LevelResultDO levelResult;

    // Counts of this run.

    /// Number of levels started.
    int sesionAttempt = 0;
    /// Openings of the out-of-moves dialog, and of the dialogs that sell lives, since each last offered a video.
    int prefailOpeningCount = 0;
    int buyLivesOpeningCount = 0;
    /// Number of videos watched for lives.
    int buyLivesByVideo = 0;

    // Switches of the developers' console.

    /// The test that opens every level is running.
    bool testMode = false;
    /// A boss marks the cells on which it will put blockers.
    bool showMarkForCell = false;

private:
    void sendErrorLog() const override;
    void trackError(const std::string& error, const std::string& place) const override;

    std::string _socialIdAfterLogout = shell::SocialUser::PLACEHOLDER_ID;
    BoostersAvailability _boostersAvailability;
    std::vector<StarBonusData> _starBonuses;
};

}  // namespace game::player
