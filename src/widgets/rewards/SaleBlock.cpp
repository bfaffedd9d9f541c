/*
 * Shows the rewards of an offer in a template chosen by their number. Building the template binds
 * its widgets to the block's fields; setContent() then fills them in order, and each widget turns
 * its count and name into a text and an icon.
 */
#include "widgets/rewards/SaleBlock.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "assets/CoreLoaderBase.h"
#include "ui/images/IRewardsIconHelper.h"

namespace game::widgets {

using assets::CoreLoaderBase;

namespace {

constexpr int MOST_SALE_ITEMS = 6;

}  // namespace

const ClassInfo& SaleBlockItem::info() {
    static const ClassInfo info = ClassInfo::of<SaleBlockItem, UIElement>("widgets.SaleBlockItem")
                                      .bind(&SaleBlockItem::_tfCount, "tfCount")
                                      .bind(&SaleBlockItem::_iconContainer, "ContainerImage");
    return info;
}

void SaleBlockItem::setContent(int count, const std::string& iconName, CountType type) {
    _count = count;
    _iconName = iconName;
    // Auto becomes Life for unlimited lives and Booster for the rest, except that coins stay Auto
    // and so get the Default form below. A type given by the caller isn't changed here, but
    // anything other than Booster or Life is also written as Default.
    if (type == CountType::Auto && iconName != player::RewardNames::COINS) {
        type = iconName == player::RewardNames::UNLIMITED_LIVES ? CountType::Life : CountType::Booster;
    }
    updateText(countText(count, type == CountType::Booster || type == CountType::Life ? type : CountType::Default));
    updateIcon(ui::IRewardsIconHelper::getInstance().getIcon(iconName), _iconContainer,
               {.atlasName = CoreLoaderBase::DIALOGS_ATLAS});
}

const ClassInfo& SaleBlock::info() {
    using enum ClassInfo::Need;
    // Templates for fewer rewards lack the higher numbers, so only the first widget isn't
    // optional.
    static const ClassInfo info = ClassInfo::of<SaleBlock, UIConstructor>("widgets.SaleBlock")
                                      .bind(&SaleBlock::_saleItem1, "SaleItemBack_1")
                                      .bind(&SaleBlock::_saleItem2, "SaleItemBack_2", Optional)
                                      .bind(&SaleBlock::_saleItem3, "SaleItemBack_3", Optional)
                                      .bind(&SaleBlock::_saleItem4, "SaleItemBack_4", Optional)
                                      .bind(&SaleBlock::_saleItem5, "SaleItemBack_5", Optional)
                                      .bind(&SaleBlock::_saleItem6, "SaleItemBack_6", Optional);
    return info;
}

void SaleBlock::construct() {
    UIConstructor::construct();
    setAtlases(CoreLoaderBase::DIALOGS_ATLAS);
}

std::vector<SaleBlockItem*> SaleBlock::setContent(const player::Rewards& rewards) {
    // Leaves before a template is chosen, as the smallest one asked for is that for one reward.
    if (rewards.empty()) {
        clean();
        return {};
    }
    const int shown = std::min(static_cast<int>(rewards.size()), MOST_SALE_ITEMS);
    // Three rewards take SaleBlock_3, eight take SaleBlock_6 and the last two aren't shown. This
    // must come before getItemByNum(), which reads the fields that the template fills.
    buildOrUpdateUI(getTemplateData(CoreLoaderBase::DIALOGS, "SaleBlock_" + std::to_string(shown)));
    std::vector<SaleBlockItem*> items;
    for (int i = 0; i < shown; ++i) {
        // A template with too few widgets is an error and not a shorter list, so the result has
        // one widget for each reward shown. Names in templates count from 1, hence i + 1 in the
        // message.
        if (!getItemByNum(i)) {
            throw std::runtime_error(
                fmt::format("The template {} lacks SaleItemBack_{}", currentTemplate()->name(), i + 1));
        }
        items.emplace_back(getItemByNum(i))->setContent(rewards[i].count, rewards[i].name);
    }
    return items;
}

SaleBlockItem* SaleBlock::getItemByNum(int num) const {
    SaleBlockItem* const items[] = {_saleItem1, _saleItem2, _saleItem3, _saleItem4, _saleItem5, _saleItem6};
    // The range check comes before the array is read. Within the range, the result is still null
    // if the template has no widget of that number.
    return num >= 0 && num < MOST_SALE_ITEMS ? items[num] : nullptr;
}

}  // namespace game::widgets
