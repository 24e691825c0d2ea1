#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/ref.h"
#include "engine/base/value.h"
#include "engine/scene/component.h"

namespace Vantor::Core::PlatformUtil {

// What a native plug-in answered. DataAs... and ErrorAs... return null for a value of another type.
class PluginCallbackResult {
public:
    PluginCallbackResult(const std::string& callbackId, engine::Value data,
                         engine::Value error);    // empty without an id
    virtual ~PluginCallbackResult() = default;

    std::optional<std::string> CallbackId;
    engine::Value data, error;

    std::optional<std::string> Data() const { return DataAsString(); }
    std::optional<std::string> DataAsString() const { return AsText(data); }
    std::shared_ptr<engine::ValueMap> DataAsDictionary() const { return data.Map(); }
    std::shared_ptr<engine::ValueList> DataAsList() const { return data.List(); }
    std::optional<std::string> Error() const { return ErrorAsString(); }
    std::optional<std::string> ErrorAsString() const { return AsText(error); }
    std::shared_ptr<engine::ValueMap> ErrorAsDictionary() const { return error.Map(); }
    std::shared_ptr<engine::ValueList> ErrorAsList() const { return error.List(); }
    bool HasError() const { return !error.IsNone(); }

    std::optional<std::string> AsJsonString() const;    // none without data
    std::string ToString() const { return AsJsonString().value_or(""); }

private:
    static std::optional<std::string> AsText(const engine::Value& value) {
        return value.Text() ? std::optional(*value.Text()) : std::nullopt;
    }
};

// An answer whose data and error are texts.
class PluginCallbackData : public PluginCallbackResult {
public:
    PluginCallbackData(const std::string& callbackId, const std::optional<std::string>& data,
                       const std::optional<std::string>& error)
        : PluginCallbackResult(callbackId, data, error) {}
};

// Native plug-ins answer by a message to the node of this name:
//     {"callbackId": "5", "data": ..., "error": ...}
// Whoever asks them registers a callback first and hands its id over with the question.
class PluginCallbackBridge : public engine::Component {
public:
    static constexpr const char* Name = "PluginCallbackBridge";

    // Makes the node when there is none. Main thread only.
    static engine::Ref<PluginCallbackBridge> Instance();

    // Thread-safe. Callbacks run on the main thread with the mutex of these functions locked: they may register and
    // unregister, but should be quick. When 1024 are registered, a new one is never called.
    static std::optional<std::string> RegisterPluginCallback(std::function<void(const PluginCallbackResult&)> callback,
                                                             bool keepRegisteredOnCallback = true);
    static std::optional<std::string> RegisterCallback(std::function<void(const PluginCallbackData&)> callback,
                                                       bool keepRegisteredOnCallback = true);
    static bool UnregisterCallback(const std::optional<std::string>& callbackId);    // whether it was registered

    void InvokeCallback(const std::string& json);    // anything but an awaited answer is ignored

    void OnCreated() override;
    void Describe(engine::Fields& fields) override;
};

}    // namespace Vantor::Core::PlatformUtil
