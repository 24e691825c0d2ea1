#include "engine/assets/assets.h"

#include "engine/assets/catalogue.h"
#include "engine/base/console.h"
#include "engine/base/errors.h"
#include "engine/scene/view_file.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

bool IsEnding(const Node* node) {
    for (; node; node = node->Parent())
        if (node->IsDestroyed()) return true;
    return false;
}

}    // namespace

void FromField(std::string_view text, AssetReference& value) {
    value.view = text;
    if (!HasView(value.view)) throw FieldError("there is no view called " + value.view);
}

Task<Ref<Node>> Instantiate(const AssetReference& reference, Node* parent) {
    TaskSource<Ref<Node>> source;
    const auto make = [source, view = reference.view, hasParent = parent != nullptr, under = Ref<Node>(parent)] {
        Node* const parent = under.Get();
        if (hasParent && (!parent || IsEnding(parent))) {
            source.SetError(std::make_exception_ptr(GoneError()));
            return;
        }
        try {
            source.SetResult(LoadView(view, parent));
        } catch (const std::exception&) {
            source.SetError(std::current_exception());
            ReportFailure(source.Task(), view);
        }
    };
    mainThread.Post([make] { mainThread.Post(make); });
    return source.Task();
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
