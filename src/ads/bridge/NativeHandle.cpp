/*
 * Makes handles either from a live native object or from a message's text, which gives a hash
 * without an object.
 */
#include "ads/bridge/NativeHandle.h"

#include "engine/base/number_text.h"
#include "engine/device/bridge.h"

namespace Vantor::Ads::Engine::NativeInterface {

// NativeObject is declared before hash, so it is already filled when the hash is read from it.
NativeHandle::NativeHandle(std::shared_ptr<engine::NativeObject> object)
    : NativeObject(std::move(object)), hash(NativeObject ? NativeObject->Call<std::int32_t>("hashCode") : 0) {}

std::optional<NativeHandle> NativeHandle::CreateWithNativeMessage(std::string_view text) {
    NativeHandle key;
    if (!engine::TryParseNumber(text, engine::NumberStyle::Whole, key.hash)) return {};
    return key;
}

}    // namespace Vantor::Ads::Engine::NativeInterface
