#pragma once

#include "platform/base/Hold.h"
#include "ui/elements/UIButton.h"

namespace game::widgets {

/// A "share" button. Where sharing can't work, it gives its place to the connect button or the fallback button of its
/// screen. It follows the login, but not the connection.
class UIButtonSocialNetShare : public ui::UIButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Either may be null.
    void setButtonForOffline(ui::UIButton* buttonForOffline, ui::UIButton* buttonConnect);
    /// Leaves its place to the fallback button from now on, also after a login.
    void withdraw();
    /// Leaves the fallback button beside this one, for a player who doesn't want to share.
    void keepButtonForOffline();

protected:
    void onUIInitialized() override;
    void onDesrtoying() override { _listening.release(); }

private:
    void updateButtonIcon();
    void loginChanged(events::Event& /*event*/) { updateButtonIcon(); }

    display::TextField* _txtShareLabel = nullptr;
    DisplayObject* _iconNetworkFacobook = nullptr;
    DisplayObject* _iconNetworkOdnokashniki = nullptr;

    Weak<ui::UIButton> _buttonForOffline;
    Weak<ui::UIButton> _buttonConnect;
    Hold _listening;
    bool _isWithdrawn = false;
    bool _keepsFallback = false;
};

}  // namespace game::widgets
