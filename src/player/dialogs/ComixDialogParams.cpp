/*
 * Holds the fixed table of comics, finds one by its key and builds the address of its library.
 */
#include "player/dialogs/ComixDialogParams.h"

#include <algorithm>

#include "assets/CoreLoadLibrary.h"

namespace game::player {

namespace {

// An entry without a fourth value, such as boss_02, keeps the default of that member.
constexpr ComixDialogData COMICS[] = {
    {"Boss 01", "boss_01", "sceneryLibs/comix/boss_01{postfix}.zip", "comix_music"},
    {"Boss 02", "boss_02", "sceneryLibs/comix/boss_02{postfix}.zip"},
    {"Farm 1", "farm_1", "sceneryLibs/comix/farm_1{postfix}.zip", "music_comix_farm_1"},
    {"Farm 2", "farm_2", "sceneryLibs/comix/farm_2{postfix}.zip", "music_comix_farm_2"},
};

}  // namespace

const ComixDialogData ComixDialogData::NONE{"None", "none"};

const ComixDialogData& ComixDialogData::findByKey(std::string_view key) {
    const auto* const comic = std::ranges::find(COMICS, key, &ComixDialogData::key);
    // An unknown key gives NONE instead of an error. Either way the reference is to a static
    // object, so callers may keep it.
    return comic != std::end(COMICS) ? *comic : NONE;
}

std::string ComixDialogData::libraryUrl() const {
    // The template is handed over with {postfix} still in it; CoreLoadLibrary makes the address
    // from it.
    return assets::CoreLoadLibrary{.urlTemplate = std::string(libraryUrlTemplate), .supportGPU = true}.url();
}

}  // namespace game::player
