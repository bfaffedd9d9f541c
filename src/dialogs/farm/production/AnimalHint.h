#pragma once

#include "dialogs/farm/common/BoostButtons.h"
#include "farm/field/objects/FactoryBase.h"

namespace game::dialogs {

/// The bubble over an animal that is eating: its product, the time left and the speed-up button.
class AnimalHint : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void showHint(const Ref<farm::FactoryBase>& animal);
    void hideHint();
    /// Hides the bubble once the contract has no time left.
    void updateTime();

private:
    void onUIInitialized() override;

    widgets::MetagameIconConinater* _iconContainer = nullptr;
    BoostButtons* _boost = nullptr;
    Ref<farm::FactoryBase> _factoryBuilding;  // null while it is hidden
};

}  // namespace game::dialogs
