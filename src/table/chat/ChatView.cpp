#include "table/chat/ChatView.h"

#include "engine/base/clock.h"
#include "engine/scene/fields.h"

namespace Tessaro {
namespace {

engine::Tween Slide(engine::Rectangle& row, float engine::Vec2::* side, float position) {
    return engine::MoveAnchored(row.GetNode(), side, position, ChatView::AnimationDuration).WholeNumbers().Start();
}

}    // namespace

void ChatView::Describe(engine::Fields& fields) {
    BaseView::Describe(fields);
    fields.Link("inputView", inputView);
    fields.Link("defaultMessageButtonsContainer", defaultMessageButtonsContainer);
    fields.Link("chatArea", chatArea);
    fields.Link("chatTabButton", chatTabButton);
    fields.Link("spectatorsTabButton", spectatorsTabButton);
    fields.Link("closeButton", closeButton);
    fields.Link("chatTabText", chatTabText);
    fields.Link("spectatorsTabText", spectatorsTabText);
    fields.Value("spriteTabLeft", spriteTabLeft);
    fields.Value("spriteTabLeftSelected", spriteTabLeftSelected);
    fields.Value("spriteTabRight", spriteTabRight);
    fields.Value("spriteTabRightSelected", spriteTabRightSelected);
    fields.Link("inputField", inputField);
    fields.Link("hintText", hintText);
    fields.Link("chatMessageAdapter", chatMessageAdapter);
    fields.Link("spectatorListAdapter", spectatorListAdapter);
    fields.Operation("OnSendButtonPressed", this, &ChatView::OnSendButtonPressed);
    fields.Operation("OnChatTabSelected", this, &ChatView::OnChatTabSelected);
    fields.Operation("OnSpectatorsTabSelected", this, &ChatView::OnSpectatorsTabSelected);
    fields.Operation("OnCloseButtonPressed", _listener, &IChatListener::OnCloseButtonPressed);
}

// Each button below the messages sends what is written on it.
void ChatView::OnCreated() {
    for (UiButton* const button : defaultMessageButtonsContainer->GetNode().GetAllInChildren<UiButton>()) {
        const auto* const label = button->GetNode().GetInChildren<engine::Text>();
        _defaultMessageButtons.Add(
            button->AddOnClickListener([this, label] { DefaultMessageButtonPressed(label->GetText()); }));
    }
}

// --- the panel

void ChatView::SetActive(bool isActive) {
    _isOn = isActive;
    if (isActive && !GetNode().IsActive()) {
        GetNode().SetActive(true);
        // These buttons slide to where the chat was opened: a second press there must not hit them.
        for (const auto& button : {chatTabButton, spectatorsTabButton, closeButton}) button->GiveTimeToLook();
        Fill();
    }
    Animate(isActive);
}

void ChatView::Fill() {
    inputField->SetText("");
    if (!_listener) return;
    chatMessageAdapter->SetMessages(_listener->GetMessageList());
    OnSpectatorUpdated();
}

void ChatView::Animate(bool on) {
    engine::Node& panel = GetNode();
    if (!panel.IsActive()) return;
    const float position = on ? -SafeAreaEndWidth() - chatArea->Width() : 0;
    engine::Motion slide = engine::MoveAnchored(panel, &engine::Vec2::x, position, AnimationDuration).WholeNumbers();
    if (!on) slide.OnDone([this] { GetNode().SetActive(false); });
    _slide = slide.Start();
}

void ChatView::Hide() {
    _isOn = false;
    GetNode().SetActive(false);
}

float ChatView::SafeAreaEndWidth() const {
    if (_screenWidth == 0) return 0;
    return (_screenWidth - _safeAreaMaxX) / _screenWidth * engine::Rectangle::Of(GetNode()).ParentSize().x;
}

void ChatView::OnSafeAreaChanged(const engine::Rect& safeArea) {
    _safeAreaMaxX = safeArea.Right();
    Animate(_isOn);
}

void ChatView::OnScreenResolutionChanged(int screenWidth, int) {
    _screenWidth = static_cast<float>(screenWidth);
    Animate(_isOn);
}

// --- messages

// The settings can change while the chat is open.
void ChatView::OnUpdate(float) {
    if (_listener) hintText->SetKey(_listener->IsChatActive() ? "chat_hint" : "chat_off");
}

void ChatView::OnSendButtonPressed() {
    if (!DidTimePassSinceLastMessageSent()) return;
    const std::string text = inputField->GetText();
    inputField->SetText("");
    if (!text.empty() && _listener) _listener->SendChatMessage(text);
}

void ChatView::DefaultMessageButtonPressed(const std::string& text) {
    if (DidTimePassSinceLastMessageSent() && _listener) _listener->SendChatMessage(text);
}

// A press on "send" counts also without a text.
bool ChatView::DidTimePassSinceLastMessageSent() {
    const auto now = static_cast<std::int64_t>(engine::clock.RealTime());
    if (_lastMessageSentTimestamp && now - *_lastMessageSentTimestamp < SecondsBetweenMessages) return false;
    _lastMessageSentTimestamp = now;
    return true;
}

// --- those who watch

void ChatView::OnSpectatorUpdated() {
    if (_listener) spectatorListAdapter->SetSpectators(_listener->GetSpectators());
}

void ChatView::SetOnSpectatorSelectedAction(std::function<void(std::int64_t)> action) {
    spectatorListAdapter->OnSpectatorSelected = std::move(action);
}

// --- tabs

void ChatView::OnChatTabSelected() {
    if (_chatTabSelected) return;
    SelectTab(true);
    _buttonsSlide = Slide(*defaultMessageButtonsContainer, &engine::Vec2::x, 0);
    _inputSlide = Slide(*inputView, &engine::Vec2::y, 0);
    chatMessageAdapter->ScrollToBottom();
}

void ChatView::OnSpectatorsTabSelected() {
    if (!_chatTabSelected) return;
    SelectTab(false);
    _buttonsSlide = Slide(*defaultMessageButtonsContainer, &engine::Vec2::x,
                          SafeAreaEndWidth() + defaultMessageButtonsContainer->Width());
    _inputSlide = Slide(*inputView, &engine::Vec2::y, -inputView->Height());
    OnSpectatorUpdated();
}

void ChatView::SelectTab(bool isChat) {
    _chatTabSelected = isChat;
    chatMessageAdapter->GetNode().SetActive(isChat);
    spectatorListAdapter->GetNode().SetActive(!isChat);
    const auto show = [](UiButton& button, engine::Text& text, bool isSelected, const engine::SpritePtr& plain,
                         const engine::SpritePtr& selected) {
        button.ChangeSprites(isSelected ? selected : plain, selected, plain);
        text.SetColor(isSelected ? engine::Color(0, 0, 0) : engine::Color(1, 1, 1));
    };
    show(*chatTabButton, *chatTabText, isChat, spriteTabLeft, spriteTabLeftSelected);
    show(*spectatorsTabButton, *spectatorsTabText, !isChat, spriteTabRight, spriteTabRightSelected);
}

}    // namespace Tessaro
