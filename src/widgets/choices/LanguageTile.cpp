/*
 * Builds a tile for a language and reports taps on it. setContent() stores the key and the
 * callback, clears the mark and draws the flag through showFlag(), which is static and so works
 * without a tile. A tap sets the mark before it runs the callback, so the callback has the last
 * word on which tiles are marked.
 */
#include "widgets/choices/LanguageTile.h"

#include "platform/util/Cc.h"
#include "ui/images/AtlasManager.h"

namespace game::widgets {

const ClassInfo& LanguageTile::info() {
    static const ClassInfo info = ClassInfo::of<LanguageTile, UIScrollableItem>("widgets.LanguageTile")
                                      .bind(&LanguageTile::_langButton, "languageItemButton")
                                      .bind(&LanguageTile::_tfName, "languageItemButton.tfLanguage")
                                      .bind(&LanguageTile::_containerLangIcon, "languageItemButton.ContainerIcon")
                                      .bind(&LanguageTile::_checkIcon, "languageItemButton.CheckIcon");
    return info;
}

void LanguageTile::construct() {
    UIScrollableItem::construct();
    build("languageItem");
    setTemplates({.socialLandscape = "languageItem", .socialPortrait = "languageItemPort"});
}

void LanguageTile::setContent(std::string languageKey, std::string_view label, Callback callback) {
    _languageKey = std::move(languageKey);
    _tfName->setText(label);
    _callback = std::move(callback);
    // The tile starts unmarked, so whoever wants the current language marked must call
    // checkIcon(true) after setContent().
    checkIcon(false);
    showFlag(_languageKey, *_containerLangIcon);
    _langButton->takesDoubleClicks = false;
    _langButton->addEventListener(display::Event::TRIGGERED, {this, &LanguageTile::onClick});
}

void LanguageTile::showFlag(const std::string& languageKey, DisplayObjectContainer& container) {
    // The old flag goes before the lookup, so a missing texture leaves the container empty instead
    // of showing another language's flag.
    container.removeChildren(0, -1, true);
    // The key "en" gives the texture name "LangIcon_en".
    const std::string flag = "LangIcon_" + languageKey;
    if (const auto texture =
            ui::AtlasManager::getAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS)->getTexture(flag, true)) {
        container.addChild(make<display::Image>(texture))->alignPivot();
    } else {
        Cc::error("I need language's flag => " + flag);
    }
}

void LanguageTile::onClick(display::Event& /*event*/) {
    // Without a callback a tap changes nothing, not even the mark.
    if (_callback) {
        checkIcon(true);
        _callback(_languageKey);
    }
}

}  // namespace game::widgets
