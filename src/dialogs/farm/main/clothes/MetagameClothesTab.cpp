/*
 * Shows the player's wardrobe as a list with two levels beside a heroine who wears what is picked.
 * showTab is the centre: tier, category and sub-category decide whether it lists sub-categories or
 * pieces, and the buttons and tiles lead back to it. Trying a piece dresses only the heroine's
 * preview, while wearing one goes through the farm's skin manager. Events of the farm refresh the
 * tiles in place and dress the heroine in the current clothes again.
 */
#include "dialogs/farm/main/clothes/MetagameClothesTab.h"

#include <algorithm>
#include <array>

#include "dialogs/farm/main/clothes/InventoryNewItemSelector.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "match3/ai/HeroState.h"
#include "net/ApiConnector.h"
#include "platform/base/random.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/RewardManager.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"
#include "ui/images/IconConinater.h"

namespace game::dialogs {

using farm::BuildingDO;
using farm::FarmUser;

namespace {

using Names = InventoryNewItemSelector::Names;

// A category button and the values of a piece's "cat" parameter that it gathers. The id also
// serves as the id of the title's text.
struct ClothesCategory {
    const char* id;
    const char* button;
    /// The sub-category whose picture the button shows; null where the template has one.
    const char* picture;
    // Empty for the sets, whose names subCatsOf collects from the clothes themselves.
    Names subCats;
};

constexpr const char* SETS = "sets";

const std::array<ClothesCategory, 5> CATEGORIES{{
    {"head", "ButtonCatHead", "hat", {"hat", "face", "hair"}},
    {"top", "ButtonCatTop", "top", {"cloak", "bracelets", "top"}},
    {"bottom", "ButtonCatBottom", "bottom", {"bottom", "boots"}},
    {"accessories", "ButtonCatAccess", "neck", {"hand", "ear", "neck"}},
    {SETS, "ButtonCatSets", nullptr, {}},
}};

std::string clothesText(std::string_view id) {
    return services::T::domainText("clothesTab", id);
}

farm::FarmSkinManager::Items clothesOf(int tier) {
    auto items = farm::FarmGameConfig::instance().buildingInfo.getAllWithType(farm::EntityType::TYPE_CLOTHES);
    // The tier is compared with the "elite" parameter itself, as InventoryNewItemSelector does, so
    // REGULAR and ELITE must match the values in the configuration.
    std::erase_if(items, [tier](const BuildingDO* item) { return item->params.getParam("elite").asInt() != tier; });
    return items;
}

/// Sets come in the order of their first pieces.
Names subCatsOf(int tier, std::string_view cat) {
    if (cat != SETS) {
        // The category has to be one of the ids in CATEGORIES, because the entry found is used at
        // once.
        return std::ranges::find(CATEGORIES, cat, &ClothesCategory::id)->subCats;
    }
    Names sets;
    for (const BuildingDO* item : clothesOf(tier)) {
        std::string set = farm::textOf(item->params.getParam("set"));
        // Pieces without a set are passed over and repeated sets are dropped: pieces of the sets
        // a, b, none and a give a, b.
        if (!set.empty() && std::ranges::count(sets, set) == 0) {
            sets.push_back(std::move(set));
        }
    }
    return sets;
}

bool hasNewItemsIn(int tier, std::string_view cat, const Names& subCats) {
    // Sets are matched by a piece's "set", other categories by its "cat". An empty list lets
    // nothing pass, unlike a filter without a value, so a tier without sets shows no alert on
    // their button.
    InventoryNewItemSelector selector{.elite = tier};
    (cat == SETS ? selector.sets : selector.subCats) = subCats;
    return FarmUser::instance().inventory().hasItemSelector(selector);
}

/// The button stays while its command waits behind a slow request, and a second tap must not pay again.
void buyClothes(const BuildingDO& item) {
    net::ApiConnector& connector = net::ApiConnector::getInstance();
    const auto command = make<farm::MethodBuyEntity>(item);
    // The test for a command under way comes first, so a repeated tap ends here without checking
    // the requirements again.
    if (!connector.hasMethod(command->method(), /*includeToSend=*/false) &&
        player::RewardManager::getInstance().checkRewardRequirements(item.reward, player::RewardAction::BUY)) {
        connector.call(command);
    }
}

void showWhereToGet(const BuildingDO& item) {
    // A positive presentLevel is the farm level to tell the player about: 12 opens the level
    // dialog with 12 and the piece's title. Zero or less leads to the lootbox shop.
    if (const int level = item.params.getParam("presentLevel").asInt(); level > 0) {
        player::openDialog(player::LACKS_FARM_LEVEL_DIALOG,
                           make<player::FarmLevelDialogParams>(level, services::T::text(item.title)), {.top = true});
    } else {
        player::openDialog(player::CLOTHES_LOOTBOX_SHOP_DIALOG, nullptr, {.top = true});
    }
}

}  // namespace

void MetagameClothesTab::initialize(const farm::MetagameMainTabParams& /*params*/) {
    _scrollController->setOffset({0, 24}, {});
    _scrollController->setMaxPerRow(3);
    listenTo(FarmUser::instance(), {farm::FarmGameEvent::INVENTORY_UPDATED},
             {this, &MetagameClothesTab::onInventoryUpdated});
    listenTo(FarmUser::instance(), {farm::FarmGameEvent::SKIN_CHANGED}, {this, &MetagameClothesTab::onSkinUpdated});
    initButtons();
    createCharacter();
    // Comes last because it dresses the heroine, who has to exist by then.
    showTab(REGULAR, "head");
}

void MetagameClothesTab::dispose() {
    // The skin works on the heroine's view, so it goes before the base class disposes the tab. It
    // is null when there was no view to dress.
    if (_skin) {
        std::exchange(_skin, nullptr)->dispose();
    }
    BaseMetagemeMainTab::dispose();
}

void MetagameClothesTab::initButtons() {
    const auto wire = [this](const char* path, const char* labelId, auto action) {
        getButton(path)->setLabel(clothesText(labelId));
        ui::whenClicked(this, getButton(path), action);
    };
    wire("ButtonYellow", "regular", [this] { showTab(REGULAR, "head"); });
    wire("ButtonViolett", "elite", [this] { showTab(ELITE, SETS); });
    wire("ButtonPreview", "preview", [this] { onPreviewSet(); });
    setTfText("tfBuyed", clothesText("bought"));
    ui::whenClicked(this, getButton("Check"), [this] {
        // The whole position is passed on, so the player stays in the open sub-category. Only
        // createItems reads the flag, so the list of sub-categories looks the same either way.
        _onlyBought = !_onlyBought;
        showTab(_currentTab, _currentCat, _currentSubCat);
    });
    for (const ClothesCategory& category : CATEGORIES) {
        ui::UIButton* const button = getButton(category.button);
        // The handler keeps a reference to the category, which is valid because CATEGORIES lives
        // as long as the program.
        ui::whenClicked(this, button, [this, &category] { showTab(_currentTab, category.id); });
        if (category.picture) {
            const auto icon = make<ui::IconConinater>();
            icon->targetSize(60, 60);
            icon->updateByUrl("metaGame/icons/skins/categories/" + std::string(category.picture) + ".png");
            button->getContainer("ContainerImage")->addChild(icon);
        }
    }
}

// The list.

void MetagameClothesTab::showTab(int tier, std::string cat, std::string subCat) {
    // Each change of view ends a trial: the heroine goes back to what the player wears.
    resetSkin();
    _currentTab = tier;
    // The strings come by value because callers pass the members themselves, or an id held by the
    // handler of a tile that clearContent removes below.
    _currentCat = std::move(cat);
    _currentSubCat = std::move(subCat);
    getElement("ButtonYellow.active")->setVisible(tier == REGULAR);
    getElement("ButtonViolett.active")->setVisible(tier == ELITE);
    for (const ClothesCategory& category : CATEGORIES) {
        getButton(category.button)->getElement("active")->setVisible(_currentCat == category.id);
    }
    // A preview needs one chosen set, not the list of sets.
    getElement("ButtonPreview")->setVisible(_currentCat == SETS && !_currentSubCat.empty());
    setTfText("tfTitle", clothesText(_currentSubCat.empty() ? _currentCat : _currentSubCat));

    _scrollController->clearContent();
    // An empty sub-category stands for the upper level. "head" first lists hat, face and hair; a
    // tap on hat comes back here with "hat" and lists its pieces after a tile that leads back.
    _currentSubCat.empty() ? createSubCats() : createItems();
    _scrollController->repositionItems();
    updateAlerts();
}

void MetagameClothesTab::createSubCats() {
    for (const std::string& subCat : subCatsOf(_currentTab, _currentCat)) {
        const auto tile = make<MetagameClothesTileCat>(subCat, _currentCat == SETS);
        tile->setAlert(hasNewItemsIn(_currentTab, _currentCat, {subCat}));
        ui::whenClicked(this, tile.get(), [this, subCat] { showTab(_currentTab, _currentCat, subCat); });
        _scrollController->addItem(tile);
    }
}

void MetagameClothesTab::createItems() {
    const auto back = make<MetagameClothesTileBack>();
    ui::whenClicked(this, back.get(), [this] { showTab(_currentTab, _currentCat); });
    _scrollController->addItem(back);
    for (const BuildingDO* item : clothesOf(_currentTab)) {
        // Under the sets a piece is listed by its "set", elsewhere by its "cat", the same choice
        // that hasNewItemsIn makes for the alerts.
        const bool isListed =
            farm::textOf(item->params.getParam(_currentCat == SETS ? "set" : "cat")) == _currentSubCat;
        if (isListed && (!_onlyBought || FarmUser::instance().skinManager().hasClothesItem(*item))) {
            addItemTile(*item);
        }
    }
}

void MetagameClothesTab::addItemTile(const BuildingDO& item) {
    const auto tile = make<MetagameClothesTile>(item);
    ui::whenClicked(this, tile->getButton("ButtonItem"), [this, &tried = *tile] { tryItem(tried); });
    // The handlers refer to the piece without owning it. It belongs to the farm's configuration,
    // not to the temporary list from clothesOf, and has to outlive the tile.
    ui::whenClicked(this, tile->getButton("ButtonDress"), [this, &item] { wearItem(item); });
    ui::whenClicked(this, tile->getButton("ButtonBuy"), [&item] { buyClothes(item); });
    ui::whenClicked(this, tile->getButton("ButtonGet"), [&item] { showWhereToGet(item); });
    _scrollController->addItem(tile);
}

void MetagameClothesTab::setSelected(const MetagameClothesTile* selected) const {
    for (const auto& row : rows<MetagameClothesTile>()) {
        MetagameClothesTile& tile = *row;
        // Tiles are compared by address, so null deselects them all.
        tile.setSelected(&tile == selected);
    }
}

void MetagameClothesTab::updateAlerts() const {
    const auto setAlert = [this](const char* button, bool isShown) {
        getButton(button)->getElement("BtnAlertBg")->setVisible(isShown);
    };
    const farm::FarmInventoryManager& inventory = FarmUser::instance().inventory();
    // The tier buttons look at all new clothes of their tier, the category buttons only at those
    // of the open tier. That is why showTab has to call this too.
    setAlert("ButtonYellow", inventory.hasItemSelector(InventoryNewItemSelector{.elite = REGULAR}));
    setAlert("ButtonViolett", inventory.hasItemSelector(InventoryNewItemSelector{.elite = ELITE}));
    for (const ClothesCategory& category : CATEGORIES) {
        setAlert(category.button, hasNewItemsIn(_currentTab, category.id, subCatsOf(_currentTab, category.id)));
    }
}

void MetagameClothesTab::checkNewItem(const BuildingDO& item) const {
    // Has to precede updateAlerts, which searches the inventory for new pieces again.
    FarmUser::instance().inventory().resetNew(item);
    updateAlerts();
}

void MetagameClothesTab::onInventoryUpdated(events::Event& /*event*/) {
    // Only tiles of pieces are updated, and none are added: with _onlyBought set, a piece bought
    // meanwhile joins the list at the next showTab.
    for (const auto& tile : rows<MetagameClothesTile>()) {
        tile->update();
    }
    updateAlerts();
}

void MetagameClothesTab::onSkinUpdated(events::Event& event) {
    onInventoryUpdated(event);
    // Ends a trial as well, since the heroine is dressed in the current items.
    resetSkin();
}

// What the player does with clothes.

void MetagameClothesTab::tryItem(const MetagameClothesTile& tile) {
    checkNewItem(tile.getInfo());
    dressCharacter(FarmUser::instance().skinManager().tryItem(tile.getInfo()));
    playRandomAnimation();
    setSelected(&tile);
}

void MetagameClothesTab::wearItem(const BuildingDO& item) {
    farm::FarmSkinManager& skin = FarmUser::instance().skinManager();
    // One button serves both ways: a worn piece comes off, another one is put on.
    skin.isWeared(item) ? skin.takeOffItem(item) : skin.wearItem(item);
    checkNewItem(item);
    // The choice is made, so no tile stays marked as being tried.
    setSelected(nullptr);
    playRandomAnimation();
}

void MetagameClothesTab::onPreviewSet() {
    Items set;
    // The set is taken from the tiles on show, so with _onlyBought the preview leaves out pieces
    // that the player lacks.
    for (const auto& tile : rows<MetagameClothesTile>()) {
        set.push_back(&tile->getInfo());
    }
    dressCharacter(FarmUser::instance().skinManager().tryItems(set, true));
    playRandomAnimation();
}

// The heroine.

void MetagameClothesTab::createCharacter() {
    constexpr float HEIGHT = 300;
    _preview = board_view::CharacterAnimationView::create(board_view::CharacterAnimationView::MAIN_CHARACTER);
    // The tab works without the heroine: dressCharacter and playRandomAnimation then do nothing.
    if (!_preview) {
        return;
    }
    playIdle();
    _skin = make<widgets::CharacterSkinController>(*_preview, "el");
    _preview->touchable = false;
    // Scales the heroine to a height of 300: a view 600 high gets 0.5. The lower bound of 1
    // prevents a division by zero for a view without height.
    _preview->setScale(HEIGHT / std::max(_preview->height(), 1.0F));
    _preview->setY(HEIGHT);
    getContainer("ContainerPersonClothes")->addChild(_preview);
}

void MetagameClothesTab::dressCharacter(const Items& items) const {
    if (_skin) {
        _skin->wearItems(items);
    }
}

void MetagameClothesTab::resetSkin() const {
    dressCharacter(FarmUser::instance().skinManager().currentItems());
}

void MetagameClothesTab::playRandomAnimation() {
    using match3::HeroState;
    // One animation at a time: the flag is set here, and further calls return until playIdle
    // clears it at the animation's end. Without a view the flag stays untouched, as the left side
    // is tested first.
    if (!_preview || std::exchange(_isPlaying, true)) {
        return;
    }
    const std::array states{HeroState::CLICK_1, HeroState::CLICK_2, HeroState::CLICK_3, HeroState::LAST_ACTION_TO_WIN,
                            HeroState::SUCCESSFUL_MOVE};
    // Five states give the indexes 0 to 4, hence the size minus one.
    const auto& state = states[static_cast<size_t>(randomInt(0, static_cast<int>(states.size()) - 1))];
    _preview->playStateAnimation(state->animationToPlay, false, {this, &MetagameClothesTab::playIdle});
}

void MetagameClothesTab::playIdle() {
    _isPlaying = false;
    _preview->gotoAndPlay("");
}

}  // namespace game::dialogs
