/*
 * Links the match's timeline of view actions to the board's stones: private handlers, registered
 * once by initialise(), receive the actions and pass them on to the injected layers.
 */
#pragma once

#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
class FieldTable;
class GameTimeline;
}  // namespace game::match3
namespace game::services {
class SoundManager;
}

namespace game::board_view {

class EffectAnimation;
class FieldWrapper;
class SpecialDropLayer;
class StoneLayer;

/// Shows how stones appear, change, fall and are shuffled.
class StoneViews : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    // Registers the handlers below. It needs the injected pointers, so it can't be done in the
    // constructor.
    void initialise();

    void create(const match3::CreateStoneWrapper& action);
    void update(const match3::UpdateStonesAction& action);
    void fall(const match3::FallStoneViewAction& action);
    void shuffle(const match3::ShuffleStartAction& action);
    void shuffleBack(const match3::ShuffleReverseAction& action);
    void playAnimation(const match3::PlayAnimationAction& action);
    void playOnceAnimation(const match3::PlayOnceAnimationAction& action);
    void setVisible(const match3::SetVisibleStoneAction& action);

    // These pointers are filled by injection, as listed in info(), and are null before that.
    match3::BoardViews* _views = nullptr;
    match3::FieldTable* _table = nullptr;
    match3::GameTimeline* _timeline = nullptr;
    FieldWrapper* _fieldWrapper = nullptr;
    StoneLayer* _stones = nullptr;
    SpecialDropLayer* _specialDrops = nullptr;
    services::SoundManager* _sounds = nullptr;
    // Kept from shuffle() for shuffleBack(). It is weak, so it doesn't prolong the clip's life
    // once the shuffle layer has let go of it.
    Weak<EffectAnimation> _shuffleClipTop;
};

}  // namespace game::board_view
