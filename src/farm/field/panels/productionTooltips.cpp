/*
 * Fills the bubbles that describe a contract and fits their backgrounds to the text. Each
 * construct() has build() load the template first, then writes and measures the texts and
 * stretches the backgrounds around the middle line of the tail. That line comes from the tail's x
 * as build() noted it, so nothing can be centred before build() has run. pointAt() needs a parent,
 * and shifts bubble and tail in opposite directions.
 */
#include "farm/field/panels/productionTooltips.h"

#include <fmt/format.h>

#include <algorithm>

#include "display/tree/Stage.h"
#include "farm/model/config/BuildingDO.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "services/text/T.h"

namespace game::farm {

using player::RewardNames;
using services::T;

namespace {

/// The room on both sides of a tooltip's widest line, together.
constexpr float TOOLTIP_PADDING = 44;

}  // namespace

void FactoryTooltipBase::build(std::string_view templateName) {
    touchable = false;
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::DIALOGS, templateName));
    _tfName->setText(tile->contractData.titleWithCount());
    // Noted while the tail still stands where the template put it; middle() and pointAt() both
    // count from this value.
    _tailX = _arrow->x();
}

void FactoryTooltipBase::pointAt(Point place) {
    setX(place.x);
    setY(place.y);
    const Rectangle bubble = _bg->getBounds(parent());
    const float left = parent()->globalToLocal({}).x;
    const float right = parent()->globalToLocal({static_cast<float>(display::Stage::globalStage->stageWidth), 0}).x;
    // With the screen from 0 to 800 and a bubble from 700 to 850, min gives -50 and max(-700, -50)
    // keeps it, so the bubble moves 50 to the left. One that starts at -30 moves 30 to the right.
    // If the bubble is wider than the screen, the left edge wins.
    const float inwards = std::max(left - bubble.x, std::min(right - bubble.right(), 0.0F));
    setX(place.x + inwards);
    // Counted from the template's x and not from the present one, so that shifts of repeated calls
    // don't add up.
    _arrow->setX(_tailX - inwards);
}

void FactoryTooltipBase::stretchAroundMiddle(DisplayObject& element, float width) const {
    element.setWidth(width);
    element.setX(middle() - width / 2);
}

const ClassInfo& MetagamePanelFactoryTooltipResBlock::info() {
    using Block = MetagamePanelFactoryTooltipResBlock;
    static const ClassInfo info = ClassInfo::of<Block, Object>("farm.MetagamePanelFactoryTooltipResBlock")
                                      .bind(&Block::_container, "ContainerImage")
                                      .bind(&Block::_count, "tfCount");
    return info;
}

void MetagamePanelFactoryTooltipResBlock::setCount(const std::string& itemName, int count) {
    constexpr float ICON_SIZE = 50;
    constexpr uint32_t LACKING_COLOR = 0xff0000;
    _container->targetSize(ICON_SIZE, ICON_SIZE);
    _container->updateByName(itemName);
    const int held = player::User::instance().getUserValue(itemName);
    _count->setText(fmt::format("{}/{}", held, count));
    // The colour is set only when too few are held, as in "3/5", and is not set back; this relies
    // on a block being filled once.
    if (held < count) {
        _count->setColor(LACKING_COLOR);
    }
}

const ClassInfo& MetagamePanelFactoryTooltip::info() {
    using Tooltip = MetagamePanelFactoryTooltip;
    static const ClassInfo info = ClassInfo::of<Tooltip, UIConstructor>("farm.MetagamePanelFactoryTooltip")
                                      .bind(&Tooltip::_title, "TitleBlock")
                                      .bind(&Tooltip::_tfName, "TitleBlock.tfName")
                                      .bind(&Tooltip::_tfTimer, "TitleBlock.tfTimer")
                                      .bind(&Tooltip::_tfStorageCount, "tfStorageCount")
                                      .bind(&Tooltip::_resBlock, "ResourcesBlock")
                                      .bind(&Tooltip::_res1, "ResourcesBlock.BlockResources_1")
                                      .bind(&Tooltip::_res2, "ResourcesBlock.BlockResources_2")
                                      .bind(&Tooltip::_res3, "ResourcesBlock.BlockResources_3")
                                      .bind(&Tooltip::_bg, "TooltipMapBg")
                                      .bind(&Tooltip::_titleBg, "TooltipMapTitleBg")
                                      .bind(&Tooltip::_lineBg, "TooltipLineBg")
                                      .bind(&Tooltip::_arrow, "TooltipCornerMapBg");
    return info;
}

