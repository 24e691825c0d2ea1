/*
 * Downloads an icon's picture, unpacks it, resizes it if asked and shows it with a title and a
 * subtext. Show starts the Fetch routine, which touches the view only after the picture is ready.
 * DismissBrandedHUD stops the routine and clears the view, and it also sets the empty state at
 * creation.
 */
#include "dev_scenarios/ads_menu/panels/BrandedHud.h"

#include <algorithm>
#include <cmath>

#include "dev_scenarios/ads_menu/Commons.h"
#include "engine/base/console.h"
#include "engine/base/format.h"
#include "engine/net/http.h"
#include "engine/render/photo.h"

namespace Vantor::Ads::Engine::DebugMenu {

namespace {

// At a point given in fractions of the picture.
engine::Color SampleBilinear(const engine::Texture& source, float u, float v) {
    // Blends the four pixels around the point by its fractional parts. In a row 4 pixels wide, u =
    // 0.375 gives x = 1.5, so pixels 1 and 2 count half each. Both u and v must be at least 0 and
    // below 1, or left and bottom would leave the picture.
    const float x = u * static_cast<float>(source.Width()), y = v * static_cast<float>(source.Height());
    const int left = static_cast<int>(x), bottom = static_cast<int>(y);
    // At the last column or row the neighbour is the pixel itself: with a width of 4 and left = 3,
    // right stays 3.
    const int right = std::min(left + 1, source.Width() - 1), top = std::min(bottom + 1, source.Height() - 1);
    const auto mix = [](engine::Color from, engine::Color to, float place) {
        return from + (to - from) * (place - std::floor(place));
    };
    return mix(mix(source.Pixel(left, bottom), source.Pixel(right, bottom), x),
               mix(source.Pixel(left, top), source.Pixel(right, top), x), y);
}

// The lower bound keeps a side from being cut to 0 when it is cast to int, and a NaN fails both
// comparisons.
bool IsPictureSide(float length) { return length >= 1 && length <= engine::Texture::LargestSide; }

void ShowHudLine(const engine::Ref<engine::Text>& label, const std::string& line) {
    if (!label) return;
    label->SetText(line);
    label->SetVisible(!line.empty());
}

}    // namespace

std::shared_ptr<engine::Texture> ResizeTexture2D(const engine::Texture& source, int width, int height) {
    const auto resized = engine::Texture::Blank(width, height);
    // Dividing by the full width and height keeps the fractions below 1, as SampleBilinear needs:
    // for a width of 8, the last x gives 7 / 8 = 0.875.
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            resized->SetPixel(x, y, SampleBilinear(source, float(x) / float(width), float(y) / float(height)));
    return resized;
}

void BrandedHud::Describe(engine::Fields& fields) {
    fields.Link("brandedHud", brandedHud);
    fields.Link("brandedHudTitle", brandedHudTitle, engine::Need::Optional);
    fields.Link("brandedHudSubtext", brandedHudSubtext, engine::Need::Optional);
    fields.Link("dismissHudButton", dismissHudButton);
    fields.Value("resamples", resamples, engine::Need::Optional);
}

void BrandedHud::OnCreated() {
    _onDismiss = dismissHudButton->AddOnClickListener([this] { DismissBrandedHUD(); });
    DismissBrandedHUD();
}

void BrandedHud::Show(const std::optional<BrandedHudIcon>& icon) {
    if (icon && !icon->url.empty()) StartRoutine(Fetch(*icon));
}

void BrandedHud::DismissBrandedHUD() {
    // Ends a download still under way, which would otherwise bring the picture back after the
    // dismissal.
    StopRoutines();
    if (brandedHud) brandedHud->SetTexture(nullptr);
    if (dismissHudButton) dismissHudButton->SetInteractable(false);
    ShowHudLine(brandedHudTitle, "");
    ShowHudLine(brandedHudSubtext, "");
}

// Takes the icon by value, since the routine goes on after Show has returned and a reference could
// dangle by then.
engine::Routine BrandedHud::Fetch(BrandedHudIcon icon) {
    engine::HttpRequest request("GET", icon.url);
    request.AllowPlainHttp();
    co_await request.Send();
    if (const auto error = request.Error()) {
        const std::string message = engine::Format("Retrieve Image URL {0}. Error: {1}", icon.url, *error);
        engine::console.Plain(message);
        Commons::ShowDebugUI(Commons::DebugUIType::Toast, message);
        co_return;
    }
    const auto unpacked = engine::UnpackPhoto(request.Body(), "branded icon");
    co_await unpacked;
    auto texture = unpacked.Result();    // what it throws ends this routine
    // Both sides must be usable, or the picture keeps its own size. Fractions are cut off: 300.7 x
    // 250 becomes 300 x 250, while 300 x 0 is not resized.
    if (resamples && IsPictureSide(icon.width) && IsPictureSide(icon.height))
        texture = ResizeTexture2D(*texture, static_cast<int>(icon.width), static_cast<int>(icon.height));
    brandedHud->SetTexture(texture);
    dismissHudButton->SetInteractable(true);
    ShowHudLine(brandedHudTitle, icon.title);
    ShowHudLine(brandedHudSubtext, icon.subtext);
}

}    // namespace Vantor::Ads::Engine::DebugMenu
