#include "engine/assets/assets.h"

#include <algorithm>

#include "engine/assets/catalogue.h"
#include "engine/base/console.h"
#include "engine/base/errors.h"
#include "engine/scene/view_file.h"
#include "engine/storage/files.h"
#include "engine/ui/illustrations.h"

namespace engine {
namespace {

bool IsEnding(const Node* node) {
    for (; node; node = node->Parent())
        if (node->IsDestroyed()) return true;
    return false;
}

// A view enters the scene once its illustrations are rasterised, and after the views that were asked for before it:
// their order is that of drawing.
class ViewRequest : public std::enable_shared_from_this<ViewRequest> {
public:
    ViewRequest(std::string name, Node* parent) : _name(std::move(name)), _hasParent(parent), _parent(parent) {}
    Task<Ref<Node>> Outcome() const { return _source.Task(); }

    void Step() {
        if (_hasParent && (!_parent || IsEnding(_parent.Get()))) {
            _source.SetError(std::make_exception_ptr(GoneError()));
            return;
        }
        try {
            if (!_view) Load();
            if (MustWait()) mainThread.Post([self = shared_from_this()] { self->Step(); });
            else _source.SetResult(std::exchange(_view, nullptr)->Enter(_parent.Get()));
        } catch (const std::exception&) {
            _source.SetError(std::current_exception());
            ReportFailure(_source.Task(), _name);
        }
    }

private:
    void Load() {
        static std::weak_ptr<ViewRequest> latest;
        _view = LoadLooseView(_name);
        _illustrations = PrepareIllustrations(*_view, _parent.Get());
        _before = std::exchange(latest, weak_from_this());
    }
    bool MustWait() const {
        const auto before = _before.lock();
        return (before && !before->Outcome().IsDone()) || !std::ranges::all_of(_illustrations, &Task<>::IsDone);
    }

    const std::string _name;
    const bool _hasParent;
    const Ref<Node> _parent;
    TaskSource<Ref<Node>> _source;
    std::shared_ptr<Node> _view;
    std::vector<Task<>> _illustrations;
    std::weak_ptr<ViewRequest> _before;
};

}    // namespace

void FromField(std::string_view text, AssetReference& value) {
    value.view = text;
    if (!HasView(value.view)) throw FieldError("there is no view called " + value.view);
}

Task<Ref<Node>> Instantiate(const AssetReference& reference, Node* parent) {
    const auto request = std::make_shared<ViewRequest>(reference.view, parent);
    mainThread.Post([request] { mainThread.Post([request] { request->Step(); }); });
    return request->Outcome();
}

void Release(const Ref<Node>& instance) {
    if (Node* node = instance.Get()) node->Destroy();
}

void ReadAsset(const std::string& address, std::shared_ptr<const std::string>& text) {
    text = std::make_shared<std::string>(files::ReadText(GetCatalogue().FileOf(address)));
}

void ReadAsset(const std::string& address, std::shared_ptr<const SpriteAtlas>& atlas) {
    atlas = std::make_shared<SpriteAtlas>(GetCatalogue().FileOf(address));
}

void ReadAsset(const std::string& address, std::shared_ptr<const Node>& view) { view = LoadLooseView(address); }

void ReportFailure(const Task<>& loading, const std::string& address) {
    console.Error(address + " can't be loaded: " + Describe(loading.Error()).message);
}

std::optional<std::string> FindTextResource(const std::string& path) {
    for (const char* extension : {".json", ".txt"})
        if (const std::string file = "assets/resources/" + path + extension; files::FileExists(file))
            return files::ReadText(file);
    return {};
}

Ref<Node> MakeResource(const std::string& view, Node* parent) {
    return HasView(view) ? LoadView(view, parent) : Ref<Node>();
}

}    // namespace engine
