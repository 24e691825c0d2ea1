#include "store/wheel/FortuneWheelScrollAdaptor.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <utility>

#include "engine/base/format.h"
#include "engine/render/rich_text.h"
#include "engine/scene/fields.h"
#include "engine/scene/node.h"
#include "shell/logging/Logger.h"
#include "shell/ui/ButtonBase.h"
#include "shell/utils/EaseUtil.h"
#include "shell/utils/TextIcons.h"
#include "shell/utils/Util.h"
#include "store/wheel/FortuneWheelView.h"
#include "store/wheel/WheelOffers.h"
#include "web_api/models/ProductItem.h"

namespace Tessaro {

static constexpr float ForwardSeconds = 0.4f;

void FortuneWheelScrollAdaptor::Describe(engine::Fields& fields) { fields.Link("list", list); }

void FortuneWheelScrollAdaptor::OnCreated() {
    list->SetCalls([this](engine::Node& row, int index) { UpdateViewsHolder(row, index); });
    _onMoved = list->Moved.Subscribe([this] { ScalePages(); });
}

int FortuneWheelScrollAdaptor::RetrieveDataAndUpdate(WheelListContent content) {
    const bool isRefill = !std::exchange(_isFirstCall, false);
    const int before = std::max(0, list->MiddleItem());
    const int shown = isRefill ? IndexAfterRefill(before, content.Wheels) : content.InitialIndex;
    _content = std::move(content);
    list->SetItems(static_cast<int>(_content.Wheels.size()));
    if (!isRefill) StartRoutine(ScrollToInitial(shown));
    else if (shown != before) ScrollTo(shown, 0);
    ScalePages();
    SetFocus(-1);
    return shown;
}

// The same wheel stays in the middle, under the player's finger.
int FortuneWheelScrollAdaptor::IndexAfterRefill(int before, const std::vector<std::shared_ptr<Wheel>>& wheels) const {
    const Wheel& wheel = *_content.Wheels.at(before);
    const auto same = std::ranges::find_if(
        wheels, [&](const auto& other) { return other->Type == wheel.Type && other->Segment == wheel.Segment; });
    return static_cast<int>(same == wheels.end() ? std::min<std::ptrdiff_t>(before, std::ssize(wheels) - 1)
                                                 : same - wheels.begin());
}

// --- the pages

void FortuneWheelScrollAdaptor::UpdateViewsHolder(engine::Node& row, int index) {
    const Wheel& wheel = *_content.Wheels.at(index);
    const auto product = FindWheelProduct(_content.WheelProducts, wheel);
    Logger::Info("FortuneWheelScrollAdaptor:: _data.Count: {0}, itemIndex: {1}, products.Count: {2}, product: {3}",
                 list->Count(), index, static_cast<int>(_content.WheelProducts.size()), product != nullptr);
    row.SetName(engine::EnumName(wheel.Type) + std::to_string(wheel.Segment));    // by which scripts find it
    row.GetInChildren<FortuneWheelView>()->FillView(
        wheel.Slots, wheel.Type,
        {ButtonTitle(wheel, product.get()), wheel.Segment, _content.IsDoublePrized,
         std::bind_front(&FortuneWheelScrollAdaptor::OnPressed, this, index)});
    GiveTimeToLook(row);    // a press at once would buy what the player hasn't seen
}

// Who presses a wheel at the side wants to see it.
void FortuneWheelScrollAdaptor::OnPressed(int index, WheelType type, int segment) {
    if (index != list->MiddleItem()) {
        GiveTimeToLook(list->GetNode());    // the second half of a double press would bring the next one
        return ScrollTo(index, ForwardSeconds);
    }
    if (const auto onPurchase = _content.OnPurchase) onPurchase(type, segment);    // a copy: it may fill the list anew
}

std::string FortuneWheelScrollAdaptor::ButtonTitle(const Wheel& wheel, const ProductItem* product) const {
    constexpr float longestBesideIcon = 9;
    if (wheel.Type == WheelType::Free) return Util::Localized("free_wheel_button_watch_earn");
    if (_content.PriceType == PriceType::InApp && product) return engine::Literal(product->Price());
    const Price* price = PriceInDiamonds(wheel);
    if (_content.PriceType != PriceType::Gem || !price) return "---";
    return engine::Format("{0}<space=2/>{1}{2}", FirstPriceText(wheel),
                          price->PriceAmount > longestBesideIcon ? "\n" : "", TextIcons::Tag(TextIcons::Diamond));
}

void FortuneWheelScrollAdaptor::ScalePages() const {
    constexpr float reach = 402, smallest = 0.6f;    // pages this far from the middle are smallest
    const float middle = list->Content()->Area().Center().x;
    for (int index = 0; index < list->Count(); ++index) {
        engine::Node* row = list->Row(index);
        if (!row) continue;
        const engine::Rectangle& area = engine::Rectangle::Of(*row);
        const float nearness = std::max(0.f, 1 - std::abs(area.Corner().x + area.Width() / 2 - middle) / reach);
        const float scale = std::lerp(smallest, 1.f, EaseUtil::EaseInQuart(nearness));
        FortuneWheelView& page = *row->GetInChildren<FortuneWheelView>();
        page.SetCanvasOrder(static_cast<int>(scale * FortuneWheelView::FrontOrder));
        page.SetScale({scale, scale});
    }
}

// --- the focus

void FortuneWheelScrollAdaptor::SetFocus(int index) {
    if (std::exchange(_focusedIndex, index) != index) OnFocusedItemChanged.Raise(index);
}

engine::Routine FortuneWheelScrollAdaptor::ScrollToInitial(int index) {
    constexpr float leastSeconds = 0.5f, secondsPerPage = 0.1f;
    co_await engine::NextFrame{};
    co_await engine::NextFrame{};
    ScrollTo(index, leastSeconds + static_cast<float>(index) * secondsPerPage);
}

void FortuneWheelScrollAdaptor::ScrollToNext() { ScrollTo(_focusedIndex + 1, ForwardSeconds); }

void FortuneWheelScrollAdaptor::ScrollToPrevious() {
    constexpr float seconds = 0.2f;
    ScrollTo(_focusedIndex - 1, seconds, /*replaces=*/false);
}

// The list ignores an index that it doesn't have.
void FortuneWheelScrollAdaptor::ScrollTo(int index, float seconds, bool replaces) {
    list->ScrollTo(index, {.seconds = seconds, .rowPoint = 0.5f, .windowPoint = 0.5f, .replaces = replaces});
}

}    // namespace Tessaro
