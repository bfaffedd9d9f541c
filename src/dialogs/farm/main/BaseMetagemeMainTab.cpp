/*
 * Gives the farm dialog's tabs their common shell: a list that scrolls up and down but not
 * sideways, and listeners that end with the tab. Events handed to updateOn pass through
 * requestUpdate, which puts update off by a delayed call. Subclasses supply update and fill the
 * list.
 */
#include "dialogs/farm/main/BaseMetagemeMainTab.h"

#include "dialogs/farm/main/DovizudivMetagameMainDialog.h"
#include "farm/model/user/FarmUser.h"
#include "platform/tween/Delayed.h"
#include "services/text/T.h"

namespace game::dialogs {

const ClassInfo& BaseMetagemeMainTab::info() {
    static const ClassInfo info = ClassInfo::of<BaseMetagemeMainTab, UIOrientation>("dialogs.BaseMetagemeMainTab")
                                      .bind(&BaseMetagemeMainTab::_scrollController, "ContainerItems");
    return info;
}

void BaseMetagemeMainTab::construct() {
    UIOrientation::construct();
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    setTemplates({.socialLandscape = _templateName, .socialPortrait = _templateName + "Port"});
    _scrollController->ignoreWheelToggleEnableEvents = true;
    _scrollController->setHasClipRect(true);
    _scrollController->setReverseChild(true);
    _scrollController->horisontalScrollEnabled(false);
    _scrollController->setSpringDirections(0, 0, 0, 0.15F);
}

void BaseMetagemeMainTab::dispose() {
    _listeners.clear();
    // Dropping the listeners stops new requests, but a call that is already waiting would still
    // run update on a disposed tab.
    tween::Delayed::killCallsTo(this, &BaseMetagemeMainTab::update);
    UIOrientation::dispose();
}

void BaseMetagemeMainTab::resize() {
    _scrollController->resize(_dialog.sizeTile().x, _dialog.sizeTile().y);
}

void BaseMetagemeMainTab::listenTo(events::EventDispatcher& source, std::initializer_list<const char*> types,
                                   const events::Listener& listener) {
    for (const char* const type : types) {
        _listeners.push_back(source.listen(type, listener));
    }
}

void BaseMetagemeMainTab::updateOn(std::initializer_list<const char*> farmEvents) {
    listenTo(farm::FarmUser::instance(), farmEvents, {this, &BaseMetagemeMainTab::requestUpdate});
}

void BaseMetagemeMainTab::requestUpdate(events::Event& /*event*/) {
    // Cancelling first leaves at most one call waiting: three events in a row cancel two calls and
    // run update once.
    tween::Delayed::killCallsTo(this, &BaseMetagemeMainTab::update);
    tween::Delayed::call(0, this, &BaseMetagemeMainTab::update);
}

void BaseMetagemeMainTab::tellIfEmpty(std::string_view textId) {
    // The condition is read now, so call this after the list has been filled.
    setTfObjectText(getTextField("tfEmpty"), services::T::domainText("main_dialog", textId),
                    _scrollController->tiles().empty());
}

void MetagameLockTab::initialize(const farm::MetagameMainTabParams& /*params*/) {
    // The tab's id is part of the text's id: "clothers" needs a text "clothers_lock".
    setTfText("tfDescr", services::T::domainText("main_dialog", _currentTab + "_lock"));
}

}  // namespace game::dialogs
