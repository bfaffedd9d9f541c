#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "platform/context/ModuleContainer.h"
#include "player/user/IUserModule.h"
#include "player/user/UserCurrency.h"
#include "player/user/UserProfileTypes.h"
#include "player/user/UserTutorial.h"

namespace game::player {

class BillingAction;
class GameEventsManager;
class TasksManager;

/// The player as the server describes them: the model that screens and rules read. It is told the whole record once per
/// session (parse), and after that the part that each reply carries (updateData), no matter whether the reply came from
/// the server or was made offline. The match-3 game and the farm keep their shares in modules.
///
/// An entry that is missing or of the wrong kind takes its default, and the others are read all the same.
class User : public context::ModuleContainer<IUserModule> {
public:
    static User& instance();

    User();
    ~User() override;
    void dispose() override;

    /// Empties the tasks, the tutorial and the modules.
    void clear();
    /// Reads the whole record. M3Repository::setUser() is the way to do that in a running game.
    void parse(const Value& data);
    /// Applies what a reply's "response" says, and raises "userUpdated". Ignored until a record was parsed.
    void updateData(const Value& response);
    bool loaded() const { return _billingAction != nullptr; }

    /// The server can send changes under "updates" that are to show only later, when a dialog closes. Null for none.
    const Value& deferredUpdate() const { return _deferredUpdate; }
    /// Applies those changes, here and in the offline record.
    void updateUserIfNeed();

    UserCurrency& currency() { return _currency; }
    const UserCurrency& currency() const { return _currency; }
    void updateCurrency(const Value& currency) { _currency.parse(currency); }

    UserTutorial& tutorial() { return _tutorial; }
    TasksManager& tasks() const { return *_tasks; }
    GameEventsManager& events() const { return *_gameEvents; }
    /// The current sale; one that is never available where there is none. Null until a record was parsed.
    const Ref<BillingAction>& billingAction() const { return _billingAction; }

    /// A value by its name in quests and rewards: a module's, else a currency's, else 0.
    int getUserValue(std::string_view name) const;
    void activateWillChurnBonus();

    // The payer type and the price group, each for the game and for the shop. Updating with 0 changes nothing.

    int profileType() const { return _profileType; }
    int shopProfileType() const { return _shopProfileType; }
    int profileGroup() const { return _profileGroup; }
    int shopProfileGroup() const { return _shopProfileGroup; }
    void updateProfileType(int type);
    void updateShopProfileType(int type);
    void updateProfileGroup(int group) { replaceUnlessZero(_profileGroup, group); }
    void updateShopProfileGroup(int group) { replaceUnlessZero(_shopProfileGroup, group); }

    bool isWhale(bool isShopType = true) const { return UserProfileTypes::isWhale(typeOf(isShopType)); }
    bool isPayed(bool isShopType = true) const { return UserProfileTypes::isPayed(typeOf(isShopType)); }
    bool isNotPayed(bool isShopType = true) const { return UserProfileTypes::isNotPayed(typeOf(isShopType)); }
    bool isActiveNotPayed(bool isShopType = true) const {
        return UserProfileTypes::isActiveNotPayed(typeOf(isShopType));
    }

    // What the player is offered.

    bool canSeeVideoAdv() const;
    /// The video that is offered when the moves run out.
    bool canSeePrefailVideoAdv() const;
    bool rateDialogEnabled() const { return _rateDialogEnabled; }
    bool isNeedToAcceptPolicy() const;

    // The profile.

    /// Empty where the server names none.
    const std::string& countryCode() const { return _countryCode; }
    const std::string& customName() const { return _customName; }
    bool isCoreMarketUser() const;
    bool isUSAUser() const { return false; }

    /// Always a map, which is shared with the caller.
    const Value& analyticsFlags() const { return _analyticsFlags; }
    void setAnalyticsFlag(std::string_view flag, const Value& value) { _analyticsFlags.set(flag, value); }
    /// Null for a flag that isn't set.
    const Value& getAnalyticsFlag(std::string_view flag) const { return _analyticsFlags[flag]; }

    /// Whether the account is linked to one of a social network.
    bool hasLinkedAccount = false;
    /// The server time, in seconds, of the day of the last login.
    int64_t lastLogin = 0;
    int acceptedPolicyVersion = 0;

private:
    int typeOf(bool isShopType) const { return isShopType ? _shopProfileType : _profileType; }
    /// Returns whether the field changed.
    static bool replaceUnlessZero(int& field, int value) { return value != 0 && std::exchange(field, value) != value; }
    void updateOwnFields(const Value& response);
    bool canSeeVideo(bool enabledForNonPayers) const;

    UserCurrency _currency;
    UserTutorial _tutorial;
    Ref<BillingAction> _billingAction;
    Ref<TasksManager> _tasks;
    Ref<GameEventsManager> _gameEvents;
    int _profileType = 0;
    int _shopProfileType = 0;
    int _profileGroup = 0;
    int _shopProfileGroup = 0;
    bool _rateDialogEnabled = false;
    std::string _countryCode;
    std::string _customName;
    Value _deferredUpdate;
    Value _analyticsFlags = Value::map();
};

}  // namespace game::player
