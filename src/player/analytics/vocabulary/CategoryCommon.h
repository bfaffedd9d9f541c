#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

/// The times from which loading is measured, and the install referrer of a player who has come back.
class CategoryCommon : public Object {
public:
    static CategoryCommon& getInstance();

    /// Keeps the referrer until the user's record has arrived.
    void setReturnRefParams(const Value& mobileRef, const Value& mobileCampaign, const Value& installDate);
    /// Reports the referrer that was kept, once.
    void sendReturnRef();

    /// Seconds on the device's clock when the preloader started, and when the last load of a state began.
    double gameStartTime = 0;
    double loaderStartTime = 0;

private:
    Value _sendReturnRefParams;
};

}  // namespace game::player
