/*
 * Ends an ad object's tie to its native object, and finds the ad that a message names by the hash
 * in its first field.
 */
#include "ads/formats/AdObject.h"

#include "ads/bridge/Logger.h"
#include "engine/base/format.h"

namespace Vantor::Ads::Engine {

AdObject::~AdObject() {
    if (!_disposed)
        Logger::LogWarning(
            engine::Format("Dispose() has not been called.  This {0} object is leaking.", _kind.className));
}

void AdObject::Dispose() {
    // The flag is set before the handle is tested, so an ad without a native object also counts as
    // disposed and its destructor stays quiet.
    if (std::exchange(_disposed, true) || _handle == NativeHandle::Zero) return;
    _kind.destroy(_handle);
    _kind.existing.Remove(_handle);
}

std::shared_ptr<AdObject> AdObject::FindObject(const Kind& kind, const Fields& fields, const char* nameInWarning) {
    const auto key = fields.empty() ? std::nullopt : NativeHandle::CreateWithNativeMessage(fields.front());
    if (!key) return nullptr;
    const auto object = kind.existing.Get(*key);
    if (!object && nameInWarning)
        Logger::LogWarning(engine::Format("RaiseEventForNativeMessage() {0} handle not found.", nameInWarning));
    return object;
}

}    // namespace Vantor::Ads::Engine
