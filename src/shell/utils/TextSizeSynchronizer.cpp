/*
 * Lets the linked texts find their own fitting sizes, waits a frame, then fixes them at the
 * smallest; enabling, a new language or SyncManually starts this again.
 */
#include "shell/utils/TextSizeSynchronizer.h"

#include <algorithm>
#include <limits>

#include "engine/scene/fields.h"

namespace Tessaro {

void TextSizeSynchronizer::Describe(engine::Fields& fields) { fields.Links("texts", texts); }

void TextSizeSynchronizer::OnCreated() {
    _onLanguage = engine::texts.LanguageChanged.Subscribe([this] { OnLanguageChanged(); });
}

void TextSizeSynchronizer::SyncManually() {
    // Ends a run that still waits for its frame, so that two never overlap.
    StopRoutine(_adjustment);
    if (IsActive()) _adjustment = StartRoutine(Adjust());
}

engine::Routine TextSizeSynchronizer::Adjust() {
    for (const auto& text : texts)
        if (text) text->SetAutomaticSize(true);
    co_await engine::NextFrame{};    // their rectangles are laid out by then

    constexpr float none = std::numeric_limits<float>::max();
    float smallest = none;
    // Hidden texts don't count here, but still get the size below.
    for (const auto& text : texts)
        if (text && text->GetNode().IsActiveInScene()) smallest = std::min(smallest, text->FontSize());
    // With no text shown, automatic sizing stays on.
    if (smallest == none) co_return;
    for (const auto& text : texts) {
        if (!text) continue;
        text->SetAutomaticSize(false);
        text->SetFontSize(smallest);
    }
}

}    // namespace Tessaro
