/*
 * Lets the player pick a number of stars and shows the block that fits: five stars lead to the
 * store address, fewer to a text form. setRate() switches between the blocks, and onInputChanged()
 * keeps the trimmed text in _reviewText, which sendReview() sends. The reply comes back through
 * onSendReviewCompleted() if the dialog is still open. Two flags steer the rest: touchable is
 * false while a review is on its way, and _isSent turns the send button into one that closes.
 */
#include "dialogs/account/AppRateDialog.h"

#include <fmt/format.h>

#include <algorithm>

#include "net/ApiConnector.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "player/commands/SupportCommands.h"
#include "player/support/AppRating.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/config/PlatformInfo.h"
#include "ui/elements/whenClicked.h"
#include "ui/images/ImageLoader.h"

namespace game::dialogs {

using player::AppRating;

namespace {

// Ties a platform code to a block inside BlockStarsReview and to the picture that is loaded into
// it.
struct RateStore {
    std::string_view platform;
    std::string_view block;
    std::string_view picture;
};

/// The last store is also used for all platforms that the table doesn't name.
constexpr RateStore RATE_STORES[] = {{"AM", "AmazonRate", "rateAmazon.png"},
                                     {"APPSTORE", "AppstoreRate", "rateAppStrore.png"},
                                     {"GP", "PlayRate", "rateGP.png"},
                                     {"FB", "FbRate", "rateFB.png"}};

std::string withoutOuterSpace(const std::string& text) {
    constexpr const char* SPACE = " \t\r\n";
    const size_t first = text.find_first_not_of(SPACE);
    // For "  ok \n" the first kept index is 2 and the last is 3, so the length is 3 - 2 + 1 = 2.
    // Text of nothing but space has no first index and gives an empty string.
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(SPACE) - first + 1);
}

}  // namespace

void AppRateDialog::initialize() {
    AppRating::getInstance().isShownedThisSession = true;
    translate("tfTitle.tfTitle", "txtTitle");
    translate("BlockStarsReview.tfDescr", "txtDescription");
    translate("BlockWriteReview.tfTitleMessage", "suggest_1");
    translate("BlockWriteReview.tfMessage", "suggest_2");
    // Stays hidden until onSendReviewCompleted() reports success.
    part("BlockWriteReview.ConfirmSend").setVisible(false);
    showStoreLogo();

    _textInputWrapper =
        make<ui::TextInputWrapper>(&part<display::TextField>("BlockWriteReview.tfMessage"), text("suggest_2"),
                                   Delegate<void()>(this, &AppRateDialog::onInputChanged));
    _textInputWrapper->activate();
    for (int stars = 1; stars <= STARS; ++stars) {
        // The number is captured by value, so each star keeps its own.
        ui::whenClicked(this, &part<ui::UIElement>(fmt::format("RateStar_{}", stars)), [=, this] { setRate(stars); });
    }
    wireButton("BlockStarsReview.ButtonStarsFive", {}, {this, &AppRateDialog::onRate5Click});
    wireButton("BlockWriteReview.ButtonSend", {}, {this, &AppRateDialog::onSendReviewClick});
    wireButton("ButtonClose", {}, {this, &AppRateDialog::onCloseClick});
    // Starts with five stars, which also sets the first visible block and its button label.
    setRate(STARS);
}

void AppRateDialog::dispose() {
    // The wrapper is made in initialize(), so it is null if the dialog is disposed of before that.
    if (_textInputWrapper) {
        _textInputWrapper->dispose();
    }
    NoticeDialog::dispose();
}

void AppRateDialog::showStoreLogo() {
    const std::string platform = shell::PlatformInfo::getSocialPlatform();
    // The search leaves out the last row. A platform that isn't found therefore yields the end of
    // the searched range, which is that last row and can be dereferenced. "GP" stops at the third
    // row; "FB" and unknown codes both end at the fourth.
    const RateStore& store =
        *std::ranges::find(std::begin(RATE_STORES), std::end(RATE_STORES) - 1, platform, &RateStore::platform);
    loadImageToContainer(fmt::format("PopupCanvas.BlockStarsReview.{}.imageContainer", store.block),
                         fmt::format("misc/dialogs/{}", store.picture), "center", "center");
}

