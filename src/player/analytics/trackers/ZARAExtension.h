#pragma once

#include <optional>

#include "player/analytics/sdk/IGameServicesSdk.h"

namespace game::player {

/// Speaks to the publisher's game-services SDK. The preloader initialises it, before the trackers exist; without an id
/// and a key it does nothing for the whole run.
class ZARAExtension : public Object {
public:
    static ZARAExtension& getInstance();

    void init(std::string_view id, std::string_view key);
    /// Logs the SDK's user out, and this one in.
    void setUserId(const std::string& userId);
    void onPause(bool isPause);
    /// Reports a purchase that the server has verified. Only receipts of Google Play are taken.
    void trackPayment(std::string_view receipt);

private:
    void showGDPR();
    void onUserHasAcceptedGDPR(bool withAdvertising);
    void onGDPRError();

    /// Null until init() has succeeded.
    IGameServicesSdk* _sdk = nullptr;
    std::string _appId;
    std::string _secret;
    std::optional<std::string> _currentUserId;
};

}  // namespace game::player
