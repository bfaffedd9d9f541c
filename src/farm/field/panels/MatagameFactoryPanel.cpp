/*
 * Adds three category tabs to the recipe row and supplies the tool that a press on a recipe hands
 * to the field. The tabs start out hidden, and drawing the row brings them up once some contract
 * has a category above 1. A click on a tab stores the category by which the base panel then
 * filters the tiles it draws.
 */
#include "farm/field/panels/MatagameFactoryPanel.h"

#include <algorithm>

#include "farm/field/tools/dragTools.h"
#include "ui/elements/whenClicked.h"

namespace game::farm {

namespace {

struct CategoryIcons {
    std::string_view className;
    std::array<const char*, 3> icons;
};

// The icons stand in tab order, so the first belongs to category 1 and a Kitchen's category 2 gets
// IconCakes.
constexpr CategoryIcons CATEGORY_ICONS[] = {
    {"Kitchen", {"IconFirstDish", "IconCakes", "IconJuices"}},
    {"MilkFactory", {"IconYogurt", "IconIcecream", "IconMilk"}},
};

}  // namespace

void MatagameFactoryPanelTabButton::setIcon(const std::string& icon) {
    updateIcon(icon, getContainer("ContainerImage"), {.atlasName = assets::CoreLoaderBase::DIALOGS_ATLAS});
}

const ClassInfo& MatagameFactoryPanel::info() {
    static const ClassInfo info = ClassInfo::of<MatagameFactoryPanel, MatagameFieldPanel>("farm.MatagameFactoryPanel")
                                      .bind(&MatagameFactoryPanel::_buttonTab1, "ButtonTab_1")
                                      .bind(&MatagameFactoryPanel::_buttonTab2, "ButtonTab_2")
                                      .bind(&MatagameFactoryPanel::_buttonTab3, "ButtonTab_3");
    return info;
}

void MatagameFactoryPanel::onUIInitialized() {
    MatagameFieldPanel::onUIInitialized();
    for (int category = 0; Tab* const tab : tabs()) {
        tab->setVisible(false);
        // The counter rises before it is captured, so the tabs carry 1 to 3 and 0 stays free for
        // "no filter".
        ui::whenClicked(this, tab, [this, own = ++category] { onCategoryClick(own); });
    }
}

Ref<BaseTool> MatagameFactoryPanel::createTool(const ContractData& /*contract*/) const {
    return make<FactoryToolPanel>();
}

void MatagameFactoryPanel::enableCategories() {
    const std::string& className = _building->info().params.getParam("className").asString();
    const auto known = std::ranges::find(CATEGORY_ICONS, className, &CategoryIcons::className);
    for (size_t i = 0; i < tabs().size(); ++i) {
        tabs()[i]->setVisible(true);
        // A class without an entry still gets its tabs; they keep the icons they have.
        if (known != std::end(CATEGORY_ICONS)) {
            tabs()[i]->setIcon(known->icons[i]);
        }
    }
}

void MatagameFactoryPanel::onCategoryClick(int category) {
    // A second click on the selected tab clears the filter: with 2 selected, another click on 2
    // gives 0, which matches no tab below.
    _selectedCategory = category == _selectedCategory ? 0 : category;
    for (int each = 0; Tab* const tab : tabs()) {
        tab->setActive(++each == _selectedCategory);
    }
    // drawTiles() dereferences the building, so without one only the selection is stored.
    if (_building) {
        drawTiles();
    }
}

}  // namespace game::farm
