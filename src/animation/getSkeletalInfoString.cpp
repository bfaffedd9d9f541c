/*
 * Lists a clip's animations as text, with line breaks between the names but none at the end:
 * prefix "- " gives "- run", a break and "- idle".
 */
#include "animation/getSkeletalInfoString.h"

#include <fmt/format.h>

#include "animation/SkeletalAnimationClip.h"

namespace game::animation {

std::string getSkeletalInfoString(const SkeletalAnimationClip& clip, std::string_view linePrefix) {
    std::string lines;
    if (clip.armature()) {
        for (const auto& [name, data] : clip.armature()->animation().animationDataList()) {
            lines += fmt::format("{}{}{}", lines.empty() ? "" : "\n", linePrefix, name);
        }
    }
    return lines;
}

}  // namespace game::animation