void MetagamePanelFactoryTooltip::construct() {
    constexpr float BORDERS = 12;
    FactoryTooltipBase::construct();
    build("ProductionTooltip");

    const std::string& product = tile->contractData.produceRewardItem.itemName;
    if (!product.empty() && product != RewardNames::LIFE && product != RewardNames::UNLIMITED_LIVES) {
        _tfStorageCount->setText(T::domainText("builder", "in_storage") +
                                 std::to_string(player::User::instance().getUserValue(product)));
    }
    // Both calls also place their rows. Rows of 180 and 150 with a storage text of 120 give a
    // bubble 224 wide and inner backgrounds of 212.
    const float width =
        std::max({showTitle(), showIngredients(), _tfStorageCount->textBounds().width}) + TOOLTIP_PADDING;
    stretchAroundMiddle(*_bg, width);
    stretchAroundMiddle(*_titleBg, width - BORDERS);
    stretchAroundMiddle(*_lineBg, width - BORDERS);
}

float MetagamePanelFactoryTooltip::showTitle() {
    _tfTimer->setText(player::TimeUtil::secondToString(tile->contractData.getStageLengthWEffects(), true, true));
    const float nameLeft = _tfName->x() + _tfName->width() - _tfName->textBounds().width;
    const float width = _tfTimer->x() - nameLeft + _tfTimer->textBounds().width;
    _title->setX(middle() - nameLeft - width / 2);
    return width;
}

float MetagamePanelFactoryTooltip::showIngredients() {
    constexpr float GAP = 10;
    const std::array blocks{_res1, _res2, _res3};
    size_t filled = 0;
    // Starting at minus one gap puts the first block at 0. Blocks that use 80 and 60 stand at 0
    // and 90 and give 150; without ingredients the result is -10, which loses in the caller's
    // maximum.
    float width = -GAP;
    for (const auto& [name, cost] :
         player::RewardManager::getRequirements(tile->contractData.reward, FarmAction::CREATE)) {
        // A required farm level is not shown as an ingredient, and what comes after the third
        // block is full is dropped.
        if (name != RewardNames::FARM_LEVEL && filled < blocks.size()) {
            MetagamePanelFactoryTooltipResBlock& block = *blocks[filled++];
            block.setCount(name, -cost);
            block.setX(width + GAP);
            width = block.x() + block.usedWidth();
        }
    }
    for (size_t i = filled; i < blocks.size(); ++i) {
        blocks[i]->setVisible(false);
    }
    _resBlock->setX(middle() - width / 2);
    return width;
}

const ClassInfo& MetagamePanelFactoryTooltipLocked::info() {
    using Tooltip = MetagamePanelFactoryTooltipLocked;
    static const ClassInfo info = ClassInfo::of<Tooltip, UIConstructor>("farm.MetagamePanelFactoryTooltipLocked")
                                      .bind(&Tooltip::_tfName, "tfName")
                                      .bind(&Tooltip::_tfLevel, "tfLevel")
                                      .bind(&Tooltip::_bg, "TooltipMap.TooltipMapBg")
                                      .bind(&Tooltip::_arrow, "TooltipMap.TooltipCornerMapBg");
    return info;
}

void MetagamePanelFactoryTooltipLocked::construct() {
    FactoryTooltipBase::construct();
    build("ProductionTooltipLocked");
    // A farm level of 1 or more takes precedence; otherwise the text names needLevel.
    const bool waitsForFarm = tile->needFarmLevel >= 1;
    _tfLevel->setText(T::domainText("builder", waitsForFarm ? "needFarmLevel" : "needLevel",
                                    {{std::to_string(waitsForFarm ? tile->needFarmLevel : tile->needLevel)}}));
    stretchAroundMiddle(*_bg, std::max(_tfName->textBounds().width, _tfLevel->textBounds().width) + TOOLTIP_PADDING);
}

}  // namespace game::farm
