/*
 * Connects a message popup with its controller in both directions. The controller fills the view
 * through the setters, and presses come back through the listener given to SetListener.
 */
#pragma once
#include <optional>
#include <string>

#include "shell/screens/BasicPopupModel.h"
#include "shell/screens/IListenedView.h"

namespace Tessaro {

// Hears which side was pressed, not the type of the button, so the listener must know what it put
// there.
struct IBasicPopupListener {
    virtual ~IBasicPopupListener() = default;
    virtual void OnLeftButtonPressed() = 0;
    virtual void OnRightButtonPressed() = 0;
};

struct IBasicPopupView : IListenedView<IBasicPopupListener> {
    virtual void SetMessageRich(bool isRich) = 0;    // before the message
    // A title of nullopt stands for a message without one.
    virtual void SetMessage(const std::string& message, const std::optional<std::string>& title) = 0;
    virtual void AddLeftButton(PopupButtonType type, const std::string& text) = 0;
    virtual void AddRightButton(PopupButtonType type, const std::string& text) = 0;
    virtual void GreyButtons() = 0;    // they can't be pressed any more
    virtual void RemoveLeftButton() = 0;
    virtual void RemoveRightButton() = 0;
    virtual void SetCanClickForeground(bool canClick) = 0;
    virtual void SetCanShowBackground(bool canShow) = 0;
};

}    // namespace Tessaro
