#pragma once

#include <array>
#include <map>

#include "match3/generation/StoneGeneratorGroup.h"
#include "match3/mechanics/flower/FlowerController.h"

namespace game::match3 {

class RandomGenerator;
struct EaseData;

/// Lets two sorts of stones come more or less often, as an ease says. A sort that chance has chosen stays.
class EaseWeights {
public:
    /// The name of the colour that the flowers on the board ask for most.
    static constexpr std::string_view OF_FLOWERS = "flower_ease";

    /// Weighs all items anew.
    void apply(const EaseData& ease, const StoneGeneratorItems& items, std::vector<ActiveFlowerCount> flowerTypes,
               RandomGenerator& random);

private:
    using ItemsByKind = std::map<const StoneType*, StoneGeneratorItems, bool (*)(const StoneType*, const StoneType*)>;

    bool isTaken(const StoneGeneratorItem* item) const;
    static void take(ItemsByKind& free, const StoneType* kind, StoneGeneratorItems& items);

    /// For each of the two sorts the items that are of it; empty while it has none.
    std::array<StoneGeneratorItems, 2> _items;
};

}  // namespace game::match3
