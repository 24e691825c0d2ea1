/*
 * Builds the composite texts about the device by calling the base class's answers and reshaping
 * them.
 */
#include "server_link/models/KovelaDeviceInfo.h"

#include "core_runtime/util/TextOf.h"
#include "engine/base/format.h"
#include "engine/base/text.h"

namespace Tessaro {

std::string KovelaDeviceInfo::ConnectionType() const {
    return "NETWORK(" + DeviceInfoWrapper::ConnectionType() + "),CARRIER(" + CarrierName() + ")";
}

// Cuts the code at the first separator, then reduces it to two languages: "tr_TR" becomes "tr",
// "de-DE" becomes "de" and so "en".
std::string KovelaDeviceInfo::LocaleCode() const {
    std::string code = DeviceInfoWrapper::LocaleCode();
    if (code.empty()) return "tr";
    if (const auto end = code.find_first_of("_-"); end != std::string::npos)
        code = engine::ToLower(code.substr(0, end));
    return code == "tr" ? "tr" : "en";
}

int KovelaDeviceInfo::MajorOsVersion() const {
    const auto version = OperatingSystemVersion();
    return version ? version->Major : 0;
}

// Takes the locale from the base class, so the full code appears here, not the reduced one.
std::string KovelaDeviceInfo::ToString() const {
    return engine::Format("{0} {1} {2} {3} {4}", engine::EnumName(Platform()), DeviceInfoWrapper::LocaleCode(),
                          "Android", Vantor::Core::Util::TextOf(ClientId()), DeviceUniqueIdentifier());
}

}    // namespace Tessaro
