/*
 * Holds the longer methods of Explosion: distance, sound choice, the list of peeled layers and the
 * text for logs. They work on the current stone, so setStone changes their results.
 */
#include "match3/explosions/Explosion.h"

#include <fmt/format.h>

#include "match3/board/GameStone.h"
#include "match3/board/StartEffect.h"

namespace game::match3 {

float Explosion::getDistance(const Explosion& other) const {
    return Position::distance({_stone->posX(), _stone->posY()}, {other._stone->posX(), other._stone->posY()});
}

void Explosion::generateSoundFromStoneState() {
    const StoneType* kind = _stone->countsAs();
    const int level = _stone->getLevel();
    // The level must be the one before the hit: 1 gives the plain wood sound, 2 and 3 the one with
    // metal. Other levels keep the sound already set.
    if (kind == StoneType::PLATE && level >= 1 && level <= 3) {
        soundToPlay = level == 1 ? "break_wood" : "break_wood_metal";
    } else if (kind == StoneType::HORN) {
        soundToPlay = "horn_destroy";
    } else if (kind == StoneType::LOCK) {
        soundToPlay = "stonemask_unlock";
    } else if (kind == StoneType::INKWELL) {
        soundToPlay = "";
    }
}

void Explosion::addPrepareEffect(const PrepareEffect* prepareEffect, int level) {
    // Created on first use, so that null keeps meaning that no layer was peeled.
    if (!prepareEffects) {
        prepareEffects = std::make_shared<PrepareEffects>();
    }
    prepareEffects->push_back({prepareEffect, level});
}

std::string Explosion::debugInfoString() const {
    std::string text = fmt::format("[exsplosion] stone: {} | delay={}", _stone->debugInfoString(), _delay);
    if (isSuper) {
        text += ", super=true";
    }
    if (!subType.empty()) {
        text += ", subtype=" + subType;
    }
    text += fmt::format(", effect={}|{}", effect->toString(), effect->delay);
    if (startEffect) {
        text += ", startEffect=" + startEffect->toString();
    }
    if (spawnStone) {
        text += ", spawnStone=" + spawnStone->debugInfoString();
    }
    text += ", explosions= {";
    for (size_t index = 0; index < explosions.size(); ++index) {
        // Recurses through the whole subtree, so an explosion must never be among its own
        // descendants.
        text += fmt::format("\n    {} : {}", index, explosions[index]->debugInfoString());
    }
    return text + "}";
}

}  // namespace game::match3
