#pragma once

#include <array>
#include <map>

#include "match3/generation/StoneGeneratorGroup.h"
#include "match3/mechanics/flower/FlowerController.h"

namespace game::match3 {

class RandomGenerator;
struct EaseData;

/// Makes two sorts of stones more or less frequent, as an ease specifies. A sort that was chosen at random stays
/// chosen.
class EaseWeights {
public:
    /// The name of the colour that the flowers on the board ask for most.
    static constexpr std::string_view OF_FLOWERS = "flower_ease";

    /// Recomputes the weights of all items.
    void apply(const EaseData& ease, const StoneGeneratorItems& items, std::vector<ActiveFlowerCount> flowerTypes,
               RandomGenerator& random);

private:
    using ItemsByKind = std::map<const StoneType*, StoneGeneratorItems, bool (*)(const StoneType*, const StoneType*)>;

    bool isTaken(const StoneGeneratorItem* item) const;
    static void take(ItemsByKind& free, const StoneType* kind, StoneGeneratorItems& items);

    /// The items of each of the two sorts; empty while a sort has none.
    std::array<StoneGeneratorItems, 2> _items;
};

}  // namespace game::match3
