#pragma once

#include <cstdint>

#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
struct FieldBuilderDO;
}  // namespace game::match3
namespace game::services {
class SoundManager;
}

namespace game::board_view {

class EffectKit;
class IGameFieldUI;

/// The colour of what tells that moves were lost.
inline constexpr uint32_t LOST_MOVES_RED = 0xFF5252;

/// Passes the rules' view actions on to the panels and the sound manager.
class PanelViews : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void initialise();

    void activateBoosters(const match3::ActivateBoostersAction& action);
    void deactivateBoosters(const match3::DeactivateBoostersAction& action);
    void updateMovesCount(const match3::UpdateMovesCountAction& action);
    void showMovesChange(const match3::ShowMovesChangeAction& action);
    void updateCounter(const match3::UpdateCounterAction& action);
    void playSound(const match3::PlaySoundViewAction& action);
    void playMusic(const match3::PlayMusicViewAction& action);
    void playJingle(const match3::PlayJingleViewAction& action);

    match3::BoardViews* _views = nullptr;
    match3::FieldBuilderDO* _builderDO = nullptr;
    services::SoundManager* _sounds = nullptr;
    IGameFieldUI* _ui = nullptr;
    EffectKit* _kit = nullptr;
};

}  // namespace game::board_view
