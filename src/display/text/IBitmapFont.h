#pragma once

#include <string>
#include <string_view>

#include "display/text/TextFormat.h"
#include "platform/base/Object.h"

namespace game::display {

class TextField;

/// What text fields are drawn with.
class IBitmapFont : public Object {
public:
    /// As a text's font size: the size that the font was made in.
    static constexpr float NATIVE_SIZE = -1;

    virtual const std::string& name() const = 0;
    /// Whether it can show all of the text.
    virtual bool hasChars(std::string_view text) const = 0;

    virtual void updateMaterialForTextfield(TextField& field) = 0;

    /// A field tells when it starts and when it ends to be drawn with this font.
    virtual void addManagedTextfield(TextField* /*field*/) {}
    virtual void removeManagedTextfield(TextField* /*field*/) {}

    /// Makes the field's mesh: its text in this format. Returns the size that the letters came to.
    virtual float fillTextField(TextField& field, const TextFormat& format) = 0;
    /// Called after it.
    virtual void applyStyle(TextField& field) = 0;
};

}  // namespace game::display
