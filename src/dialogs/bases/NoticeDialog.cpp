/*
 * Gives small dialogs their shorthand for texts and buttons. The constructors only store the
 * templates and the text domain; construct() applies the templates, and the helpers then find
 * parts by path.
 */
#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

NoticeDialog::NoticeDialog(std::string templateName, std::string domain, std::string analyticsKey)
    : NoticeDialog(ui::TemplateVariants{.socialLandscape = std::move(templateName)}, std::move(domain),
                   std::move(analyticsKey)) {}

NoticeDialog::NoticeDialog(ui::TemplateVariants templates, std::string domain, std::string analyticsKey)
    : _firstTemplates(std::move(templates)), _domain(std::move(domain)) {
    // Assigned in the body because the member belongs to a base class and can't stand in the
    // initializer list.
    _analyticsKey = std::move(analyticsKey);
}

void NoticeDialog::construct() {
    DialogWindowScenery::construct();
    // Applied after the base class has been constructed. A subclass may still choose others in
    // initialize(), as AccountSyncDialog does.
    setTemplates(_firstTemplates);
}

std::string NoticeDialog::text(std::string_view id, const TextParams& textParams) const {
    return services::T::domainText(_domain, id, textParams);
}

void NoticeDialog::translate(std::string_view path, std::string_view id, const TextParams& textParams) const {
    part<display::TextField>(path).setText(text(id, textParams));
}

void NoticeDialog::wireButton(std::string_view path, std::string_view labelId, Delegate<void()> action) {
    auto& button = part<ui::UIButton>(path);
    if (!labelId.empty()) {
        button.setLabel(text(labelId));
    }
    // The action is captured by value, since the parameter is gone when the click comes. Without
    // one, the virtual close() runs, so a subclass's version is respected.
    const auto onClick = [this, action](display::Event& /*event*/) { action ? action() : close(); };
    button.addEventListener(display::Event::TRIGGERED, Delegate<void(display::Event&)>::closure(this, onClick));
}

}  // namespace game::dialogs
