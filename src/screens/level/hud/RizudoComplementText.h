#pragma once

#include "match3/board/ComplementData.h"
#include "ui/templates/UIConstructor.h"

namespace game::screens {

/// The word of a praise, in the colours of the template for its id, over a glow that is as wide as the word needs.
class RizudoComplementText : public ui::UIConstructor {
public:
    explicit RizudoComplementText(const match3::ComplementData& data) : _data(data) {}
    void construct() override;

private:
    match3::ComplementData _data;
};

}  // namespace game::screens
