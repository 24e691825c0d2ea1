#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "engine/base/enum_names.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

enum class PopupButtonType { Close = 0, Check = 1, RedWithText = 2, GreenWithText = 3, GrayWithText = 4 };
inline const engine::EnumNames& NamesOf(PopupButtonType) {
    using enum PopupButtonType;
    static const auto names = engine::MakeEnumNames<PopupButtonType>({{Close, "Close"},
                                                                      {Check, "Check"},
                                                                      {RedWithText, "RedWithText"},
                                                                      {GreenWithText, "GreenWithText"},
                                                                      {GrayWithText, "GrayWithText"}});
    return names;
}

struct BasicPopupButton {
    PopupButtonType Type = PopupButtonType::Close;
    std::string ButtonText;
    std::function<void()> ButtonAction;
    bool IsDisposableOnAction = false;    // pressing it also ends the popup
    bool GreysPopup = false;              // a press greys all buttons; its action ends the popup later
};

// What a message popup shows. Texts are in the player's language already. Messages.h makes the usual ones.
//
// | what ends a message, besides its buttons     | which                                                       |
// |----------------------------------------------|-------------------------------------------------------------|
// | the end of a game, and the deal of the next  | all but lasting ones                                        |
// | the next one, created with disposeLastPopup  | the newest, unless it is lasting                            |
// | a change of context                          | all; those that follow the player are shown again           |
// | the way to the login                         | all but lasting ones, which may follow                      |
// | the end of its cause                         | those that a HeldMessage shows, or that somebody ends by id |
struct BasicPopupModel {
    class Builder;
    static constexpr char LineLostId[] = "OnDisconnectedPopup";    // the UniqueId of messages about a lost line

    std::string Message;
    std::optional<std::string> Title;
    std::optional<BasicPopupButton> RightButton, LeftButton;
    bool CanClickForeground = false;    // presses beside the popup reach the screen below
    bool CanShowBackground = false;     // dims the screen below
    bool IsOnTop = false;               // before all screens, not just those of the middle layer
    bool ComesUnasked = false;          // over what the player may be pressing: its buttons give him time to look
    bool IsMessageRich = false;         // its tags take effect: never with a text from outside
    std::string UniqueId;               // while one with this id is there, no second one is shown
    bool IsLasting = false;             // neither a game nor another popup ends it
    bool FollowsPlayer = false;         // to the next context too, until a button is pressed
};

class BasicPopupModel::Builder {
public:
    Builder& SetMessage(std::string text) {
        _model->Message = std::move(text);
        return *this;
    }
    Builder& SetTitle(std::string text) {
        _model->Title = std::move(text);
        return *this;
    }
    Builder& SetRightButton(BasicPopupButton button) {
        _model->RightButton = std::move(button);
        return *this;
    }
    Builder& SetLeftButton(BasicPopupButton button) {
        _model->LeftButton = std::move(button);
        return *this;
    }
    Builder& WithBackground() {
        _model->CanShowBackground = true;
        return *this;
    }
    Builder& WithForegroundClick() {
        _model->CanClickForeground = true;
        return *this;
    }
    Builder& WithOnTop() {
        _model->IsOnTop = true;
        return *this;
    }
    Builder& ComingUnasked() {
        _model->ComesUnasked = true;
        return *this;
    }
    Builder& WithRichMessage() {
        _model->IsMessageRich = true;
        return *this;
    }
    Builder& WithUniqueId(std::string id) {
        _model->UniqueId = std::move(id);
        return *this;
    }
    Builder& Lasting() {
        _model->IsLasting = true;
        return *this;
    }
    Builder& FollowingPlayer() {
        _model->FollowsPlayer = true;
        return *this;
    }
    std::shared_ptr<BasicPopupModel> Build() const { return _model; }

private:
    std::shared_ptr<BasicPopupModel> _model = std::make_shared<BasicPopupModel>();
};

struct IBasicPopupManager : IDisposable {    // Dispose ends all popups but the lasting ones
    virtual void CreateBasicPopup(const std::shared_ptr<BasicPopupModel>& model, bool disposeLastPopup = false) = 0;
    virtual void EndBasicPopup(const std::string& uniqueId) = 0;    // if there is one with this id
};

}    // namespace Tessaro
