#pragma once

#include "player/analytics/sdk/IAppsFlyerSdk.h"

namespace game::player {

/// Reports the launch and purchases to AppsFlyer. It is on when the start parameters have "appsFlyerKey".
class AppsFlyerTracker : public Object {
public:
    explicit AppsFlyerTracker(IAppsFlyerSdk& sdk) : _sdk(sdk) {}

    void init(const Value& startParameters);
    void trackPurchase(std::string_view goodId, int cents);

private:
    IAppsFlyerSdk& _sdk;
    bool _initialized = false;
};

}  // namespace game::player
