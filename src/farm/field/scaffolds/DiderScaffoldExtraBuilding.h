#pragma once

#include <memory>

#include "farm/field/objects/BuildingBase.h"

namespace game::farm {

/// A piece of a scaffold, as an object of its own so that it is sorted by itself. Its armature has the animations
/// "empty", "create", "idle", "finish", "finishIdle" and "destroy". A tap on it is one on the building.
class DiderScaffoldExtraBuilding : public BuildingBase {
public:
    /// A border piece has a configuration of its own, which it keeps alive.
    explicit DiderScaffoldExtraBuilding(Ref<FarmBuilding> data, std::shared_ptr<const BuildingDO> ownInfo = nullptr)
        : BuildingBase(std::move(data)), _ownInfo(std::move(ownInfo)) {}
    void dispose() override;

    /// The pieces keep their scaffold alive while it falls, when the building has let go of it.
    void setScaffold(Ref<DiderScaffoldController> scaffold) { _controller = std::move(scaffold); }
    /// Replaces an animation that still waits for its delay.
    void playAnimation(const char* animation, const char* afterwards = nullptr, double delay = 0);
    void onClicked() override;

private:
    Ref<BaseObjectView> createView() override;
    void playAnim(const char* animation, const char* afterwards);

    std::shared_ptr<const BuildingDO> _ownInfo;
    Ref<DiderScaffoldController> _controller;
};

}  // namespace game::farm