void AppRateDialog::setRate(int stars) {
    // After a successful send the form shows the confirmation, and a tap on a star must not
    // replace it.
    if (_isSent) {
        return;
    }
    for (int star = 1; star <= STARS; ++star) {
        // With 3 stars, the first three get alpha 1 and the other two 0; the form is shown and its
        // button takes the label "star_2_4".
        part(fmt::format("RateStar_{}", star)).setAlpha(star <= stars ? 1 : 0);
    }
    part("BlockStarsReview").setVisible(stars == STARS);
    part("BlockWriteReview").setVisible(stars < STARS);
    const char* const labelId = stars == STARS ? "star_5" : stars == 1 ? "star_1" : "star_2_4";
    part<ui::UIButton>(stars == STARS ? "BlockStarsReview.ButtonStarsFive" : "BlockWriteReview.ButtonSend")
        .setLabel(text(labelId, {{std::to_string(stars)}}));
}

void AppRateDialog::onInputChanged() {
    auto& input = part<display::TextField>("BlockWriteReview.tfMessage");
    // The prompt put back below is not copied into _reviewText, which stays empty, so the prompt
    // isn't sent as a review.
    _reviewText = withoutOuterSpace(input.text());
    if (_reviewText.empty()) {
        input.setText(text("suggest_2"));
    }
}

void AppRateDialog::onRate5Click() {
    // Counts as rated even when no address is configured and nothing opens.
    AppRating::setRated();
    if (const std::string url = shell::ApplicationConfig::getInstance().rateUrl(); !url.empty()) {
        engine::Engine::current().device().openAddress(url);
    }
    // Closes directly: onCloseClick() would raise the close counter and might send a review.
    close();
}

void AppRateDialog::onSendReviewClick() {
    if (_isSent) {
        onCloseClick();
    } else {
        // The result is ignored here, since the review is sent whatever the counter says.
        AppRating::increaseDialogCloseCounter();
        sendReview();
    }
}

void AppRateDialog::sendReview() {
    // Blocks further taps and also tells onCloseClick() that a review is under way.
    touchable = false;
    // The reply counts as a rating also when the dialog has gone.
    const auto onReply = [dialog = Weak<AppRateDialog>(refTo(this))](const Value& reply) {
        const bool isSent = !reply.has("error");
        if (isSent) {
            AppRating::setRated();
        }
        if (const Ref<AppRateDialog> self = dialog.lock(); self && !self->closed()) {
            self->onSendReviewCompleted(isSent);
        }
    };
    // The closure is bound to the AppRating instance and not to the dialog, because the rating
    // must be recorded even without the dialog.
    net::ApiConnector::getInstance().call(make<player::MethodSaveFeedback>(_reviewText),
                                          Delegate<void(const Value&)>::closure(&AppRating::getInstance(), onReply));
}

void AppRateDialog::onSendReviewCompleted(bool isSent) {
    // Restored on failure too, so the player can press send again with the text still in place.
    touchable = true;
    _isSent = isSent;
    if (!isSent) {
        return;
    }
    _textInputWrapper->deactivate();
    for (const char* const name : {"BgInnerBox", "tfTitleMessage", "tfMessage"}) {
        part(std::string("BlockWriteReview.") + name).setVisible(false);
    }
    part("BlockWriteReview.ConfirmSend").setVisible(true);
    translate("BlockWriteReview.ConfirmSend.tfConfirmSendTitle", "successTitle");
    translate("BlockWriteReview.ConfirmSend.tfConfirmSend", "success");
    // The same button now closes the dialog, because onSendReviewClick() checks _isSent.
    part<ui::UIButton>("BlockWriteReview.ButtonSend").setLabel(services::T::domainText("common", "continue"));
}

/// A player who closes the dialog often enough counts as having rated the game: a review is sent, perhaps an empty one.
void AppRateDialog::onCloseClick() {
    if (closed()) {
        return;
    }
    const bool isSending = !touchable;  // Back still works then
    // The counter stands first in the condition so that it rises on every close that gets here,
    // also when offline or after a review was sent.
    if (AppRating::increaseDialogCloseCounter() && !_isSent && !isSending &&
        net::ApiConnector::getInstance().online()) {
        // The reply arrives after close() below; it can still mark the game as rated, but no
        // longer touches the dialog.
        sendReview();
    }
    close();
}

bool AppRateDialog::onEscapeButtonClicked() {
    onCloseClick();
    return true;
}

}  // namespace game::dialogs
