/*
 * Runs the coin shop, from listing packs to telling the opener how it ended. Packs from the
 * catalogue or the mobile pay panel go through showPacks(), which rebuilds the tiles and ends in
 * checkAction() for the sale or gift tile and setItemsPosition() for the layout. A click on a pack
 * passes onBtnBuyClick() and buyPack(), and success closes the shop. Sale and gift tiles have
 * handlers of their own, which don't close it. A bought pack and a plain close both end in
 * tellOpener(), which reports only the first.
 */
#include "dialogs/shop/ShopCoinsDialog.h"

#include <algorithm>

#include "match3/statistics/CategoryLevels.h"
#include "player/M3Repository.h"
#include "player/ads/VideoAdManager.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/CategoryBooster.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/billing/BillingApi.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/openDialog.h"
#include "player/social/SocialApi.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"

namespace game::dialogs {

using display::Event;
using player::BillingItem;
using player::BillingItemManager;
using player::CategoryInterface;
using player::M3Repository;
using player::PurchaseSuccessWindowParams;
using player::User;
using services::T;

namespace {

constexpr const char* SHOP_TEXTS = "shopCoinsDialog";

// These are free functions, because the result of a sale's purchase is shown even when the shop has closed.

void showSaleSuccess(const player::BillingApiSuccessData& data) {
    player::openDialog(player::PURCHASE_SUCCESS_DIALOG, make<PurchaseSuccessWindowParams>(data.item), {.top = true});
}

// Reasons other than a cancel open nothing here. The dialog gets no parameters, so it keeps its
// template's picture.
void showSaleFailure(std::string_view reason) {
    if (reason == player::BillingFailure::CANCEL) {
        player::openDialog(player::PURCHASE_FAILED_DIALOG, nullptr, {.top = true});
    }
}

}  // namespace

const ClassInfo& ShopCoinsDialog::info() {
    using enum ClassInfo::Need;
    // The Optional parts may stay null, so their uses depend on a check. initialize() uses
    // _buttonMobilePay wherever _mobilePay exists, so a template with the panel needs the button
    // too.
    static const ClassInfo info =
        ClassInfo::of<ShopCoinsDialog, DialogWindowWithBilling>("dialogs.ShopCoinsDialog")
            .bind(&ShopCoinsDialog::_buttonClose, "TopRightBlock.ButtonClose")
            .bind(&ShopCoinsDialog::_tfTitle, "TopCenterBlock.tfTitle.tfTitle")
            .bind(&ShopCoinsDialog::_tfCoinsCount, "TopLeftBlock.PanelAddCoins.tfCoinsCount")
            .bind(&ShopCoinsDialog::_scrollController, "ItemsContainer.ScrollContainer")
            .bind(&ShopCoinsDialog::_scrollSize, "ItemsContainer.ScrollContainer.ScrollSize")
            .bind(&ShopCoinsDialog::_awning, "TopBalka")
            .bind(&ShopCoinsDialog::_buttonMobilePay, "TopCenterBlock.ButtonMobilePay", Optional)
            .bind(&ShopCoinsDialog::_mobilePay, "TopCenterBlock.MobilePayActive", Optional)
            .bind(&ShopCoinsDialog::_securePayment, "SecurePayment", Optional);
    return info;
}

void ShopCoinsDialog::construct() {
    DialogWindowWithBilling::construct();
    _analyticsKey = "ShopCoinsDialog";
    // The virtual getTemplates() is called here because from a base constructor it couldn't reach
    // a subclass's override.
    setTemplates(getTemplates());
    setAlpha(0);  // until the store is ready
}

ui::TemplateVariants ShopCoinsDialog::getTemplates() const {
    return {.socialLandscape = "PopupCoinsShop_social_landscape",
            .mobileLandscape = "PopupCoinsShop_landscape",
            .mobilePortrait = "PopupCoinsShop_portrait"};
}

void ShopCoinsDialog::initialize() {
    setAlpha(1);
    _tfTitle->setText(T::domainText(SHOP_TEXTS, "txtTitle"));
    showBalance();
    _buttonClose->addEventListener(Event::TRIGGERED, {this, &ShopCoinsDialog::onCloseClick});
    _scrollController->ignoreWheelToggleEnableEvents = true;
    _scrollController->wheelStep = 20;
    _scrollController->setSpring(0.15F);
    _scrollController->setHasClipRect(true);
    if (_mobilePay) {
        // The panel calls both delegates without testing them, so they are set before the button
        // that opens it is wired.
        _mobilePay->onPacksChosen = {this, &ShopCoinsDialog::showPacks};
        _mobilePay->onBack = {this, &ShopCoinsDialog::showCatalogue};
        _buttonMobilePay->setLabel(T::domainText(SHOP_TEXTS, "mobilePay"));
        _buttonMobilePay->addEventListener(Event::TRIGGERED, {this, &ShopCoinsDialog::onPayWithMobileClick});
    }
    if (_securePayment) {
        _securePayment->setTfText("tfLabel", T::domainText(SHOP_TEXTS, "securePayment"));
        _securePayment->setVisible(player::SocialApi::getInstance().showVisaIcons());
    }
    _hearingTheUser =
        M3Repository::getInstance().listen(player::UserEvent::USER_UPDATED, {this, &ShopCoinsDialog::onUserUpdated});
    showCatalogue();
    player::BillingApi::getInstance().checkForNotFinishedPurchaes();
    player::FirebaseEventSender::shopClick();
}

// The tiles.

ShopCoinsDialog::Items ShopCoinsDialog::getPacks() const {
    return BillingItemManager::getInstance().getShopCoins(shell::ApplicationConfig::getInstance().testAB(),
                                                          User::instance().shopProfileGroup(), getShopType());
}

const Ref<player::BillingAction>& ShopCoinsDialog::getAction() const {
    return User::instance().billingAction();
}

Ref<BillingItem> ShopCoinsDialog::getPromotion() const {
    return BillingItemManager::getInstance().getNewPayerPromotionOffer();
}

void ShopCoinsDialog::showBalance() {
    _tfCoinsCount->setText(std::to_string(User::instance().currency().coins));
}

bool ShopCoinsDialog::canPayWithMobile() const {
    return M3Repository::getInstance().socialUser.canPayWithMobile;
}

/// A pack's number is its rank by size. Whales see the largest first; a player who has never paid is shown savings
/// against the second smallest pack, everybody else against the smallest.
void ShopCoinsDialog::showPacks(const Items& unsorted) {
    constexpr int MOST_PACKS = 5;
    Items packs = unsorted;
    // The order is ascending by getPackSize(), which another shop may override. The sort is
    // stable, so packs of equal size keep the order they came in.
    std::ranges::stable_sort(packs, {}, [this](const Ref<BillingItem>& pack) { return getPackSize(*pack); });
    const User& user = User::instance();
    const int count = static_cast<int>(packs.size());
    // This is an index, not a rank. With a single pack there is no index 1, so even a player who
    // has never paid is compared with index 0. With no packs the loop doesn't run and the index
    // isn't used.
    const size_t standard = user.isNotPayed() && count > 1 ? 1 : 0;

    _scrollController->clearContent();
    // Clearing the list has already taken the sale tile out, so the pointer is dropped too;
    // otherwise checkAction() would try to remove that tile again.
    _actionItem = nullptr;
    for (int i = 0; i < std::min(count, MOST_PACKS); ++i) {
        // With 7 packs a whale gets ranks 7, 6, 5, 4, 3 and anybody else 1, 2, 3, 4, 5. Ranks
        // start at 1, hence the rank - 1 in the lookups below.
        const int rank = user.isWhale() ? count - i : i + 1;
        const Ref<widgets::ShopCoinItem> tile = createCoinsItem();
        tile->setContent(packs[rank - 1], rank, packs[standard].get());
        tile->setName(packs[rank - 1]->nameItem());
        tile->setCallback({this, &ShopCoinsDialog::onBtnBuyClick});
        _scrollController->addItem(tile);
    }
    // The panel changes its own visibility before it passes packs or goes back, so this test sees
    // the new state.
    setVisibleIfPresent(_buttonMobilePay, _mobilePay && !_mobilePay->visible() && canPayWithMobile());
    checkAction();
}

// Replaces the sale tile instead of updating it, since a sale may have ended, begun or given way
// to the gift since the last call.
void ShopCoinsDialog::checkAction() {
    if (_actionItem) {
        _scrollController->removeItem(std::exchange(_actionItem, nullptr), true);
    }
    const Ref<player::BillingAction>& action = getAction();
    const Ref<BillingItem> promotion = getPromotion();
    const bool hasAction = action && action->available();
    const bool hasPromotion = promotion && M3Repository::getInstance().socialUser.isEligiblePromo;
    // An available sale goes before the gift, which is shown only without one. Neither appears
    // among a country's packs.
    if ((hasAction || hasPromotion) && !(_mobilePay && _mobilePay->visible())) {
        _actionItem = createActionItem(!hasAction);
    }
    // Still null if there is nothing to offer, or if the shop's createActionItem() makes no tile.
    // If there is a tile but no sale, hasPromotion was true, so promotion isn't null below.
    if (_actionItem) {
        hasAction ? _actionItem->showAction(*action) : _actionItem->showNewPayerPromotion(promotion);
        _actionItem->setCallback(
            {this, hasAction ? &ShopCoinsDialog::onActionClick : &ShopCoinsDialog::onPromotionClick});
        _scrollController->addItem(_actionItem, true);
    }
    // Needed even without a sale tile, because showPacks() relies on this call to place its new
    // packs.
    setItemsPosition();
}

void ShopCoinsDialog::onUserUpdated(events::Event& /*event*/) {
    showBalance();
    // While the gift is being bought its tile is left alone; onPromotionClick() calls
    // checkAction() itself when the purchase succeeds.
    if (!_promotion.isRunning()) {
        checkAction();
    }
}

void ShopCoinsDialog::onPostResize(int /*width*/, int /*height*/) {
    _awning->setWidth(static_cast<float>(canvasWidth()));
    _awning->touchable = false;
    // The cast relies on the list holding nothing but shop items, so a tile of another kind must
    // not be added to it.
    for (const ui::UIGridScrollController::Tile& tile : _scrollController->tiles()) {
        static_cast<widgets::IShopItem&>(*tile).onResize();  // they may hear of it only after the shop
    }
    // Comes after the tiles' own resize, because the layout is computed from their bounds.
    setItemsPosition();
}

/// The list takes the screen below the title. Its tiles are centred in it, as far as they fit.
void ShopCoinsDialog::setItemsPosition() {
    constexpr float MARGIN = 24;
    const bool isColumn = isPortraitTemplate();
    const Point view{static_cast<float>(canvasWidth()), canvasHeight() - _scrollController->parent()->y()};
    _scrollSize->setWidth(view.x);
    _scrollSize->setHeight(view.y);
    _scrollController->updateScrollSize();

    Point content;
    for (const ui::UIGridScrollController::Tile& tile : _scrollController->tiles()) {
        const Point cell = Point{tile->tileBounds.width, tile->tileBounds.height} + tile->getGridPadding();
        // Sizes add up along the direction of the list. Across it the last tile's size stands for
        // all, so the centring assumes tiles of equal size there.
        content = isColumn ? Point{cell.x, content.y + cell.y} : Point{content.x + cell.x, cell.y};
    }
    // In a view 1000 wide, three cells of 200 make 600 and leave 200 on each side. Cells of 400
    // make 1200, and the negative rest is cut to 0, so the list starts at the edge.
    const Point spare{std::max(0.0F, view.x - content.x) / 2, std::max(0.0F, view.y - content.y) / 2};
    // A column is centred only sideways and starts at the top. A row is centred both ways, but
    // keeps at least half the margin, 12, at its left even when it overflows.
    _scrollController->setOffset(isColumn ? Point{spare.x, 0} : Point{std::max(spare.x, MARGIN / 2), spare.y},
                                 isColumn ? Point{0, MARGIN} : Point{MARGIN, 0});
    // The list holds at most six tiles, five packs and a sale, so the large number keeps a row
    // from wrapping.
    _scrollController->setMaxPerRow(isColumn ? 1 : 999999);
    _scrollController->repositionItems();
}

/// The visible tiles join the shop's own animations, one after the other.
double ShopCoinsDialog::tweenLayers(Layers layers, std::string_view animation, tween::Timeline& timeline,
                                    double addDelay) {
    double end = DialogWindowWithBilling::tweenLayers(layers, animation, timeline, addDelay);
    // The address of the layer array tells whether the whole current template is being animated.
    // For other layers the tiles stay out of it.
    if (layers.data() != currentTemplate()->layers.data()) {
        return end;
    }
    for (const ui::UIGridScrollController::Tile& tile : _scrollController->tiles()) {
        if (tile->asDisplayObject().visible()) {
            // Hidden tiles take no step: from a delay of 0, the first visible tile gets 0.1 and
            // the second 0.2, even with a hidden one between them.
            addDelay += 0.1;
            // The latest end is kept, so that the returned time covers the slowest tile as well as
            // the shop's own layers.
            end = std::max(end, static_cast<widgets::IShopItem&>(*tile).tweenItem(animation, timeline, addDelay));
        }
    }
    return end;
}

// Buying.

void ShopCoinsDialog::onBtnBuyClick(const std::string& itemName) {
    Ref<BillingItem> pack = BillingItemManager::getInstance().getItemById(itemName);
    // A country's packs are held by the panel, so a name the catalogue doesn't know is looked up
    // there.
    if (!pack && _mobilePay) {
        pack = _mobilePay->findItem(itemName);
    }
    // Clicks are ignored while _purchase is running. The sale uses the same object, so buying it
    // holds back the packs too.
    if (!pack || _purchase.isRunning()) {
        return;
    }
    // Remembered only once the click is accepted, because onFail() and tellOpener() pass this pack
    // on.
    _currentBillingItem = pack;
    CategoryInterface::buttonClickDialog("buyLot_" + itemName, player::M3Analytics::areaLastLv());
    player::CategoryBooster::getInstance().setBoosterNameForBuy(itemName);
    player::CategoryBooster::getInstance().buyBoosterSetPlace(player::CategoryBooster::Place::ShopCoinsDialog);
    player::CategoryPayments::getInstance().itemType = "Coins";
    buyPack(pack);
}

void ShopCoinsDialog::buyPack(const Ref<BillingItem>& pack) {
    _purchase.buy(pack, {this, &ShopCoinsDialog::onSuccess}, {this, &ShopCoinsDialog::onFail});
}

// Replaces payment with a video, but success goes to the same onSuccess(), so the shop closes and
// the opener hears of a purchase. Without a video the shop stays open behind the notice.
void ShopCoinsVideoDialog::buyPack(const Ref<BillingItem>& pack) {
    if (player::VideoAdManager::getInstance().isAvaliable()) {
        _purchase.watchVideo(pack, {this, &ShopCoinsVideoDialog::onSuccess});
    } else {
        player::openDialog(player::AD_NOT_AVAILABLE_DIALOG, nullptr, {.top = true});
    }
}

void ShopCoinsDialog::onSuccess(const player::BillingApiSuccessData& data) {
    // The purchase can end after the shop has closed and the opener has been told.
    if (closed()) {
        return;
    }
    const Ref<BillingItem>& pack = data.item;
    player::Analytics::getInstance().levelStatistics->addRealSpent(pack->getDbPrice());
    if (pack->count() > 0 && pack->type() == BillingItem::ShopType::Coins) {
        player::FirebaseEventSender::earnCoins("shop", pack->count());
    }
    _hearingTheUser.release();
    // The base is called directly, because this class's close() would tell the opener that nothing
    // was bought, and only the first report counts.
    DialogWindowWithBilling::close();
    tellOpener(true);
    showSaleSuccess(data);
}

void ShopCoinsDialog::onFail(std::string_view reason) {
    // After a cancel the shop stays open for another try. The pack is passed along so that the
    // dialog can choose its picture.
    if (reason == player::BillingFailure::CANCEL && !closed()) {
        player::openDialog(player::PURCHASE_FAILED_DIALOG, make<PurchaseSuccessWindowParams>(_currentBillingItem),
                           {.top = true});
    }
}

// _currentBillingItem isn't set here, so the opener doesn't hear of a sale as a bought pack.
void ShopCoinsDialog::onActionClick(const std::string& itemName) {
    _purchase.buy(BillingItemManager::getInstance().getItemById(itemName), &showSaleSuccess, &showSaleFailure);
}

void ShopCoinsDialog::onPromotionClick(const std::string& itemName) {
    const auto onBought = [this](const player::BillingApiSuccessData& data) {
        checkAction();
        showSaleSuccess(data);
    };
    // The gift has a Purchase of its own, so it doesn't block the packs, and onUserUpdated() can
    // tell when it is running.
    _promotion.buyPayerPromotion(BillingItemManager::getInstance().getItemById(itemName),
                                 player::BillingSuccessCallback::closure(this, onBought), &showSaleFailure);
}

void ShopCoinsDialog::onPayWithMobileClick(Event& /*event*/) {
    CategoryInterface::buttonClickState("payWithMobile");
    _mobilePay->open(getShopType());
}

// Closing.

bool ShopCoinsDialog::onEscapeButtonClicked() {
    CategoryInterface::buttonClickDialog("closeClick");
    close();
    return true;
}

void ShopCoinsDialog::close() {
    _hearingTheUser.release();
    _promotion.forceFinish();
    DialogWindowWithBilling::close();
    // After a bought pack the opener has already heard true, and this call changes nothing.
    tellOpener(false);
}

void ShopCoinsDialog::dispose() {
    // A shop may be disposed of without close(), and the listener must not outlive the text field
    // and tiles it updates.
    _hearingTheUser.release();
    DialogWindowWithBilling::dispose();
}

void ShopCoinsDialog::tellOpener(bool bought) {
    const auto opener = std::dynamic_pointer_cast<player::ShopCoinsWindowParams>(_params);
    // The flag is set only when there is an opener to tell.
    if (opener && !std::exchange(_hasToldOpener, true)) {
        // The pack is null if none was clicked. After a cancel it is still the last one tried, so
        // an opener must go by the first argument.
        opener->onClose(bought, _currentBillingItem);
    }
}

}  // namespace game::dialogs
