/*
 * Finds native classes by name in a registry shared by all threads, makes their objects and
 * answers calls on them. An object looks among its own members first and then asks its class; what
 * neither has ends in a BridgeError.
 */
#include "engine/device/bridge.h"

#include <atomic>
#include <mutex>

namespace engine {
namespace {

// Guards the map alone; calls to the classes run without the lock.
struct {
    std::mutex mutex;
    NativeObject::Fields classes;
} registry;

}    // namespace

namespace native {

void FailKind(const NativeValue& value) {
    // In the order of NativeValue's alternatives, as index() picks the text. A null link counts as
    // "nothing".
    static constexpr const char* kinds[] = {"nothing",  "a flag", "a whole number", "a long whole number",
                                            "a number", "a text", "an object",      "texts"};
    throw BridgeError(std::string("of another kind: ") + kinds[native::IsAbsent(value) ? 0 : value.index()]);
}

}    // namespace native

// All different until 2^32 objects were made, and as likely below zero as above.
std::int32_t NativeObject::NextHashCode() {
    // Multiplying by an odd number is one-to-one modulo 2^32, so different counts give different
    // codes.
    static std::atomic<std::uint32_t> count = 0;
    return static_cast<std::int32_t>(++count * 0x9E3779B9u);
}

NativeValue NativeObject::CallAny(std::string_view method, const NativeArguments& arguments) const {
    const auto found = methods.find(method);
    if (found == methods.end()) {
        // Comes before the class is asked, which would answer with its own code.
        if (method == "hashCode") return _hashCode;
        if (_class) return _class->CallAny(method, arguments);
        throw BridgeError("no native method " + std::string(method));
    }
    try {
        return found->second(arguments);
    } catch (const BridgeError& error) { throw BridgeError(std::string(method) + ": " + error.what()); }
}

NativeValue NativeObject::GetAny(std::string_view field) const {
    const auto found = fields.find(field);
    if (found != fields.end()) return found->second;
    if (_class) return _class->GetAny(field);
    throw BridgeError("no native field " + std::string(field));
}

void RegisterNative(const std::string& className, NativeLink type) {
    std::lock_guard lock(registry.mutex);
    if (type) registry.classes.insert_or_assign(className, std::move(type));
    else registry.classes.erase(className);
}

static NativeLink FindNativeClass(std::string_view name) {
    std::lock_guard lock(registry.mutex);
    auto found = registry.classes.find(name);
    // "com.example.Fetcher" is tried whole, then as "Fetcher". The returned link keeps the class
    // alive even if it is removed meanwhile.
    if (found == registry.classes.end()) found = registry.classes.find(name.substr(name.rfind('.') + 1));
    return found == registry.classes.end() ? nullptr : std::get<NativeLink>(found->second);
}

bool HasNativeClass(std::string_view name) { return FindNativeClass(name) != nullptr; }

NativeLink NativeClass(std::string_view name) {
    if (NativeLink found = FindNativeClass(name)) return found;
    throw BridgeError("no native class " + std::string(name));
}

NativeLink MakeNative(std::string_view className, const NativeArguments& arguments) {
    const NativeLink type = NativeClass(className);
    // The constructor must return an object; an absent one throws.
    const NativeLink object = FromNative<NativeLink>(type->CallAny(NativeConstructor, arguments));
    // Set only now, so inside its constructor a new object can't yet fall back on the class.
    object->_class = type;
    return object;
}

}    // namespace engine
