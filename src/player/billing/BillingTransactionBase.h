#pragma once

#include <string>
#include <vector>

#include "net/Method.h"
#include "platform/base/Hold.h"
#include "player/billing/BillingCallbacks.h"
#include "player/billing/BillingItem.h"
#include "shell/dialogs/IDialogManager.h"

namespace game::player {

/// One purchase, from its start to the one callback that ends it. The BillingApi owns it meanwhile.
class BillingTransactionBase : public Object {
public:
    /// Seconds after which a question to the server counts as failed.
    static constexpr double REPLY_TIMEOUT = 60;

    BillingTransactionBase(Ref<BillingItem> item, BillingSuccessCallback onSuccess, BillingFailCallback onFail)
        : _currentItem(std::move(item)), _onSuccess(std::move(onSuccess)), _onFail(std::move(onFail)) {}

    const Ref<BillingItem>& billingItem() const { return _currentItem; }
    bool finished() const { return _finished; }

    virtual void buy() = 0;

    // All three do nothing once the transaction has ended.

    void callOnSuccess(const Value& response);
    void callOnFail(std::string_view reason);
    /// Ends it without a callback.
    void forceFinish();

protected:
    void showWaitScreen(shell::WaitScreen look = shell::WaitScreen::WithLoader);
    void hideWaitScreen() { _waitScreen.release(); }
    static void announce(const char* billingEvent);
    static void logErrorReply(std::string_view what, const Value& reply);

    /// Sends a command whose reply the player waits for. The transaction fails when none comes in time.
    void askServer(const Ref<net::Method>& method, net::ReplyCallback onReply);

    /// Reads from the server what the purchase has changed, and then succeeds.
    void updateUserCustomParams();
    /// The parts of the user record to read; none means all.
    virtual std::vector<std::string> getParamsToUpdate() const { return {}; }
    virtual void updateFromSuccessResponse(const Value& response);
    /// The server hasn't answered, or the player doesn't want to ask it again.
    virtual void failWithError() { callOnFail(BillingFailure::ERROR); }

    const Ref<BillingItem> _currentItem;

private:
    void onUserUpdated(const Value& reply);

    BillingSuccessCallback _onSuccess;
    BillingFailCallback _onFail;
    Hold _waitScreen;
    bool _finished = false;
};

}  // namespace game::player
