#pragma once

#include <vector>

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class CharacterController;
class Explosion;

/// Throws the start boosters onto the board, one kind after the other, and queues the StartBoostersFinishAction that
/// gives the board back to the player.
class StartBoostersDropAction : public BaseAction {
public:
    /// The explosions of each kind of booster.
    using Groups = std::vector<std::vector<Explosion*>>;

    StartBoostersDropAction(Groups groups, CharacterController* character)
        : _groups(std::move(groups)), _character(character) {}

    void added() override;
    void execute() override;

private:
    float dropByCharacter();
    float dropAtOnce();
    void release(size_t group, float delay);

    Groups _groups;
    CharacterController* _character;
};

}  // namespace game::match3
