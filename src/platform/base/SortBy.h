// Builds comparators for quickSort() from sort keys.
#pragma once

#include <functional>

namespace game {

/// Compares by keys, the smaller one first; the next key counts where those before it are equal. A key is a member of
/// the items, or of what they point at, or a function of one:
///
///     quickSort(stones, by(&GameStone::antiPriority, descending(&GameStone::posY), randomly(level)));
template <class... Keys>
constexpr auto by(Keys... keys);

/// A sort key that puts the larger value first.
template <class Key>
struct Descending {
    Key key;
};
template <class Key>
constexpr Descending<Key> descending(Key key) {
    return {key};
}

/// A final sort key that breaks ties at random. Draws one number for each comparison of two different items.
template <class Random>
struct Randomly {
    Random* random;
};
template <class Random>
constexpr Randomly<Random> randomly(Random& random) {
    return {&random};
}

template <class Key, class Item>
constexpr int compareBy(const Key& key, const Item& a, const Item& b) {
    const auto& first = std::invoke(key, a);
    const auto& second = std::invoke(key, b);
    return first < second ? -1 : second < first;
}

template <class Key, class Item>
constexpr int compareBy(const Descending<Key>& descending, const Item& a, const Item& b) {
    return compareBy(descending.key, b, a);
}

template <class Random, class Item>
int compareBy(const Randomly<Random>& chance, const Item& a, const Item& b) {
    return a == b ? 0 : chance.random->nextDouble() > 0.5 ? 1 : -1;
}

template <class... Keys>
constexpr auto by(Keys... keys) {
    return [... keys = std::move(keys)](const auto& a, const auto& b) {
        int order = 0;
        static_cast<void>(((order = compareBy(keys, a, b)) || ...));
        return order;
    };
}

}  // namespace game
