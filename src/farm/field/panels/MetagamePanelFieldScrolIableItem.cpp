/*
 * Gives each contract in a scrolling row a picture only while it is wanted. The item itself is
 * light and lasting: it holds the contract, the missing levels and fixed bounds. Its show builds a
 * tile as the only child, and its hide removes that tile again, so the presence of a child is the
 * whole state.
 */
#include "farm/field/panels/MetagamePanelFieldScrolIableItem.h"

#include "display/filters/GrayscaleFilter.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::farm {

namespace {

class MetagamePanelFieldTile : public ui::UIConstructor {
public:
    static const ClassInfo& info() {
        static const ClassInfo info =
            ClassInfo::of<MetagamePanelFieldTile, UIConstructor>("farm.MetagamePanelFieldTile")
                .bind(&MetagamePanelFieldTile::_containerImage, "ContainerImage")
                .bind(&MetagamePanelFieldTile::_lock, "IconLock");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    void build(const ContractData& contract, bool isLocked, bool isInDialog) {
        using assets::CoreLoaderBase;
        constexpr float ICON_SIZE = 78;
        setAtlases(isInDialog ? CoreLoaderBase::DIALOGS_ATLAS : CoreLoaderBase::UI_ATLAS);
        // The bound elements exist only once the template has been built, so the picture and the
        // lock are set up after this call.
        buildOrUpdateUI(getTemplateData(isInDialog ? CoreLoaderBase::DIALOGS : CoreLoaderBase::UI, "ItemResource"));
        setUseHandCursor(true);
        touchGroup = true;
        _containerImage->targetSize(ICON_SIZE, ICON_SIZE);
        _containerImage->updateByName(contract.icon);
        _lock->setVisible(isLocked);
        // The filter is never taken off again. That works because each tile is built once, for one
        // lock state.
        if (isLocked) {
            _containerImage->setShaderFilter(make<display::GrayscaleFilter>());
        }
    }

private:
    widgets::MetagameIconConinater* _containerImage = nullptr;
    DisplayObject* _lock = nullptr;
};

}  // namespace

MetagamePanelFieldScrolIableItem::MetagamePanelFieldScrolIableItem(const ContractData& contract, int level,
                                                                   int farmLevel, bool isInDialog)
    : contractData(contract), needLevel(level), needFarmLevel(farmLevel), _isInDialog(isInDialog) {
    // The size is fixed here because an item out of view has no child to measure. The contract is
    // kept by reference and has to outlive the item.
    tileBounds = {0, 0, TILE_WIDTH, TILE_HEIGHT};
}

void MetagamePanelFieldScrolIableItem::show() {
    if (numChildren() == 0) {
        const auto view = make<MetagamePanelFieldTile>();
        view->build(contractData, isLock(), _isInDialog);
        addChild(view);
    }
}

void MetagamePanelFieldScrolIableItem::hide() {
    if (numChildren() > 0) {
        removeChildren(0, -1, true);
    }
}

}  // namespace game::farm
