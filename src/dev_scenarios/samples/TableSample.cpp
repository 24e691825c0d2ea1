#include "dev_scenarios/samples/TableSample.h"

#include "dev_scenarios/samples/Samples.h"
#include "engine/scene/view_file.h"
#include "table/model/InfoBarModel.h"
#include "table/rules/TilePool.h"
#include "table/views/BasicPlayerRackView.h"
#include "table/views/PoolView.h"
#include "table/views/StackView.h"

namespace Tessaro {
namespace {

struct Generator : IViewGenerator {
    explicit Generator(engine::Node& layout) : layout(&layout) {}
    engine::Node* GetGameLayoutParent() override { return layout.Get(); }
    engine::Task<engine::Ref<engine::Node>> CreateView(ViewName, ViewLayer, std::string) override {
        throw std::logic_error("not on the table");
    }
    engine::Task<engine::Ref<engine::Node>> CreateViewInWorld(ViewName name) override {
        const engine::Ref<engine::Node> node = engine::LoadView(engine::EnumName(name), layout.Get());
        node->Get<NodeView>()->Initialize();
        co_return node;
    }
    const engine::Ref<engine::Node> layout;
};

// Runs and a group, one with a fake okey, and two tiles that fit nowhere.
const std::map<Index2D, int> SampleHand{{{0, 0}, 2},  {{1, 0}, 3},  {{2, 0}, 4},   {{3, 0}, 5},  {{5, 0}, 21},
                                        {{6, 0}, 34}, {{7, 0}, 47}, {{13, 0}, 11}, {{0, 1}, 36}, {{1, 1}, 37},
                                        {{2, 1}, 38}, {{4, 1}, 69}, {{5, 1}, 104}, {{6, 1}, 19}, {{13, 1}, 39}};
const std::map<TablePosition, int> SampleDiscards{
    {TablePosition::Bottom, 24}, {TablePosition::Right, 27}, {TablePosition::Top, 46}, {TablePosition::Left, 9}};

}    // namespace

void TableSample::Hand::Bind(const engine::Ref<IRackView>& view) {
    RackView = view;
    view->SetRack({shared_from_this(), this});
}

void TableSample::Hand::GoToDouble() {
    ActiveGameModel->AmIGoingDouble = true;
    ActiveGameModel->OnGoingDouble.Raise(true, UserId());
}

void TableSample::Stack::Bind(const engine::Ref<IStackPileView>& view, TablePosition position) {
    StackPileView = view;
    OnViewLoaded();
    SetListener();
    view->SetPosition(position);
    if (auto* own = dynamic_cast<BasicPlayerStackView*>(view.Get()))
        own->SetPlayerStackPile({shared_from_this(), this});
}

void TableSample::Pile::Bind(const engine::Ref<IPoolPileView>& view) {
    PoolPileView = view;
    view->SetPoolListener({shared_from_this(), this});
    if (const auto own = view.As<IPlayerPoolPileView>()) own->SetPlayerPool({shared_from_this(), this});
}

void TableSample::OnCreated() {
    model = std::make_shared<ActiveGameModel>();
    _locator.Add<ActiveGameModel>(model);
    _locator.Add<InfoBarModel>(std::make_shared<InfoBarModel>());
    _locator.Add<IViewGenerator>(std::make_shared<Generator>(GetNode()));
    tiles = std::make_shared<TilePool>(_locator);
    _locator.Add<ITilePool>(tiles);
    engine::ReportIfFails(tiles->Initialize());
    hand = std::make_shared<Hand>(_locator, /*context=*/nullptr);
    hand->Indicator = Indicator;
    pile = std::make_shared<Pile>(_locator, /*context=*/nullptr);
}

void TableSample::Fill() {
    using enum TablePosition;
    const auto makeTile = [](int id) { return std::make_shared<Tile>(id, Indicator); };
    for (NodeView* view : GetNode().GetAllInChildren<NodeView>())
        if (!view->IsInitialized()) view->Initialize();

    std::vector<TablePosition> places{Bottom, Right, Top};
    for (auto* view : GetNode().GetAllInChildren<StackView>()) {
        const TablePosition place = dynamic_cast<BasicPlayerStackView*>(view) || places.empty() ? Left : places.front();
        if (place != Left) places.erase(places.begin());
        stacks[place] = std::make_shared<Stack>(_locator, /*context=*/nullptr);
        stacks[place]->Bind(view, place);
    }
    if (auto* view = GetNode().GetInChildren<BasicPlayerRackView>()) {
        hand->Bind(view);
        for (const auto& [cell, id] : SampleHand) hand->AddTileAt(makeTile(id), cell);
        hand->UpdateSets();
        hand->LetDiscard();
        if (stacks.contains(Bottom)) hand->SetStackPile(stacks[Bottom]);
        if (stacks.contains(Left)) stacks[Left]->SetRack(hand);
    }
    for (const auto& [place, stack] : stacks) {
        const int shift = static_cast<int>(place);
        stack->Fill({makeTile(8 + shift), makeTile(50 - shift), makeTile(SampleDiscards.at(place))});
    }
    if (auto* view = GetNode().GetInChildren<PoolView>()) {
        pile->Bind(view);
        pile->AddRack(hand);
        pile->SetPlayerRack(hand);
        pile->SetTrumpId(Indicator);
        pile->SetTileCount(38);
        pile->SetTopTile(makeTile(Tile::PooledTileId));
    }
}

void AddTableSamples(engine::ViewSamples& samples) {
    for (const char* view : {"Rack", "TournamentRack", "PlayerStack", "RemoteStack", "RemoteRack", "PlayerPool",
                             "RemotePool", "TableSheet"})
        samples.AddInWorld(view, [](engine::Node& opened) { opened.Parent()->Add<TableSample>()->Fill(); });
    samples.AddInWorld("Tile", [](engine::Node& opened) {
        auto* tile = opened.Get<TileView>();
        tile->Initialize();
        tile->SetTile(std::make_shared<Tile>(21));
    });
    for (const char* piece : {"TableButton", "DiscardStack", "Pile"}) samples.AddInWorld(piece);
}

}    // namespace Tessaro
