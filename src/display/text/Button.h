#pragma once

#include "display/drawing/Image.h"
#include "display/text/ButtonState.h"
#include "display/text/TextField.h"
#include "display/tree/Sprite.h"

namespace game::display {

class Touch;

/// A picture to press, with or without a label. It dispatches Event::TRIGGERED when it was pressed and is released;
/// dragging away before the release cancels the press.
class Button : public DisplayObjectContainer {
public:
    static constexpr float MAX_DRAG_DIST = 50;  ///< the drag distance that cancels a press

    /// States without a texture of their own show that of "up". Throws std::invalid_argument when that is null.
    explicit Button(Ref<SceneryTexture> upState, std::string_view text = {}, Ref<SceneryTexture> downState = nullptr,
                    Ref<SceneryTexture> overState = nullptr, Ref<SceneryTexture> disabledState = nullptr);
    void construct() override;
    void dispose() override;

    /// One of ButtonState. Throws std::invalid_argument for any other.
    std::string_view state() const { return _looks[_state].name; }
    void setState(std::string_view name);
    /// A disabled button ignores touches.
    bool enabled() const { return _enabled; }
    void setEnabled(bool enabled);

    const Ref<SceneryTexture>& upState() const { return _looks[UP].texture; }
    void setUpState(const Ref<SceneryTexture>& texture);
    const Ref<SceneryTexture>& downState() const { return _looks[DOWN].texture; }
    void setDownState(const Ref<SceneryTexture>& texture) { change(_looks[DOWN].texture, texture); }
    const Ref<SceneryTexture>& overState() const { return _looks[OVER].texture; }
    void setOverState(const Ref<SceneryTexture>& texture) { change(_looks[OVER].texture, texture); }
    const Ref<SceneryTexture>& disabledState() const { return _looks[DISABLED].texture; }
    void setDisabledState(const Ref<SceneryTexture>& texture) { change(_looks[DISABLED].texture, texture); }

    float scaleWhenDown() const { return _looks[DOWN].scale; }
    void setScaleWhenDown(float scale) { change(_looks[DOWN].scale, scale); }
    float scaleWhenOver() const { return _looks[OVER].scale; }
    void setScaleWhenOver(float scale) { change(_looks[OVER].scale, scale); }
    float alphaWhenDown() const { return _looks[DOWN].alpha; }
    void setAlphaWhenDown(float alpha) { change(_looks[DOWN].alpha, alpha); }
    float alphaWhenDisabled() const { return _looks[DISABLED].alpha; }
    void setAlphaWhenDisabled(float alpha) { change(_looks[DISABLED].alpha, alpha); }

    // The label's text. The label is created when one of these properties is first set.
    std::string text() const { return _label ? _label->text() : ""; }
    void setText(std::string_view text);
    std::string fontName() const { return _label ? _label->fontName() : "Verdana"; }
    void setFontName(std::string_view name) { label().setFontName(name); }
    float fontSize() const { return _label ? _label->fontSize() : 12; }
    void setFontSize(float size) { label().setFontSize(size); }
    std::string textHAlign() const { return _label ? _label->hAlign() : "center"; }
    void setTextHAlign(std::string_view align) { label().setHAlign(align); }
    std::string textVAlign() const { return _label ? _label->vAlign() : "center"; }
    void setTextVAlign(std::string_view align) { label().setVAlign(align); }
    /// The label's box on the button.
    const Rectangle& textBounds() const { return _textBounds; }
    void setTextBounds(const Rectangle& bounds);

    /// Resizes the button to the current texture, and the label's box too if `resetTextBounds` is set.
    void readjustSize(bool resetTextBounds = true);

private:
    enum State { UP, DOWN, OVER, DISABLED };

    struct Look {
        std::string_view name;
        Ref<SceneryTexture> texture;
        float scale = 1;
        float alpha = 1;
    };

    template <class T>
    void change(T& field, const T& value) {
        field = value;
        refreshState();
    }
    void show(State state) { change(_state, state); }
    void refreshState();
    TextField& label();
    void onTouch(TouchEvent& event);

    std::array<Look, 4> _looks;
    State _state = UP;
    bool _enabled = true;
    std::string _firstText;
    Ref<Sprite> _contents;  // shrinks and fades with the state
    Ref<Image> _body;
    Ref<TextField> _label;
    Rectangle _textBounds;
    Rectangle _triggerBounds;  // in stage coordinates: the area in which a finger still presses the button
};

}  // namespace game::display
