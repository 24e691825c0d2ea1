/*
 * Loads a view into a canvas of its own that outlives scene changes, and connects its texts,
 * buttons and the back key. The subscriptions are held as a member, so they last as long as the
 * screen.
 */
#include "standin/ads/practice_screen.h"

#include "engine/input/input.h"
#include "engine/scene/view_file.h"
#include "engine/ui/text.h"
#include "shell/ui/UiButton.h"

namespace standin {

PracticeScreen::PracticeScreen(const std::string& view)
    : _canvas(engine::LoadView("PracticeLayer")), _view(engine::LoadView(view, _canvas.Get())) {
    _canvas->KeepAcrossScenes();
}

PracticeScreen::~PracticeScreen() {
    // The canvas is already null when the client has ended first.
    if (_canvas) _canvas->Destroy();
}

void PracticeScreen::SetText(const std::string& path, const std::string& text) const {
    // A countdown may call this after the view is gone, when At would dereference null.
    if (_view) At(path).Get<engine::Text>()->SetText(text);
}

void PracticeScreen::OnPress(const std::string& path, std::function<void()> action) {
    _subscriptions.Add(At(path).Get<Tessaro::UiButton>()->AddOnClickListener(std::move(action)));
}

void PracticeScreen::TakeBackKey() {
    _subscriptions.Add(engine::input.KeyDown, [this](engine::Key key, engine::Modifiers) {
        if (_canvas && key == engine::Key::Escape) engine::input.Take(key);    // null after a client restart
    });
}

}    // namespace standin
