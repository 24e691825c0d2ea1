#include "table/chat/ChatBubble.h"

#include "engine/base/text.h"
#include "engine/scene/fields.h"

namespace Tessaro {

const engine::EnumNames& NamesOf(ChatBubbleAlignment) {
    using enum ChatBubbleAlignment;
    static const auto names = engine::MakeEnumNames<ChatBubbleAlignment>(
        {{TopLeft, "TopLeft"}, {TopRight, "TopRight"}, {BottomLeft, "BottomLeft"}, {BottomRight, "BottomRight"}});
    return names;
}

void ChatBubble::Describe(engine::Fields& fields) {
    NodeView::Describe(fields);
    fields.Link("bubble", bubble);
    fields.Link("text", text);
    fields.Value("alignment", alignment);
    fields.Value("textOffset", textOffset, engine::Need::Optional);
}

void ChatBubble::ShowBubble(const std::string& message, std::function<void()> onBubbleRemoved) {
    _hiding.Cancel();
    GetNode().SetActive(true);
    _onBubbleRemoved = std::move(onBubbleRemoved);
    SetMessage(message);
    HideAfterDelay(ChatBubbleDisplayDuration);
}

void ChatBubble::HideAfterDelay(float seconds) {
    _hiding = engine::DelayedCall(seconds, [this] {
        GetNode().SetActive(false);
        if (const auto removed = std::exchange(_onBubbleRemoved, nullptr)) removed();
    });
}

void ChatBubble::SetMessage(const std::string& message) {
    text->SetText(FormatMessageForBubble(message));
    const engine::Vec2 words = text->ContentSize(), size = words + engine::Vec2(2, 2) * DefaultTextPadding;
    const bool isLeft = alignment == ChatBubbleAlignment::TopLeft || alignment == ChatBubbleAlignment::BottomLeft;
    const bool isTop = alignment == ChatBubbleAlignment::TopLeft || alignment == ChatBubbleAlignment::TopRight;
    const engine::Vec2 upperLeft{isLeft ? 0 : -size.x, isTop ? 0 : size.y};
    bubble->SetSize(size);
    bubble->GetNode().SetLocalPosition(upperLeft + engine::Vec2{size.x, -size.y} * 0.5f);
    text->GetRectangle().SetAnchoredPosition(upperLeft + engine::Vec2{DefaultTextPadding, -DefaultTextPadding} +
                                             textOffset);
}

// Lines break before a word that would make them too long. The count of letters starts again with each line, and with
// every fifteen letters of the whole text, so some lines get longer. Breaks of the speaker's own don't count, or the
// bubble could grow over the tiles.
std::string ChatBubble::FormatMessageForBubble(const std::string& message) {
    std::string formatted;
    std::size_t count = 0;
    for (const std::string& word : engine::Split(engine::Replace(message, "\n", " "), " ")) {
        if (count + engine::Utf16Length(word) + 1 > MaxCharacterCountPerLine - 1) {
            formatted += "\n" + word;
            count = 0;
        } else {
            formatted += " " + word;
            count = engine::Utf16Length(formatted) % MaxCharacterCountPerLine;
        }
    }
    formatted = engine::Trim(formatted);
    return engine::Utf16Length(formatted) > MaxCharacterCount ? engine::CutSigns(formatted, MaxCharacterCount) + "..."
                                                              : formatted;
}

}    // namespace Tessaro
