#pragma once

#include <vector>

#include "farm/field/overlays/DiderBuildingUI.h"

namespace game::farm {

class Contract;
class FactoryBase;
class MapCollectUI;

/// Shows a construction or the running contract, and beside that what is ready to be collected. It never offers an
/// upgrade.
class DiderFactoryUI : public DiderBuildingUI {
public:
    static constexpr std::string_view CONTRACT_TIMER = "ctimer";

    explicit DiderFactoryUI(FactoryBase& factory);
    void dispose() override;

    void tick() override;
    display::DisplayObject& getCollectBoundsObject() const override;
    bool hasCollectUI() const { return _collectUI != nullptr; }

protected:
    /// Fills `_contracts`, in the order in which they end.
    virtual void gatherContracts();
    virtual const Contract& contractOfIcon(const Contract& active) const { return active; }
    virtual void onCollectContract(display::Event& event);

    FactoryBase& _factory;
    /// Valid only during a tick, since every reply replaces the records.
    std::vector<const Contract*> _contracts;

private:
    void updateCollectIcon();
    void removeCollectIcon();

    Ref<MapCollectUI> _collectUI;
};

}  // namespace game::farm
