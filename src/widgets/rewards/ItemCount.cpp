/*
 * Builds a reward widget from a template and fills in its picture and amount. construct() runs
 * setup(), which builds the template that getTemplateName() names; setContent() then needs the
 * text field and the icon container that info() binds. Subclasses change the template, the atlas
 * or the way a name becomes a picture.
 */
#include "widgets/rewards/ItemCount.h"

#include "display/filters/BlurFilter.h"
#include "player/rewards/Reward.h"
#include "ui/images/IRewardsIconHelper.h"
#include "widgets/rewards/RequirementsIconsHelper.h"

namespace game::widgets {

const ClassInfo& ItemCount::info() {
    static const ClassInfo info = ClassInfo::of<ItemCount, UIConstructor>("widgets.ItemCount")
                                      .bind(&ItemCount::_tfCount, "tfCount")
                                      .bind(&ItemCount::_iconContainer, "ContainerImage");
    return info;
}

void ItemCount::construct() {
    UIConstructor::construct();
    setup();
}

void ItemCount::setup() {
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::DIALOGS, getTemplateName()));
}

void ItemCount::setContent(int count, const std::string& iconName, CountType type) {
    _count = count;
    _iconName = iconName;
    // An explicit type wins over the name. Auto is resolved here for two kinds of reward and stays
    // Auto for other names, which gives the plain number.
    if (type == CountType::Auto && iconName == player::RewardNames::UNLIMITED_LIVES) {
        type = CountType::Life;
    } else if (type == CountType::Auto && player::Reward::isBoosterByName(iconName)) {
        type = CountType::Booster;
    }
    if (count > 0) {
        updateText(countText(count, type));
    }
    initIcon(iconName);
}

void ItemCount::initIcon(const std::string& iconName) {
    updateIcon(getIcon(iconName), _iconContainer, {.atlasName = _iconAtlas});
}

std::string ItemCount::getIcon(const std::string& iconName) const {
    return ui::IRewardsIconHelper::getInstance().getIcon(iconName);
}

// The filter itself tells whether the glow is on, so repeated calls change nothing.
void ItemCount::glow(bool on) {
    if (on && !_iconContainer->filter()) {
        _iconContainer->setFilter(display::BlurFilter::createGlow(0xF4D041, 1.5F, 2, 0.25F));
    } else if (!on && _iconContainer->filter()) {
        // Disposed first, while the container still gives access to it.
        _iconContainer->filter()->dispose();
        _iconContainer->setFilter(nullptr);
    }
}

std::string RequirementCount::getIcon(const std::string& iconName) const {
    return RequirementsIconsHelper::getIconByName(iconName);
}

}  // namespace game::widgets
