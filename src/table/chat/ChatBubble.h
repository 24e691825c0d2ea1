#pragma once
#include <functional>
#include <string>

#include "engine/motion/tween.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/text.h"
#include "shell/screens/NodeView.h"

namespace Tessaro {

struct IChatBubble {
    virtual ~IChatBubble() = default;
    virtual void ShowBubble(const std::string& message, std::function<void()> onBubbleRemoved) = 0;
};

enum class ChatBubbleAlignment { TopLeft = 0, TopRight = 1, BottomLeft = 2, BottomRight = 3 };
const engine::EnumNames& NamesOf(ChatBubbleAlignment);

// What somebody just said, for a few seconds. The bubble grows away from its node, the corner named by the alignment.
class ChatBubble : public NodeView, public IChatBubble {
public:
    static constexpr float ChatBubbleDisplayDuration = 3.5f;    // seconds
    static constexpr std::size_t MaxCharacterCountPerLine = 15, MaxCharacterCount = 50;
    static constexpr float DefaultTextPadding = 0.25f;

    // Replaces the last message, whose callback is then never called.
    void ShowBubble(const std::string& message, std::function<void()> onBubbleRemoved) override;
    void SetMessage(const std::string& message);
    static std::string FormatMessageForBubble(const std::string& message);    // breaks it into lines, and cuts it
    void HideAfterDelay(float seconds);

    void Show() override {}    // only messages show it
    void Hide() override {}
    void Describe(engine::Fields& fields) override;

private:
    float RoomAboveRack() const;    // for the text

    engine::Ref<engine::SpriteRenderer> bubble;
    engine::Ref<engine::Text> text;
    ChatBubbleAlignment alignment{};
    engine::Vec2 textOffset;

    std::function<void()> _onBubbleRemoved;
    engine::DelayedCall _hiding;    // goes on while the seat is hidden
};

}    // namespace Tessaro
