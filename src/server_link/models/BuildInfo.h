#pragma once
#include <optional>
#include <string>

#include "engine/json/json.h"
#include "payments/models/AndroidStore.h"
#include "server_link/models/DeviceType.h"
#include "web_api/models/Environment.h"

namespace Tessaro {

struct BuildData {
    static constexpr const char* ResourceName = "buildConfig";

    std::string BuildVersion, BuildNumber;
    static BuildData Read(const std::optional<std::string>& text);    // all empty when it can't be read
    int Number() const;                                               // 0 when BuildNumber is no number
    void Describe(engine::JsonFields& fields) {
        fields("BuildVersion", BuildVersion);
        fields("BuildNumber", BuildNumber);
    }
};

// Which build this is, and what it runs on.
class BuildInfo {
public:
    static constexpr const char *ClientOsTypeIos = "ios", *ClientOsTypeAndroid = "android", *ClientOsTypeWeb = "webgl";

    inline static Web::Environment Environment = Web::Environment::Dev;    // set at the start

    static const std::string& Version() { return Data().BuildVersion; }
    static int BuildNumber() { return Data().Number(); }
    static std::string VersionAndNumber();    // as "v1.2.3(45)"
    static std::string ClientOs() { return ClientOsTypeAndroid; }
    static std::string DeviceTypeStr() { return DeviceTypeExtensions::StrValue(GetPlatform()); }
    static ClientDeviceType GetPlatform() { return ClientDeviceType::Android; }
    static Vantor::Payments::IAP::AndroidStore GetAndroidStore() {
        return Vantor::Payments::IAP::AndroidStore::GooglePlay;
    }
    static bool IsMobilePlatform() { return true; }

private:
    static const BuildData& Data();    // read at the first look
};

}    // namespace Tessaro
