/*
 * Declares the board's implementation of the interface through which the bonus state drives the
 * screen. The state decides what happens and when; this class only shows it, using layers and
 * services that are injected.
 */
#pragma once

#include "match3/states/BonusStateView.h"
#include "platform/base/ClassInfo.h"

namespace game::services {
class SoundManager;
}

namespace game::board_view {

class FieldGlow;
class FieldWrapper;
class PanelFlights;
class ScoreLayer;
class StoneLayer;

/// The end-of-level bonus on the screen: praise, and stars that turn stones into lines.
class EndBonusView : public match3::BonusStateView {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // Fades the glow in over the given seconds; hideGlow() is its counterpart and also restores
    // the glow's alpha at the end.
    void showGlow(float seconds) override;
    void hideGlow(float seconds) override;
    void startAutoGame() override;
    void showWellPlayedComplement() override;
    void showStarFromPanel(const match3::GameStone& stone, float seconds) override;
    void showBonus(const match3::GameStone& stone) override;
    void showScore(int posX, int posY, int value) override;
    void killAllEffects() override;

private:
    // These are null until injected. The methods use them without a check, so none may be called
    // before that.
    services::SoundManager* _sounds = nullptr;
    FieldWrapper* _wrapper = nullptr;
    FieldGlow* _glow = nullptr;
    PanelFlights* _flights = nullptr;
    ScoreLayer* _scoreLayer = nullptr;
    StoneLayer* _stones = nullptr;
};

}  // namespace game::board_view
