#pragma once

#include <optional>
#include <string>
#include <vector>

#include "dialogs/farm/common/BoostButtons.h"
#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "dialogs/farm/common/UIButtonBuildingUpgrade.h"
#include "dialogs/farm/production/FactorySlot.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/field/overlays/DovizudivInactiveHint.h"
#include "farm/field/panels/MatagameFactoryPanel.h"

namespace game::dialogs {

/// A workshop's running contract, its queue and, below the window, its recipes. The player orders by dragging a recipe
/// onto the queue. The dialog changes only at the factory's events.
class DovizudivFactoryDialog : public DovizudivRequiredBaseDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivFactoryDialog() : DovizudivRequiredBaseDialog(ui::TemplateVariants::both("PopupProductions"), "builder") {}

    void close() override;

private:
    using RecipeTile = farm::MetagamePanelFieldScrolIableItem;

    /// The bounds are in the dialog's coordinates.
    struct Drag {
        const farm::ContractData* recipe;
        Rectangle tileBounds;
        Rectangle queueBounds;
        Hold following;
        bool hasLeftTile = false;
    };

    void initialize() override;
    void completeTweenOpen() override;
    void onPreResize() override;
    void onPostResize(int width, int height) override;
    void onDesrtoying() override { stop(); }
    void stop();
    std::string factoryText(std::string_view id) const;

    void updateContracts();
    void fillSlots(const std::vector<const farm::Contract*>& contracts);
    void showActiveBlock(bool isActive);
    void updateTime(float milliseconds = 0);
    void onBoosted();
    void onButtonBuyClick(bool isForCoins);
    void onAddSlotClick();

    void fieldToolSelectedHandler(display::Event& event);
    void onTouchMove(display::TouchEvent& event);
    void removeDrag(std::string_view reportedAs);
    void startContract(const farm::ContractData& recipe, Point place);

    void metagameStateInactiveHandler();
    RecipeTile* getRandomResourceSlot() const;

    DisplayObject* _activeBlock = nullptr;
    widgets::MetagameIconConinater* _activeImage = nullptr;
    widgets::MetagameIconConinater* _factoryImage = nullptr;
    DisplayObject* _progressBar = nullptr;
    BoostButtons* _boost = nullptr;
    DisplayObject* _queueBlock = nullptr;
    DisplayObjectContainer* _queueItems = nullptr;
    UIButtonBuildingUpgrade* _buttonUpgrade = nullptr;
    farm::MatagameFactoryPanel* _fieldMenu = nullptr;

    Ref<farm::FactoryBase> _factory;
    std::string _className;
    /// One for each slot that the factory has. The first is hidden while its contract runs in the active block.
    std::vector<Ref<FactorySlot>> _queueSlots;
    Ref<FactorySlotBuy> _slotExtra;
    tween::Tween _centring;
    bool _isActiveShown = false;
    float _activeY = 0;
    float _progressBarWidth = 0;

    std::optional<Drag> _drag;
    Ref<farm::DovizudivInactiveHint> _inactiveHint;
    std::vector<Hold> _listening;
};

}  // namespace game::dialogs
