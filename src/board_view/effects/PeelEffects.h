#pragma once

#include <map>
#include <tuple>

#include "board_view/effects/EffectKit.h"
#include "match3/board/PrepareEffect.h"

namespace game::board_view {

/// Effects of the covers of a stone as they lose a layer: nets, amber, sand and ink. They are the only effects that
/// remember anything, so that hits in quick succession don't pile up.
class PeelEffects {
public:
    /// Returns the seconds for which the next layer of the same hit waits.
    float show(EffectKit& kit, const match3::GameStone& stone, const match3::PrepareEffectData& peel);

private:
    float netEffect(EffectKit& kit, const match3::GameStone& stone, const match3::PrepareEffectData& peel);
    float amberEffect(EffectKit& kit, const match3::GameStone& stone, const match3::PrepareEffectData& peel);
    float sandEffect(EffectKit& kit, const match3::GameStone& stone, const match3::PrepareEffectData& peel);
    float effectInkElement(EffectKit& kit, const match3::GameStone& stone, const match3::PrepareEffectData& peel);

    /// Plays a clip, replacing the one that this kind of cover still shows on the cell. Returns its duration in
    /// seconds.
    float showClip(EffectKit& kit, const match3::GameStone& stone, const match3::PrepareEffect* cover,
                   std::string_view assetId, int depth = EffectKit::ON_TOP);

    std::map<std::tuple<const match3::PrepareEffect*, int, int>, Weak<EffectAnimation>> _clips;  // by cover and cell
    std::map<const match3::GameStone*, double> _tornAt;  // nets that tore a moment ago
};

}  // namespace game::board_view
