#include "board_view/panels/RizudoComplement.h"

namespace game::board_view {

namespace {

constexpr const char* CLIP = "AnimComplement";

}  // namespace

void RizudoComplement::construct() {
    setName("RizudoComplement");
    _clip = ArmaturePoolObject(CLIP, *this);
    if (Sprite* const slot = _clip.slot("TextComp"); slot && _text) {
        slot->addChild(_text)->setScale(2);  // slots are scaled for pictures that have two pixels for one of the board
    }
}

void RizudoComplement::dispose() {
    _clip.returnToPool();
    Sprite::dispose();
}

void RizudoComplement::play() {
    _clip.play(CLIP, 1);
    _clip.onComplete({this, &RizudoComplement::onComplete});
}

}  // namespace game::board_view
