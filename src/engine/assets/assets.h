#pragma once
#include <concepts>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

#include "engine/assets/sprite_atlas.h"
#include "engine/async/task.h"
#include "engine/scene/node.h"

// What the game asks for by name. Answers come in a later frame, except FindTextResource's. A broken file is reported
// on the console, and fails the task. Main thread only.
namespace engine {

// A view, as another view file names it.
struct AssetReference {
    std::string view;
};
void FromField(std::string_view text, AssetReference& value);    // an unknown view is an error

// A new instance under the parent, or at the top of the scene. It takes two frames or more; then the node is complete
// and its hooks have run. Fails when the parent is gone by then.
Task<Ref<Node>> Instantiate(const AssetReference& reference, Node* parent = nullptr);
void Release(const Ref<Node>& instance);    // harmless when it is destroyed already

// How each kind is read. These throw.
void ReadAsset(const std::string& address, std::shared_ptr<const std::string>& text);
void ReadAsset(const std::string& address, std::shared_ptr<const SpriteAtlas>& atlas);
void ReadAsset(const std::string& address, std::shared_ptr<const Node>& view);    // to make copies of
template <std::derived_from<Component> T> void ReadAsset(const std::string& address, std::shared_ptr<const T>& data) {
    std::shared_ptr<const Node> view;    // a component that only holds data
    ReadAsset(address, view);
    data = {view, view->template Get<T>()};
    if (!data) throw std::runtime_error(address + ".xml holds something else");
}
void ReportFailure(const Task<>& loading, const std::string& address);

// Loads a text, a SpriteAtlas, a Node or data. It is shared as long as somebody holds the task or its result. What
// failed can be loaded again.
template <class T> Task<std::shared_ptr<const T>> LoadAsset(const std::string& address) {
    TaskSource<std::shared_ptr<const T>> source;
    mainThread.Post([source, address] {
        static std::map<std::string, std::weak_ptr<const T>> loaded;
        try {
            std::shared_ptr<const T> asset = loaded[address].lock();
            if (!asset) {
                ReadAsset(address, asset);
                loaded[address] = asset;
            }
            source.SetResult(std::move(asset));
        } catch (const std::exception&) {
            source.SetError(std::current_exception());
            ReportFailure(source.Task(), address);
        }
    });
    return source.Task();
}

// A text that comes with the program, read inside the call; null when there is none. `path` is below assets/resources,
// without the extension.
std::optional<std::string> FindTextResource(const std::string& path);

}    // namespace engine
