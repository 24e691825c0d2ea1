#include "web_api/http/WebLogMask.h"

#include <algorithm>
#include <array>
#include <string_view>
#include <vector>

#include "engine/assets/deployment.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/base/value.h"
#include "engine/json/json.h"

namespace Tessaro {

// "token" covers the header, "web_token", "keshtoken", "access_token", "purchaseToken" and their like. The device's id
// signs its guest in.
static bool IsSecretKey(std::string_view key) {
    constexpr std::array<std::string_view, 4> names{"hash", "signed_request", "device_id", "email"};
    const std::string name = engine::ToLower(key);
    return name.ends_with("token") || std::ranges::find(names, name) != names.end();
}

static engine::Value WithoutSecrets(const engine::Value& value);

static engine::Value MemberWithoutSecrets(const std::string& key, const engine::Value& value) {
    if (IsSecretKey(key)) return WebLogMask::Mask;
    if (value.Text() && key == "ticket") return WebLogMask::Mask;                 // a partner's coupon
    if (value.Text() && key == "json") return WebLogMask::Json(*value.Text());    // the receipt of a purchase
    if (value.Text() && key.ends_with("upload_url")) return WebLogMask::UploadAddress(*value.Text());
    return WithoutSecrets(value);
}

static engine::Value WithoutSecrets(const engine::Value& value) {
    if (const auto members = value.Map()) {
        engine::ValueMap masked;
        for (const auto& [key, member] : *members) masked.Set(key, MemberWithoutSecrets(key, member));
        return masked;
    }
    if (const auto items = value.List()) {
        engine::ValueList masked;
        for (const engine::Value& item : *items) masked.push_back(WithoutSecrets(item));
        return masked;
    }
    return value;
}

std::string WebLogMask::Json(const std::string& text) {
    if (text.empty()) return text;
    try {
        return engine::WriteJson(WithoutSecrets(engine::ReadJson<engine::Value>(text)));
    } catch (const engine::FormatError&) { return engine::Format("({0} bytes that are no JSON)", text.size()); }
}

std::string WebLogMask::Address(const std::string& url) {
    const std::size_t mark = url.find('?');
    std::string path = url.substr(0, mark);
    if (const std::string token = engine::DeploymentValue("LogCollectorToken"); !token.empty())
        path = engine::Replace(path, token, Mask);
    if (mark == std::string::npos) return path;

    std::vector<std::string> pairs = engine::Split(url.substr(mark + 1), "&");
    for (std::string& pair : pairs)
        if (const std::string key = pair.substr(0, pair.find('=')); IsSecretKey(key) || key == "code")    // of a coupon
            pair = key + "=" + Mask;
    return path + "?" + engine::Join(pairs, "&");
}

std::string WebLogMask::UploadAddress(const std::string& url) {
    const std::size_t mark = url.find('?');
    return mark == std::string::npos ? url : url.substr(0, mark + 1) + Mask;
}

}    // namespace Tessaro
