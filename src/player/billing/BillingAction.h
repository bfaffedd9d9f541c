#pragma once

#include <string>
#include <string_view>

#include "player/billing/BillingItem.h"

namespace game::player {

/// A timed sale of one catalogue item, which the server attaches to the player.
class BillingAction : public Object {
public:
    explicit BillingAction(const Value& data = {}) { BillingAction::parse(data); }

    /// A comeback offer made on the device, for the developers' console. It is never available.
    static Ref<BillingAction> fakeComebackOffer(const Ref<BillingItem>& item);

    /// A null value leaves no action.
    virtual void parse(const Value& data);

    int actionId() const { return _actionId; }
    const std::string& actionType() const { return _actionType; }
    /// Server time in milliseconds; 0 or less means no end.
    double expires() const { return _expires; }
    const std::string& item() const { return _item; }
    /// Null where the catalogue lacks the item.
    const Ref<BillingItem>& itemInfo() const { return _itemInfo; }

    /// The server knows nothing of such an action.
    bool isMadeOnDevice() const { return _isMadeOnDevice; }
    /// The action is running, and the store sells its item.
    bool available() const;
    /// The same, and the player is online, as every payment needs it.
    bool canBeBought() const;
    /// The id of the dialog that shows it.
    std::string_view windowName() const;

    bool isHalloween() const { return _actionType == "Halloween"; }
    bool isNewYear() const { return _actionType == "NewYear"; }
    bool isThanksgivingDay() const { return _actionType == "ThanksgivingDay"; }
    bool isStValentinesDay() const { return _actionType == "StValentinesDay"; }
    bool isEaster() const { return _actionType == "Easter"; }
    bool isIndependenceDay() const { return _actionType == "IndependenceDay"; }
    bool isChristmas() const { return _actionType == "Christmas"; }
    bool isFirstPayment() const { return _actionType == "FirstPayment"; }
    bool isNoPaymentLongTime() const { return _actionType == "LongtimeNoPayment"; }
    bool isUniversalAction() const { return _actionType == "Universal"; }
    bool isSpecialOffer() const { return _actionType == COMEBACK_OFFER; }

    /// A gift that lies in a chest on the map.
    bool isLevel1000Gift() const { return _actionType == "Level1000Completed"; }
    bool isPaymentAction() const { return isFirstPayment() || isNoPaymentLongTime(); }
    bool isSeasonAction() const { return !isPaymentAction() && !isUniversalAction() && !isSpecialOffer(); }
    bool isBoosterPackAction() const { return isStValentinesDay() || isEaster() || isIndependenceDay(); }

private:
    static constexpr const char* COMEBACK_OFFER = "ComebackOffer";

    static Ref<BillingAction> madeOnDevice(const Ref<BillingItem>& item, std::string_view actionType);

    double _expires = 0;
    std::string _item;
    int _actionId = 0;
    std::string _actionType;
    Ref<BillingItem> _itemInfo;
    bool _isMadeOnDevice = false;
};

}  // namespace game::player
