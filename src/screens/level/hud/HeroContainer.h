#pragma once

#include "board_view/panels/IGameFieldUI.h"
#include "screens/level/hud/CharacterContainer.h"

namespace game::match3 {
struct FieldBuilderDO;
}
namespace game::widgets {
class CharacterSkinController;
}

namespace game::screens {

/// The heroine beside the board, in the player's clothes from the farm; in a boss fight, the boss. The character
/// answers to taps, and does something of its own when the player takes his time.
class HeroContainer : public CharacterContainer, public board_view::IHeroContainer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DisplayObjectContainer* stonesContainer() override;

protected:
    void onDesrtoying() override;

private:
    void postConstruct();
    void onCharacterClicked(display::Event& event);
    void resetClicks() { _clickCount = 0; }
    void onPlayerActive(events::Event& /*event*/) { resetActiveIdle(); }
    void resetActiveIdle();
    void activeIdle();

    match3::FieldBuilderDO* _pBuilderDO = nullptr;
    Ref<widgets::CharacterSkinController> _skin;
    size_t _clickCount = 0;
};

}  // namespace game::screens
