#include "tracking/model/TrackCall.h"

#include "core_runtime/results/MultiPreconditions.h"

namespace Vantor::Orvik::Services::Track {

JsonTrackCall::JsonTrackCall(std::shared_ptr<JsonFragment> json, std::string_view type, TrackCallTag tag) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNull(json, "json");
    checks.True(!type.empty(), "!string.IsNullOrEmpty(type)");
    if (!checks.IsSuccessful() || !checks.True(IsSerializedDataValid(json->ToString()), "serializedData is valid"))
        return;
    _json = std::move(json);
    _trackType = type;
    AddTag(tag);
}

JsonTrackCall::JsonTrackCall(std::shared_ptr<JsonFragment> json, std::string_view type, std::string_view batchUuid,
                             std::int32_t batchIndex, TrackCallTag tag)
    : JsonTrackCall(std::move(json), type, tag) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNullOrEmpty(batchUuid, "batchUuid");
    checks.True(batchIndex >= 0, "batchIndex >= 0");
    if (!checks.IsSuccessful()) return;
    BatchUuid = batchUuid;
    BatchIndex = batchIndex;
}

}    // namespace Vantor::Orvik::Services::Track
