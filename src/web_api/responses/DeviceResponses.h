#pragma once
#include <optional>
#include <string>

#include "engine/json/json.h"

namespace Tessaro {

struct ForcedUpdateResponse {
    bool IsUpdateRequired = false;
    void Describe(engine::JsonFields& fields) { fields("update_required", IsUpdateRequired); }
};

struct GetDeviceIdByIdfaResponse {
    struct Ids {
        std::optional<std::string> Idfa, DeviceId;
        void Describe(engine::JsonFields& fields) {
            fields("idfa", Idfa);
            fields("device_id", DeviceId);
        }
    };
    std::optional<Ids> Data;
    std::string Error;

    bool IsSuccess() const { return Error.empty() && DeviceId(); }
    std::optional<std::string> DeviceId() const { return Data ? Data->DeviceId : std::nullopt; }
    std::optional<std::string> Idfa() const { return Data ? Data->Idfa : std::nullopt; }
    void Describe(engine::JsonFields& fields) {
        fields("data", Data);
        fields("error", Error);
    }
};

struct SaveIdfaResponse {
    bool Success = false;
    void Describe(engine::JsonFields& fields) { fields("success", Success); }
};

struct CloudDeviceIdResult {
    std::optional<std::string> Date, VendorId;
    void Describe(engine::JsonFields& fields) {
        fields("date", Date);
        fields("vendorId", VendorId);
    }
};

}    // namespace Tessaro
