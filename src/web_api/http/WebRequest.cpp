#include "web_api/http/WebRequest.h"

#include <stdexcept>
#include <utility>

#include "engine/base/format.h"
#include "engine/json/json.h"
#include "server_link/models/BuildInfo.h"

namespace Tessaro {

void WebRequest::AddParameter(std::string key, engine::Value value) {
    if (_parameters.Has(key)) throw std::invalid_argument("The request has the parameter " + key + " already");
    _parameters.Set(std::move(key), std::move(value));
}

engine::ValueMap WebRequest::WithCommonKeys() const {
    engine::ValueMap parameters = _parameters;
    if (!parameters.Has("engine")) parameters.Set("engine", 1);
    if (!parameters.Has("client_os")) parameters.Set("client_os", BuildInfo::ClientOs());
    return parameters;
}

std::string WebRequest::ToJsonString() const { return engine::WriteJson(WithCommonKeys()); }

WebUrlBuilder::Parameters WebRequest::GetParameters() const {
    WebUrlBuilder::Parameters texts;
    for (const auto& [key, value] : WithCommonKeys()) {
        const bool* flag = value.As<bool>();
        texts.emplace_back(key, flag ? (*flag ? "true" : "false") : engine::ValueText(value));
    }
    return texts;
}

}    // namespace Tessaro
