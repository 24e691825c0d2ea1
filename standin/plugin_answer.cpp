/*
 * Packs a plug-in call's outcome into one JSON text and sends it as a node message.
 */
#include "standin/plugin_answer.h"

#include <nlohmann/json.hpp>

#include "engine/scene/messages.h"

namespace standin {

void AnswerPlugin(const std::string& callbackId, const std::optional<std::string>& data,
                  const std::optional<std::string>& error) {
    using Json = nlohmann::ordered_json;
    // No text becomes null, which differs from an empty text.
    const auto value = [](const std::optional<std::string>& text) { return text ? Json(*text) : Json(); };
    const Json answer = {{"callbackId", callbackId}, {"data", value(data)}, {"error", value(error)}};
    // Invalid UTF-8 turns into replacement characters; by default dump would throw.
    engine::SendNodeMessage("PluginCallbackBridge", "InvokeCallback",
                            answer.dump(-1, ' ', false, Json::error_handler_t::replace));
}

}    // namespace standin
