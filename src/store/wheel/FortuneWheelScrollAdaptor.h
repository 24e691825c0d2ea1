#pragma once
#include <string>

#include "engine/base/event.h"
#include "engine/ui/list_view.h"
#include "store/wheel/IFortuneWheelViews.h"

namespace Tessaro {

// Fills a list with a FortuneWheelView for each wheel, and makes the one in the middle the largest.
class FortuneWheelScrollAdaptor : public engine::Component {
public:
    engine::Event<int> OnFocusedItemChanged;    // -1 is none

    int RetrieveDataAndUpdate(WheelListContent content);    // returns the shown index
    void ScrollToNext();
    void ScrollToPrevious();

    void Describe(engine::Fields& fields) override;
    void OnCreated() override;
    void OnUpdate(float) override { SetFocus(list->MiddleItem()); }

private:
    int IndexAfterRefill(int before, const std::vector<std::shared_ptr<Wheel>>& wheels) const;
    engine::Routine ScrollToInitial(int index);
    void ScrollTo(int index, float seconds, bool replaces = true);
    void UpdateViewsHolder(engine::Node& row, int index);
    void OnPressed(int index, WheelType type, int segment);
    std::string ButtonTitle(const Wheel& wheel, const ProductItem* product) const;
    void SetFocus(int index);
    void ScalePages() const;

    engine::Ref<engine::ListView> list;

    WheelListContent _content;
    int _focusedIndex = -1;
    bool _isFirstCall = true;
    engine::Subscription _onMoved;
};

}    // namespace Tessaro
