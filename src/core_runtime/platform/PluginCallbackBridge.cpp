#include "core_runtime/platform/PluginCallbackBridge.h"

#include <map>
#include <mutex>

#include "core_runtime/json/JsonFragment.h"
#include "core_runtime/json/JsonReader.h"
#include "core_runtime/util/CollectionsUtil.h"
#include "engine/async/main_thread.h"
#include "engine/scene/fields.h"
#include "engine/scene/node.h"

namespace Vantor::Core::PlatformUtil {

using ErrorHandling::Preconditions::NotNull, ErrorHandling::Preconditions::NotNullOrEmpty;

namespace {

struct PluginCallback {
    bool keepRegisteredOnCallback;
    std::function<void(const PluginCallbackResult&)> callback;
};

// The callbacks outlive the node, as an answer may come to the next one.
struct {
    std::recursive_mutex mutex;
    int callbackIndex = 0;
    std::map<std::string, std::shared_ptr<const PluginCallback>> callbacks;
} registry;
constexpr std::size_t maxCallbacks = 1024;

engine::Ref<PluginCallbackBridge> instance;

}    // namespace

PluginCallbackResult::PluginCallbackResult(const std::string& callbackId, engine::Value data, engine::Value error) {
    if (!NotNullOrEmpty(callbackId)) return;
    CallbackId = callbackId;
    this->data = std::move(data);
    this->error = std::move(error);
}

std::optional<std::string> PluginCallbackResult::AsJsonString() const {
    if (!NotNull(data.IsNone() ? nullptr : &data)) return {};
    JsonUtil::JsonFragment json;
    json.ObjectBegin();
    json.Put("callbackId", CallbackId);
    json.Put("data", Data());
    json.Put("error", Error());
    json.ObjectEnd();
    return json.ToString();
}

engine::Ref<PluginCallbackBridge> PluginCallbackBridge::Instance() {
    if (!instance) {
        const auto node = engine::Node::Make(Name);
        node->KeepAcrossScenes();
        node->Add<PluginCallbackBridge>();    // sets `instance`
    }
    return instance;
}

void PluginCallbackBridge::OnCreated() {
    if (instance && instance.Get() != this) {
        GetNode().DestroyNow();
        return;
    }
    instance = this;
    GetNode().SetName(Name);
}

void PluginCallbackBridge::Describe(engine::Fields& fields) {
    fields.Operation("InvokeCallback", this, &PluginCallbackBridge::InvokeCallback);
}

std::optional<std::string> PluginCallbackBridge::RegisterPluginCallback(
    std::function<void(const PluginCallbackResult&)> callback, bool keepRegisteredOnCallback) {
    if (!NotNull(callback)) return {};
    if (engine::mainThread.IsCurrent()) Instance();
    else engine::mainThread.Post([] { Instance(); });    // before any answer
    std::lock_guard lock(registry.mutex);
    std::string id = std::to_string(++registry.callbackIndex);
    if (registry.callbacks.size() < maxCallbacks)
        registry.callbacks.emplace(id, std::make_shared<PluginCallback>(keepRegisteredOnCallback, std::move(callback)));
    return id;
}

std::optional<std::string> PluginCallbackBridge::RegisterCallback(
    std::function<void(const PluginCallbackData&)> callback, bool keepRegisteredOnCallback) {
    if (!NotNull(callback)) return {};
    const auto takeTexts = [callback = std::move(callback)](const PluginCallbackResult& result) {
        callback(PluginCallbackData(result.CallbackId.value_or(""), result.Data(), result.Error()));
    };
    return RegisterPluginCallback(takeTexts, keepRegisteredOnCallback);
}

bool PluginCallbackBridge::UnregisterCallback(const std::optional<std::string>& callbackId) {
    if (!NotNull(callbackId)) return false;
    std::lock_guard lock(registry.mutex);
    return registry.callbacks.erase(*callbackId) > 0;
}

void PluginCallbackBridge::InvokeCallback(const std::string& json) {
    std::shared_ptr<engine::ValueMap> message;
    try {
        message = JsonUtil::JsonReader(json).ReadObject().Map();
    } catch (const std::exception&) {}
    if (!message) return;
    const auto id = Util::CollectionsUtil::GetOrDefault<std::string>(*message, "callbackId", "");

    std::lock_guard lock(registry.mutex);
    const auto found = registry.callbacks.find(id);
    if (found == registry.callbacks.end()) return;
    const auto registered = found->second;    // it may unregister itself
    if (!registered->keepRegisteredOnCallback) registry.callbacks.erase(found);
    registered->callback(PluginCallbackResult(id, Util::CollectionsUtil::GetObject(*message, "data", {}),
                                              Util::CollectionsUtil::GetObject(*message, "error", {})));
}

}    // namespace Vantor::Core::PlatformUtil
