/*
 * Keeps composed texts in step with the language by a component on the text's own node, which
 * holds the function and the text it last gave.
 */
#include "shell/utils/LiveText.h"

#include "engine/scene/node.h"
#include "engine/texts/texts.h"
#include "shell/utils/Util.h"

namespace Tessaro {

namespace {

class LanguageFollower : public engine::Component {
public:
    void Follow(engine::Text& text, std::function<std::string()> compose) {
        _text = &text;
        _compose = std::move(compose);
        Show();
    }

private:
    void Show() {
        _shown = _compose();
        _text->SetText(_shown);
    }

    engine::Ref<engine::Text> _text;
    std::function<std::string()> _compose;
    std::string _shown;
    const engine::Subscription _onLanguage = engine::texts.LanguageChanged.Subscribe([this] {
        // Comparing with the last composed text shows whether other code has set the text since.
        if (_text && _text->GetText() == _shown) Show();
    });
};

}    // namespace

void SetLiveText(engine::Text& text, std::function<std::string()> compose) {
    engine::Node& node = text.GetNode();
    // A node gets one follower: a later call replaces its function, so two never compete for the
    // text.
    if (!node.Get<LanguageFollower>()) node.Add<LanguageFollower>();
    node.Get<LanguageFollower>()->Follow(text, std::move(compose));
}

void SetLiveChips(engine::Text& text, std::int64_t chips) {
    SetLiveText(text, [chips] { return Util::ChipFormat(chips); });
}

}    // namespace Tessaro
