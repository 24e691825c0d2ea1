#pragma once
#include <optional>
#include <string>

namespace standin {

// Answers the callback registered under this id as a phone's plug-in does, early in the next frame. Any thread.
void AnswerPlugin(const std::string& callbackId, const std::optional<std::string>& data,
                  const std::optional<std::string>& error = {});

}    // namespace standin
