#pragma once

#include <vector>

namespace game::display {

class DisplayObject;

/// Lets a container draw the texts in it after everything else. While it assigns draw indices, text fields register
/// here instead of taking theirs; at the end they get the highest ones.
class RenderSupport {
public:
    static RenderSupport& instance();

    bool isTextBatch() const { return _isTextBatch; }
    void startTextBatch() { _isTextBatch = true; }
    void batchTextBatch(DisplayObject* textField) { _textFields.push_back(textField); }
    void endTextBatch();

private:
    bool _isTextBatch = false;
    std::vector<DisplayObject*> _textFields;
};

}  // namespace game::display
