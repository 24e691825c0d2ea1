#pragma once
#include <optional>
#include <string>

namespace standin {

// What a phone's plug-in sends back for the callback registered under this id, early in the next frame. Any thread.
void AnswerPlugin(const std::string& callbackId, const std::optional<std::string>& data,
                  const std::optional<std::string>& error = {});

}    // namespace standin
