/*
 * Keeps the table of comics that can be played and finds a script in it by its key. A scene is the
 * name of an animation and, where it differs from 1, the number of its passes: boss_01 makes 1 + 2
 * + 1 + 3 + 1 + 3 + 1 = 12 passes.
 */
#include "dialogs/story/ComixScript.h"

#include <algorithm>
#include <iterator>

namespace game::dialogs {

const ComixScript* ComixScript::find(std::string_view comixKey) {
    // The table is built at the first call and lives until the program ends, so a caller may keep
    // the returned pointer and must not delete it.
    static const ComixScript SCRIPTS[] = {
        {.comixKey = "boss_01",
         .scenes =
             {{"part_1"}, {"speakText1", 2}, {"part_2"}, {"speakText2", 3}, {"part_3"}, {"speakText3", 3}, {"part_4"}},
         .pictures = {},
         .textDomain = "boss1",
         .fontSize = 24,
         .speeches = {{300, 70}, {300, 70}, {300, 70}}},
        {.comixKey = "boss_02",
         .scenes = {{"part_1"},
                    {"part_2"},
                    {"speakText1", 3},
                    {"part_3"},
                    {"speakText2", 3},
                    {"part_4"},
                    {"speakText3", 2},
                    {"part_5"},
                    {"speakText4", 3},
                    {"part_6"}},
         .pictures = {},
         .textDomain = "boss2",
         .fontSize = 24,
         .speeches = {{300, 70}, {300, 70}, {300, 70}, {300, 70}}},
        {.comixKey = "farm_1",
         .scenes = {{"part_1"}},
         .pictures = {"container1"},
         .textDomain = "farm_1",
         .fontSize = 32,
         .speeches =
             {{316, 80}, {240, 80}, {216, 120}, {356, 70}, {281, 120}, {231, 80}, {288, 80}, {187, 80}, {300, 80}}},
        {.comixKey = "farm_2",
         .scenes = {{"part_1"}},
         .pictures = {"container1", "container2"},
         .textDomain = "farm_2",
         .fontSize = 32,
         .speeches = {{415, 80}, {294, 80}, {266, 80}, {340, 80}, {286, 120}, {344, 80}, {403, 80}, {430, 80}}},
    };
    const auto* const script = std::ranges::find(SCRIPTS, comixKey, &ComixScript::comixKey);
    // The end of the array is no script, so a failed search has to be turned into null.
    return script != std::end(SCRIPTS) ? script : nullptr;
}

}  // namespace game::dialogs
