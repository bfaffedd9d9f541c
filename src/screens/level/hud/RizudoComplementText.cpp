/*
 * Builds the praise from a template chosen by id and a text looked up by textId, then fits the
 * glow to the finished word.
 */
#include "screens/level/hud/RizudoComplementText.h"

#include <string>

#include "assets/CoreLoaderBase.h"
#include "services/text/T.h"

namespace game::screens {

void RizudoComplementText::construct() {
    constexpr float GLOW_BEYOND_TEXT = 64;
    UIConstructor::construct();
    setName("RizudoComplementText");
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::UI, "Complement_" + std::to_string(_data.id)));
    const std::string word = services::T::domainText("complements", _data.textId);
    setTfText("tfLabel", word);
    setTfText("tfLabel_down", word);

    DisplayObject* const glow = getElement("Glow_1");
    if (display::TextField* const label = getTextField("tfLabel"); label && glow) {
        // The text must be set before it is measured. A word 200 wide gets a glow of 264, placed
        // at -132 to centre it on the origin.
        glow->setWidth(label->textBounds().width + GLOW_BEYOND_TEXT);
        glow->setX(-glow->width() / 2);
    }
}

}  // namespace game::screens
