#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "standin/web/web_messages.h"

namespace standin {

// Turns the bytes of an HTTP request into those of its answer: none while the request isn't whole. Broken and too long
// requests are refused without a call of the handler.
std::optional<std::string> AnswerHttp(std::string_view request,
                                      const std::function<WebAnswer(const WebRequest&)>& handler);

}    // namespace standin
