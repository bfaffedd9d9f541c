/*
 * Binds six icon places to the template once, then compares each with the contracts passed in and
 * touches only those whose product has changed. Completed contracts fill the place of the same
 * index, and the other places are emptied. As the factory's overlay calls this on every tick, the
 * comparison is what lets the animations run on.
 */
#include "farm/field/overlays/MapCollectUI.h"

#include <algorithm>

#include "assets/libraries/AssetManager.h"
#include "display/tree/tweenProperties.h"
#include "farm/field/overlays/bubbleIcon.h"
#include "farm/model/config/ContractData.h"
#include "platform/base/random.h"
#include "platform/tween/Tweens.h"

namespace game::farm {

void MapCollectUI::construct() {
    MapButtonUI::construct();
    for (size_t i = 0; i < _places.size(); ++i) {
        // The template counts from 1, so place 0 is ContainerItem_1.
        _places[i].icon = &bubbleIcon(*this, "ContainerItem_" + std::to_string(i + 1), 150);
    }
    addGlow();
}

void MapCollectUI::addGlow() const {
    const Ref<assets::AssetsLibrary> common = assets::AssetManager::getByName("common");
    if (const auto glow = common ? common->createSkeletalAnimationClip("FightGlow") : nullptr) {
        glow->gotoAndPlay("FightGlow");
        glow->setScale(1.2F);
        glow->touchable = false;
        // Index 0 puts the glow behind the icon in their common container.
        _places.front().icon->parent()->addChildAt(glow, 0);
    }
}

void MapCollectUI::updateContracts(std::span<const Contract* const> contracts) {
    constexpr double BOB_SECONDS = 0.8;
    for (size_t i = 0; i < _places.size(); ++i) {
        const ContractData* const ready =
            i < contracts.size() && contracts[i]->completed() ? contracts[i]->contract : nullptr;
        // Stores the new product and compares it with the old one. Without the skip, the bobbing
        // would start afresh at each call.
        if (std::exchange(_places[i].shown, ready) == ready) {
            continue;
        }
        widgets::MetagameIconConinater* const icon = _places[i].icon;
        icon->updateByName(ready ? ready->icon : "");
        // The bobbing never ends by itself, so it is stopped before the icon returns to its
        // resting height, also when the place becomes empty.
        tween::Tweens::killTweensOf(icon);
        icon->setY(0);
        // The random delay keeps the icons from moving in step.
        if (ready) {
            tween::to(icon, BOB_SECONDS, {{display::Y, -3}})
                .ease(tween::Ease::Linear)
                .yoyo()
                .repeat(tween::FOREVER)
                .delay(randomDouble() * BOB_SECONDS);
        }
    }
}

display::DisplayObject* MapCollectUI::getCollectBoundsObject() const {
    const auto found = std::ranges::find_if(_places, &Place::shown);
    return found != _places.end() ? found->icon : nullptr;
}

}  // namespace game::farm
