#include "social/leaderboards/Top100LeaderboardView.h"

#include "engine/scene/fields.h"

namespace Tessaro {

void Top100LeaderboardView::Describe(engine::Fields& fields) {
    fields.Link("list", list);
    fields.Link("header", header);
    fields.Link("footer", footer);
    fields.Link("loading", loading);
    fields.Link("empty", empty);
}

void Top100LeaderboardView::Fill(Top100LeaderboardType type, const WeeklyBoards::Board& rows,
                                 const std::string& myUserId) {
    _type = type;
    _rows = rows;
    const auto own = std::ranges::find(_rows, myUserId, [](const auto& row) { return std::to_string(row.UserId); });
    _ownIndex = own == _rows.end() ? -1 : static_cast<int>(own - _rows.begin());
    for (const auto& pinned : {header, footer}) {
        pinned->GetNode().SetActive(false);
        if (_ownIndex >= 0) pinned->GetNode().GetInChildren<Top100LeaderboardItem>()->Fill(type, *own, /*isMine=*/true);
    }
    loading->SetActive(false);
    empty->SetActive(_rows.empty());
    list->SetCalls([this](engine::Node& row, int item) {
        row.Get<Top100LeaderboardItem>()->Fill(_type, _rows.at(item), item == _ownIndex);
    });
    list->SetItems(static_cast<int>(_rows.size()));
}

void Top100LeaderboardView::PinOwnRow() const {
    bool isAbove = _ownIndex < list->FirstItem(), isBelow = list->FirstItem() >= 0 && !isAbove;
    if (engine::Node* row = list->Row(_ownIndex)) {
        const engine::Rect own = engine::Rectangle::Of(*row).WorldArea();
        const engine::Rect window = engine::Rectangle::Of(list->GetNode()).WorldArea();
        const float slack = own.height / 20;    // a row at rest in the first or the last place isn't covered
        isAbove = own.y + own.height > window.y + window.height + slack;
        isBelow = own.y < window.y - slack;
    }
    header->GetNode().SetActive(isAbove);
    footer->GetNode().SetActive(isBelow);
}

void Top100Boards::Describe(engine::Fields& fields) {
    fields.Link("tournament", tournament);
    fields.Link("safe", safe);
    fields.Link("chips", chips);
}

void Top100Boards::Fill(const WeeklyBoards& boards, const std::string& myUserId) {
    tournament->Fill(Top100LeaderboardType::Tournament, boards.Tournament, myUserId);
    safe->Fill(Top100LeaderboardType::Safe, boards.Safe, myUserId);
    chips->Fill(Top100LeaderboardType::Chip, boards.Chip, myUserId);
}

}    // namespace Tessaro
