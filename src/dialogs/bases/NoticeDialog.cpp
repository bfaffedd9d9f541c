#include "dialogs/bases/NoticeDialog.h"

#include "services/text/T.h"

namespace game::dialogs {

NoticeDialog::NoticeDialog(std::string templateName, std::string domain, std::string analyticsKey)
    : _templateName(std::move(templateName)), _domain(std::move(domain)) {
    _analyticsKey = std::move(analyticsKey);
}

void NoticeDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates({.socialLandscape = _templateName});
}

void NoticeDialog::translate(std::string_view path, std::string_view id) const {
    part<display::TextField>(path).setText(services::T::domainText(_domain, id));
}

void NoticeDialog::wireButton(std::string_view path, std::string_view labelId, Delegate<void()> action) {
    auto& button = part<ui::UIButton>(path);
    if (!labelId.empty()) {
        button.setLabel(services::T::domainText(_domain, labelId));
    }
    const auto onClick = [this, action](display::Event& /*event*/) { action ? action() : close(); };
    button.addEventListener(display::Event::TRIGGERED, Delegate<void(display::Event&)>::closure(this, onClick));
}

}  // namespace game::dialogs
