#pragma once
#include <functional>
#include <string>

#include "engine/base/event.h"
#include "engine/scene/node.h"

namespace standin {

// A view that a phone's service lays over the whole game, for as long as this object lives.
class PracticeScreen {
public:
    explicit PracticeScreen(const std::string& view);
    PracticeScreen(const PracticeScreen&) = delete;
    ~PracticeScreen();

    bool IsOpen() const { return bool(_canvas); }    // the end of the client closes it
    engine::Node& At(const std::string& path) const { return *_view->Find(path); }
    void SetText(const std::string& path, const std::string& text) const;
    void OnPress(const std::string& path, std::function<void()> action);    // which may destroy this object
    void TakeBackKey();                                                     // the game doesn't get the key

private:
    engine::Ref<engine::Node> _canvas, _view;
    engine::Subscriptions _subscriptions;
};

}    // namespace standin
