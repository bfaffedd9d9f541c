#pragma once

#include <vector>

#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

/// The base of dialogs that sell for real money. It stays hidden behind the wait screen until the store is ready. When
/// the store fails, it opens without the store if it may, or else closes and tells the player why.
class DialogWindowWithBilling : public ui::DialogWindowScenery {
public:
    void close() override;
    void dispose() override;

protected:
    void checkAdditionalData() override;

    /// Set by a subclass that has something to offer without the store.
    bool _allowOffline = false;
    /// Whether the dialog runs without the store. Known from initialize() on.
    bool _isBillingOffline = false;

private:
    void onBillingReady(events::Event& event);
    void onBillingError(events::Event& event);
    void stopWaiting();

    std::vector<Hold> _hearingTheStore;
};

}  // namespace game::dialogs
