/*
 * Finds a story comic by its key in a small fixed table and falls back to NONE, so the caller gets
 * a usable reference for any key.
 */
#include "match3/levels/ComixDialogData.h"

#include <algorithm>

namespace game::match3 {

const ComixDialogData ComixDialogData::NONE{"None", "none"};

const ComixDialogData& ComixDialogData::findByKey(std::string_view key) {
    // Static, because the function returns a reference into the table.
    static constexpr ComixDialogData COMICS[] = {
        {"Boss 01", "boss_01", "sceneryLibs/comix/boss_01{postfix}.zip", "comix_music"},
        {"Boss 02", "boss_02", "sceneryLibs/comix/boss_02{postfix}.zip"},
        {"Farm 1", "farm_1", "sceneryLibs/comix/farm_1{postfix}.zip", "music_comix_farm_1"},
        {"Farm 2", "farm_2", "sceneryLibs/comix/farm_2{postfix}.zip", "music_comix_farm_2"},
    };
    const auto* const comic = std::ranges::find(COMICS, key, &ComixDialogData::key);
    return comic != std::end(COMICS) ? *comic : NONE;
}

}  // namespace game::match3
