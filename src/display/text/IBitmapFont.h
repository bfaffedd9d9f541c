#pragma once

#include <string>
#include <string_view>

#include "display/text/TextFormat.h"
#include "platform/base/Object.h"

namespace game::display {

class TextField;

/// A font that text fields can draw with.
class IBitmapFont : public Object {
public:
    /// A font size that stands for the font's native size.
    static constexpr float NATIVE_SIZE = -1;

    virtual const std::string& name() const = 0;
    /// Whether it can show all of the text.
    virtual bool hasChars(std::string_view text) const = 0;

    virtual void updateMaterialForTextfield(TextField& field) = 0;

    /// Called by a text field when it starts and stops using this font.
    virtual void addManagedTextfield(TextField* /*field*/) {}
    virtual void removeManagedTextfield(TextField* /*field*/) {}

    /// Builds the field's mesh from its text in this format. Returns the resulting font size.
    virtual float fillTextField(TextField& field, const TextFormat& format) = 0;
    /// Called after fillTextField().
    virtual void applyStyle(TextField& field) = 0;
};

}  // namespace game::display
