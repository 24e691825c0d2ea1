#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>

namespace engine {
class NativeObject;
}

namespace Vantor::Ads::Engine::NativeInterface {

// An object of the native SDK, with the hash by which the SDK's messages name it.
struct NativeHandle {
    static const NativeHandle Zero;

    NativeHandle() = default;
    explicit NativeHandle(std::shared_ptr<engine::NativeObject> object);
    // Has only the hash, to find the object in a WeakReferenceMap. Null when the text is no 32-bit number.
    static std::optional<NativeHandle> CreateWithNativeMessage(std::string_view text);

    bool Equals(const NativeHandle& other) const { return hash == other.hash; }    // as WeakReferenceMap compares
    bool operator==(const NativeHandle& other) const { return NativeObject == other.NativeObject; }

    std::shared_ptr<engine::NativeObject> NativeObject;
    std::int32_t hash = 0;
};

inline const NativeHandle NativeHandle::Zero;

}    // namespace Vantor::Ads::Engine::NativeInterface

namespace Vantor::Ads::Engine {
using NativeInterface::NativeHandle;
}
