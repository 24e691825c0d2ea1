#include "engine/render/draw_list.h"

#include <typeindex>
#include <unordered_map>

#include "engine/base/console.h"
#include "engine/render/painter.h"
#include "engine/scene/node.h"
#include "engine/scene/scenes.h"

namespace engine {
namespace {

enum Role { Draws = 1, TakesHits = 2, HasCanvas = 4, HasOpacity = 8, HasClip = 16 };

// Asking for an interface that isn't there is slow, and most components have none of these.
int RolesOf(const Component& component) {
    static std::unordered_map<std::type_index, int> known;
    const auto [entry, isNew] = known.try_emplace(typeid(component));
    if (isNew)
        entry->second = (dynamic_cast<const Drawable*>(&component) ? Draws : 0) |
                        (dynamic_cast<const HitTarget*>(&component) ? TakesHits : 0) |
                        (dynamic_cast<const CanvasScope*>(&component) ? HasCanvas : 0) |
                        (dynamic_cast<const OpacityScope*>(&component) ? HasOpacity : 0) |
                        (dynamic_cast<const ClipScope*>(&component) ? HasClip : 0);
    return entry->second;
}

bool LetsHitsThrough(const DrawList::Scope& scope, Vec2 world) {
    if (scope.canvas && !scope.canvas->TakesHits()) return false;
    for (const OpacityScope* opacity : scope.opacities)
        if (!opacity->TakesHits()) return false;
    for (const ClipScope* clip : scope.clips)
        if (!clip->WorldClip().Contains(world)) return false;
    return true;
}

}    // namespace

const EnumNames& NamesOf(Layer) {
    static const EnumNames names = MakeEnumNames<Layer>({{Layer::Default, "Default"},
                                                         {Layer::Table, "Table"},
                                                         {Layer::Tile, "Tile"},
                                                         {Layer::UI, "UI"},
                                                         {Layer::MiddleUI, "MiddleUI"},
                                                         {Layer::TopUI, "TopUI"}});
    return names;
}

class DrawList::Builder {
public:
    explicit Builder(DrawList& list) : _list(list) {
        _list._entries.clear();
        _list._scopes.assign(1, {});
        for (const auto& node : scenes.TopNodes()) Add(*node, {});
        std::stable_sort(_ranked.begin(), _ranked.end(),
                         [](const Ranked& a, const Ranked& b) { return a.rank < b.rank; });
        for (const Ranked& ranked : _ranked) _list._entries.push_back(ranked.entry);
    }

private:
    struct Rank {
        DrawOrder order;
        int place = 0;    // in the scene; shared by what is drawn together
        friend auto operator<=>(const Rank&, const Rank&) = default;
    };
    struct Ranked {
        Rank rank;
        Entry entry;
    };
    struct Surrounding {
        std::uint32_t scope = 0;
        const Rank* canvas = nullptr;    // null: each entry gets a rank of its own
        const Rank* sprite = nullptr;    // the nearest with an order of its own
    };

    void Add(const Node& node, Surrounding around) {
        if (!node.IsActiveInScene() || node.IsDestroyed()) return;
        Rank canvas, sprite;
        for (const auto& component : node.Components()) {
            const int roles = RolesOf(*component);
            if (!(roles & (HasCanvas | HasOpacity | HasClip)) || !component->IsActive() || component->IsDestroyed())
                continue;
            Scope scope = _list._scopes[around.scope];
            if (roles & HasOpacity) scope.opacities.push_back(dynamic_cast<const OpacityScope*>(component.get()));
            if (roles & HasClip) scope.clips.push_back(dynamic_cast<const ClipScope*>(component.get()));
            if (roles & HasCanvas) {
                scope.canvas = dynamic_cast<const CanvasScope*>(component.get());
                if (const DrawOrder* order = scope.canvas->Order()) {
                    canvas = {*order, ++_places};
                    around.canvas = &canvas;
                    around.sprite = nullptr;
                }
            }
            around.scope = static_cast<std::uint32_t>(_list._scopes.size());
            _list._scopes.push_back(std::move(scope));
        }
        // In two rounds, as a collider may be listed before its sprite.
        for (const int role : {Draws, TakesHits})
            for (const auto& component : node.Components()) {
                const int roles = RolesOf(*component);
                if (!(roles & role) || (role == TakesHits && roles & Draws) || !component->IsActive() ||
                    component->IsDestroyed())
                    continue;
                const Entry entry{component.get(), dynamic_cast<Drawable*>(component.get()),
                                  dynamic_cast<HitTarget*>(component.get()), around.scope};
                if (const DrawOrder* order = entry.drawable ? entry.drawable->OwnOrder() : nullptr) {
                    sprite = {*order, ++_places};
                    around.sprite = &sprite;
                    _ranked.push_back({sprite, entry});
                } else if (!entry.drawable && around.sprite) {
                    _ranked.push_back({*around.sprite, entry});
                } else {
                    _ranked.push_back({around.canvas ? *around.canvas : Rank{{}, ++_places}, entry});
                }
            }
        for (const auto& child : node.Children()) Add(*child, around);
    }

    DrawList& _list;
    std::vector<Ranked> _ranked;
    int _places = 0;
};

const std::vector<DrawList::Entry>& DrawList::Entries() {
    if (_version != scenes.Version() || _version == 0) {
        Builder(*this);
        _version = scenes.Version();
    }
    return _entries;
}

void DrawList::Draw(Painter& painter) {
    constexpr auto none = static_cast<std::uint32_t>(-1);
    std::uint32_t current = none;
    float opacity = 1;
    for (const Entry& entry : Entries()) {
        if (!entry.drawable || !entry.drawable->IsVisible()) continue;
        if (entry.scope != current) {
            current = entry.scope;
            const Scope& scope = _scopes[current];
            opacity = 1;
            for (const OpacityScope* group : scope.opacities) opacity *= group->Opacity();
            painter.SetOpacity(opacity);
            if (scope.clips.empty()) {
                painter.SetClip(nullptr);
            } else {
                Rect clip = scope.clips[0]->WorldClip();
                for (const ClipScope* other : scope.clips) clip = clip.Intersect(other->WorldClip());
                painter.SetClip(&clip);
            }
        }
        if (opacity <= 0) continue;
        painter.SetFrame(entry.component->GetNode().World());
        try {
            entry.drawable->Draw(painter);
        } catch (...) {
            console.Exception(std::current_exception());
            painter.SetGlow(false);
        }
    }
}

Component* DrawList::HitAt(Vec2 world) {
    const std::vector<Entry>& entries = Entries();
    for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry)
        if (entry->hitTarget && entry->hitTarget->Hits(world) && LetsHitsThrough(ScopeOf(*entry), world))
            return entry->component;
    return nullptr;
}

}    // namespace engine
