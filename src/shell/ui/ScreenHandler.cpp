/*
 * Compares the screen with its last known state on each update and, after a change, works out the
 * allowed area, the camera's view and the world values before it tells the listeners. SetSafeArea
 * has to come first, because CalculateScreenParameters converts the corners of that area, and does
 * so with the camera already resized.
 */
#include "shell/ui/ScreenHandler.h"

#include <cmath>

#include "engine/device/screen.h"
#include "engine/render/camera.h"
#include "engine/scene/view_file.h"
#include "shell/logging/Logger.h"

namespace Tessaro {

const std::map<std::type_index, std::string> UI::Singletons::TypeNameMap{{typeid(ScreenHandler), "Screen Handler"}};

// A type without an entry in TypeNameMap makes at() throw, so a singleton that is to be made on
// first use needs one.
void UI::Singletons::MakeFor(std::type_index type) { engine::LoadView(TypeNameMap.at(type)); }

void ScreenHandler::Describe(engine::Fields& fields) {
    fields.Value("referenceResolution", referenceResolution);
    fields.Value("initialScreenSize", initialScreenSize, engine::Need::Optional);
    fields.Value("minAspectRatio", minAspectRatio, engine::Need::Optional);
    fields.Value("maxAspectRatio", maxAspectRatio, engine::Need::Optional);
}

void ScreenHandler::Initialize() {
    Singleton::Initialize();
    const auto [width, height] = referenceResolution;
    // initialScreenSize is half a height: 3.75 with a reference of 1920 by 1080 gives a width of
    // 7.5 * 1920 / 1080 = 13.33.
    if (height > 0) _referenceWidth = initialScreenSize * 2 * width / height;
}

// Once told, a ScreenListener no longer calls Instance() when it is disabled, which could
// otherwise make a new handler.
void ScreenHandler::OnDestroyed() {
    std::apply(
        [](auto&... lists) {
            const auto leave = [](auto& listeners) {
                // The list is emptied first, so a listener that unregisters during the call does
                // not disturb the loop.
                for (const auto& listener : std::exchange(listeners, {}))
                    if (listener) listener->OnUnsubscribed();
            };
            (leave(lists), ...);
        },
        _listeners);
    Singleton::OnDestroyed();
}

void ScreenHandler::CheckScreen() {
    const engine::Screen& screen = engine::screen;
    const engine::Rect area = screen.SafeArea();
    const auto isSame = [&](float engine::Rect::* value) {
        // Measured against the last applied area, so slow drift still counts once it adds up to
        // more than a pixel.
        return std::abs(area.*value - _actualSafeArea.*value) <= 1;
    };
    if (screen.width == _screenWidth && screen.height == _screenHeight && isSame(&engine::Rect::width) &&
        isSame(&engine::Rect::height) && isSame(&engine::Rect::x) && isSame(&engine::Rect::y))
        return;
    _screenWidth = screen.width;
    _screenHeight = screen.height;
    SetSafeArea();
    CalculateScreenParameters();
    std::apply([this](const auto&... lists) { (TellAll(lists), ...); }, _listeners);
    Logger::Info("SAFE AREA CHANGED");
}

void ScreenHandler::SetSafeArea() {
    const engine::Rect area = _safeArea = _actualSafeArea = engine::screen.SafeArea();
    if (area.width > area.height * maxAspectRatio) {
        // With a limit of 2, an area of 2000 by 800 becomes 1600 wide and moves right by 200,
        // which keeps it centred.
        _safeArea.width = area.height * maxAspectRatio;
        _safeArea.x += (area.width - _safeArea.width) / 2;
    } else if (area.width < area.height * minAspectRatio) {
        _safeArea.height = area.width / minAspectRatio;
        _safeArea.y += (area.height - _safeArea.height) / 2;
    }
}

void ScreenHandler::CalculateScreenParameters() {
    engine::Camera& camera = engine::camera;
    const float aspectRatio =
        std::min(static_cast<float>(_screenWidth) / static_cast<float>(_screenHeight), maxAspectRatio);
    // Keeps the visible world width constant up to maxAspectRatio. On wider screens the height
    // stops shrinking and more of the width is seen.
    if (_referenceWidth != 0 && aspectRatio != 0) camera.SetHalfHeight(_referenceWidth / aspectRatio / 2);

    const engine::Vec2 corner = camera.ToWorld(_safeArea.Position());
    _safeScreenSize = camera.ToWorld({_safeArea.Right(), _safeArea.Top()}) - corner;
    _origin = corner + _safeScreenSize * 0.5f;
    _pixelToUnitRatio = camera.PixelsPerUnit();
}

template <class Listener> void ScreenHandler::TellAll(const List<Listener>& listeners) const {
    // Each one is looked up in the live list too, since a listener told earlier may have
    // unregistered it.
    for (const auto& listener : List<Listener>(listeners))    // a copy, as listeners may go meanwhile
        if (listener && IsIn(listeners, listener)) Tell(*listener);
}

}    // namespace Tessaro
