#pragma once
#include "engine/ui/list_view.h"
#include "social/leaderboards/Top100LeaderboardItem.h"

namespace Tessaro {

// One weekly board, four rows high. The player's own row stays in sight: scrolled away, it is pinned over the first
// or the last of the four.
class Top100LeaderboardView : public engine::Component {
public:
    void Fill(Top100LeaderboardType type, const WeeklyBoards::Board& rows, const std::string& myUserId);
    void Test_ScrollToItem(int index) { list->ScrollTo(index); }    // for debugging

    void OnLateUpdate(float) override {
        if (_ownIndex >= 0) PinOwnRow();
    }
    void Describe(engine::Fields& fields) override;

private:
    void PinOwnRow() const;

    engine::Ref<engine::ListView> list;
    engine::Ref<engine::Rectangle> header, footer;
    engine::Ref<engine::Node> loading, empty;

    Top100LeaderboardType _type{};
    WeeklyBoards::Board _rows;
    int _ownIndex = -1;
};

// A week's three boards side by side.
class Top100Boards : public engine::Component {
public:
    void Fill(const WeeklyBoards& boards, const std::string& myUserId);
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<Top100LeaderboardView> tournament, safe, chips;
};

}    // namespace Tessaro
