/*
 * Turns names into views, texts and atlases. A view request splits its work: the pool reads the
 * file and warms the sprite cache, then the main thread builds the nodes, waits for their drawings
 * and enters them into the scene. Requests form a chain in which each waits for the one before.
 * The simpler assets are read in one go by the ReadAsset overloads, which find their files through
 * the catalogue, except for views, which go by their own name.
 */
#include "engine/assets/assets.h"

#include <algorithm>

#include "engine/assets/catalogue.h"
#include "engine/async/pool.h"
#include "engine/base/console.h"
#include "engine/base/errors.h"
#include "engine/render/sprite.h"
#include "engine/scene/view_file.h"
#include "engine/storage/files.h"
#include "engine/ui/illustrations.h"

namespace engine {
namespace {

// Caches the pictures, too. Building the nodes reports broken ones, with their line in the file.
std::shared_ptr<ViewText> ReadView(const std::string& name, const std::vector<std::string>& folders) {
    const auto text = std::make_shared<ViewText>(name, folders);
    text->VisitValues([](const std::string& value) {
        // A slash is taken as the sign of a picture's path. The sprite itself is dropped here, as
        // the call is made only to fill the cache.
        if (value.find('/') != value.npos) try {
                GetSprite(value);
            } catch (const std::runtime_error&) {}
    });
    return text;
}

// The pool reads a view and rasterises its pictures. Views then enter the scene in the order of their requests, as they
// are drawn in that order.
class ViewRequest : public std::enable_shared_from_this<ViewRequest> {
public:
    // _parent alone can't tell a request without a parent from one whose parent has been destroyed
    // since, as both give null. _hasParent keeps them apart.
    ViewRequest(std::string name, Node* parent) : _name(std::move(name)), _hasParent(parent), _parent(parent) {}
    Task<Ref<Node>> Outcome() const { return _source.Task(); }

    void Start() {
        // Weak, so that the chain doesn't keep finished requests alive. With A, B and C requested
        // in turn, C waits for B and B for A.
        static std::weak_ptr<ViewRequest> latest;
        _before = std::exchange(latest, weak_from_this());
        // The name and the folders are copied into the job, so the pool never touches the request.
        _text = StartOnPool([name = _name, folders = ViewFolders()] { return ReadView(name, folders); });
        // The posted functions hold the only lasting references to the request. It lives while
        // steps are posted and goes once an outcome is set.
        mainThread.Post([self = shared_from_this()] { self->StepNextFrame(); });
    }

private:
    void Step() {
        if (_hasParent && (!_parent || _parent->IsEnding())) {
            _source.SetError(std::make_exception_ptr(GoneError()));
            return;
        }
        try {
            // Building happens once: it empties _text, which must not be read again, and later
            // steps find _view set.
            if (!_view && _text->IsDone()) Build();
            if (!_view || MustWait()) StepNextFrame();
            else _source.SetResult(std::exchange(_view, nullptr)->Enter(_parent.Get()));
        } catch (const std::exception&) {
            _source.SetError(std::current_exception());
            ReportFailure(_source.Task(), _name);
        }
    }

    void StepNextFrame() {
        mainThread.Post([self = shared_from_this()] { self->Step(); });
    }
    void Build() {
        _view = _text->Result()->Build();
        _text.reset();
        _drawings = PrepareDrawings(*_view, _parent.Get());
    }
    // A predecessor that no longer exists counts as finished, and a view without drawings has none
    // to wait for.
    bool MustWait() const {
        const auto before = _before.lock();
        return (before && !before->Outcome().IsDone()) || !std::ranges::all_of(_drawings, &Task<>::IsDone);
    }

    const std::string _name;
    const bool _hasParent;
    const Ref<Node> _parent;
    TaskSource<Ref<Node>> _source;
    std::optional<Task<std::shared_ptr<ViewText>>> _text;    // until the nodes are built
    std::shared_ptr<Node> _view;
    std::vector<Task<>> _drawings;
    std::weak_ptr<ViewRequest> _before;
};

}    // namespace

void FromField(std::string_view text, AssetReference& value) {
    value.view = text;
    if (!HasView(value.view)) throw FieldError("there is no view called " + value.view);
}

Task<Ref<Node>> Instantiate(const AssetReference& reference, Node* parent) {
    const auto request = std::make_shared<ViewRequest>(reference.view, parent);
    request->Start();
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

// The .json file wins when both exist.
std::optional<std::string> FindTextResource(const std::string& path) {
    for (const char* extension : {".json", ".txt"})
        if (const std::string file = "assets/resources/" + path + extension; files::FileExists(file))
            return files::ReadText(file);
    return {};
}

}    // namespace engine
