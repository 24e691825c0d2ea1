#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "core_runtime/dispatch/ThreadDispatcherBase.h"

namespace Vantor::Orvik::Services::Common {

enum class VantorServicesEnvironment : std::int32_t { Production, Staging, Internal, GlobalAccelerator };

// How the client reaches Vantor's backend. It doesn't change once a client has it.
struct ServicesSettings {
    static constexpr std::uint32_t DefaultMinimumCompressionLength = 512;
    struct Builder;

    ServicesSettings() = default;
    // A negative time-out is reported, and leaves the settings empty.
    ServicesSettings(std::string vantorAppId, std::string serviceUrl, float serviceTimeout,
                     std::optional<std::uint32_t> minimumCompressionLength,
                     Common::VantorServicesEnvironment vantorServicesEnvironment);

    float ServiceTimeout() const { return static_cast<float>(ServiceTimeoutTimeSpan.TotalSeconds()); }

    std::string VantorAppId;
    std::string VantorServiceUrl;                                                               // ends with "/"
    engine::TimeSpan ServiceTimeoutTimeSpan;                                                    // zero: no timeout
    std::shared_ptr<Core::Util::ThreadDispatcherBase> ThreadDispatcher;                         // delivers time-outs
    std::optional<std::uint32_t> MinimumCompressionLength = DefaultMinimumCompressionLength;    // null: no compression
    Common::VantorServicesEnvironment VantorServicesEnvironment = Common::VantorServicesEnvironment::Production;
    bool AllowNullHttpResponses = false;    // a reply without text is a success
};

struct ServicesSettings::Builder : ServicesSettings {
    static constexpr int DefaultTimeoutSeconds = 10;

    Builder() { ServiceTimeoutTimeSpan = engine::TimeSpan::FromSeconds(DefaultTimeoutSeconds); }
    explicit Builder(const ServicesSettings& settings) : ServicesSettings(settings) { AllowNullHttpResponses = false; }

    // An empty URL becomes the environment's. Invalid settings are reported, but built.
    std::shared_ptr<ServicesSettings> Build() const;

    bool AllowCustomServiceUrl = false;    // states the intent only: a set address is always kept
};

}    // namespace Vantor::Orvik::Services::Common
