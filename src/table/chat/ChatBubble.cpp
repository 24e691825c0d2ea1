#include "table/chat/ChatBubble.h"

#include "engine/base/text.h"
#include "engine/render/camera.h"
#include "engine/render/writing.h"
#include "engine/scene/fields.h"

namespace Tessaro {
namespace {

constexpr float RackTop = 2.65f;     // above the lower edge of every screen
constexpr float OpenScale = 0.6f;    // to which the view lets a bubble grow

// Lines break before a word that would make them too long. The count of letters starts again with each line, and with
// every fifteen letters of the whole text, so some lines get longer. Breaks of the speaker's own don't count.
std::string BreakLines(const std::string& message) {
    std::string lines;
    std::size_t count = 0, length = 0;
    for (const std::string& word : engine::Split(engine::ReplaceBreaks(message, ' '), " ")) {
        const std::size_t next = engine::Utf16Length(word) + 1;
        const bool fits = count + next < ChatBubble::MaxCharacterCountPerLine;
        lines += (fits ? " " : "\n") + word;
        length += next;
        count = fits ? length % ChatBubble::MaxCharacterCountPerLine : 0;
    }
    return std::string(engine::Trim(lines));
}

std::string Cut(const std::string& text, std::size_t limit) {
    return engine::Utf16Length(text) > limit ? engine::CutSigns(text, limit) + "..." : text;
}

}    // namespace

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
    const bool isLeft = alignment == ChatBubbleAlignment::TopLeft || alignment == ChatBubbleAlignment::BottomLeft;
    const bool isTop = alignment == ChatBubbleAlignment::TopLeft || alignment == ChatBubbleAlignment::TopRight;
    const std::string lines = BreakLines(message);
    for (std::size_t count = MaxCharacterCount; count > 0; --count) {    // wide letters leave room for fewer
        const std::string shown = engine::Isolated(Cut(lines, count), message);
        text->SetText(engine::Replace(shown, "\n", "\u2028"));    // or each line would choose its own direction
        if (!isTop || text->ContentSize().y <= RoomAboveRack()) break;
    }
    const engine::Vec2 words = text->ContentSize(), size = words + engine::Vec2(2, 2) * DefaultTextPadding;
    const engine::Vec2 upperLeft{isLeft ? 0 : -size.x, isTop ? 0 : size.y};
    bubble->SetSize(size);
    bubble->GetNode().SetLocalPosition(upperLeft + engine::Vec2{size.x, -size.y} * 0.5f);
    text->GetRectangle().SetAnchoredPosition(upperLeft + engine::Vec2{DefaultTextPadding, -DefaultTextPadding} +
                                             textOffset);
}

float ChatBubble::RoomAboveRack() const {
    const float top = bubble->GetNode().Parent()->World().origin.y;
    return (top - engine::camera.Visible().y - RackTop) / OpenScale - 2 * DefaultTextPadding;
}

std::string ChatBubble::FormatMessageForBubble(const std::string& message) {
    return Cut(BreakLines(message), MaxCharacterCount);
}

}    // namespace Tessaro
