#pragma once

#include "board_view/graphics/ArmaturePoolObject.h"
#include "display/tree/Sprite.h"

namespace game::match3 {
struct ComplementData;
}

namespace game::board_view {

/// A word of praise that springs up, shines and disappears.
class RizudoComplement : public display::Sprite {
public:
    RizudoComplement(const match3::ComplementData& data, std::string fontName)
        : _data(data), _fontName(std::move(fontName)) {}
    void construct() override;
    void dispose() override;

    /// Plays from the beginning. At the end it leaves its parent, and can be played again.
    void play();

private:
    Ref<display::Sprite> createText() const;
    void onComplete() { removeFromParent(); }

    const match3::ComplementData& _data;
    std::string _fontName;
    ArmaturePoolObject _clip;
};

}  // namespace game::board_view
