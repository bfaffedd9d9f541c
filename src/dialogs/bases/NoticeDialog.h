#pragma once

#include <string>

#include "services/text/T.h"
#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// The base of small dialogs that need no bound fields: a subclass writes its texts and wires its buttons by their
/// paths below "PopupCanvas". A path that the template lacks throws std::runtime_error, which drops the dialog.
class NoticeDialog : public ui::DialogWindowScenery {
public:
    void construct() override;

protected:
    /// The template serves every screen. The domain is that of the dialog's texts.
    NoticeDialog(std::string templateName, std::string domain, std::string analyticsKey = {});
    NoticeDialog(ui::TemplateVariants templates, std::string domain, std::string analyticsKey = {});

    template <class T = DisplayObject>
    T& part(std::string_view path) const {
        auto* const element = getElement<T>("PopupCanvas." + std::string(path));
        return element ? *element
                       : throw std::runtime_error("The template " + templates().socialLandscape + " lacks " +
                                                  std::string(path));
    }

    using TextParams = std::optional<services::T::Params>;

    /// The domain's text with this id, or else the common one.
    std::string text(std::string_view id, const TextParams& textParams = {}) const;
    /// Shows that text in a field.
    void translate(std::string_view path, std::string_view id, const TextParams& textParams = {}) const;
    /// Labels a button in the same way, unless the id is empty. Without an action, the button closes the dialog.
    void wireButton(std::string_view path, std::string_view labelId = {}, Delegate<void()> action = {});

private:
    ui::TemplateVariants _firstTemplates;
    std::string _domain;
};

}  // namespace game::dialogs
