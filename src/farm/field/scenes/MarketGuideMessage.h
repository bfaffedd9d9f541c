#pragma once

#include "display/tree/DisplayObjectContainer.h"

namespace game::farm {

/// The data of MarketEvent::COMPLETE_MARKET_SELL_TASK_SCANARIO, by which the dialog of orders tells the guiding scene
/// where to point.
struct MarketGuideMessage : Object {
    enum class Action {
        Show1stSellPack,
        ShowNeedProduct,
        ShowCloseButton,
        UiAction  ///< the player has acted, and the arrow goes
    };

    explicit MarketGuideMessage(Action step, Ref<display::DisplayObject> pointAt = nullptr,
                                Ref<display::DisplayObjectContainer> drawIn = nullptr)
        : action(step), target(std::move(pointAt)), container(std::move(drawIn)) {}

    Action action;
    /// What the arrow points at. If it is missing, an action that points ends the scene.
    Ref<display::DisplayObject> target;
    Ref<display::DisplayObjectContainer> container;
};

}  // namespace game::farm
