/*
 * Looks up a poster's rectangle by its exact name; each orientation has its own entry. The table
 * is static, so a name yields the same address on every call, as comparison by address needs.
 */
#include "match3/board/PosterType.h"

namespace game::match3 {

const PosterType* PosterType::getPosterType(std::string_view name) {
    static constexpr PosterType types[] = {
        {"poster1x2", {1, 2}}, {"poster2x3", {2, 3}}, {"poster2x4", {2, 4}}, {"poster3x5", {3, 5}},
        {"poster3x6", {3, 6}}, {"poster2x1", {2, 1}}, {"poster3x2", {3, 2}}, {"poster4x2", {4, 2}},
        {"poster5x3", {5, 3}}, {"poster6x3", {6, 3}},
    };
    for (const PosterType& type : types) {
        if (type.name == name) {
            return &type;
        }
    }
    return nullptr;
}

}  // namespace game::match3
