#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "engine/async/main_thread.h"

namespace engine {

// Calls a phone's native classes by name. On a desktop, C++ objects registered under those names answer:
//
//     auto fetcher = NewNative("com.example.Fetcher");
//     fetcher->Call("fetch", NativeProxy({{"onResult", [](std::string id, bool limited) { ... }}}));
//     int state = NativeClass("com.example.Fetcher")->Call<int>("state");
//
// From any thread; a call runs on the calling one.

// A missing class, method or field; arguments or a result of another kind.
struct BridgeError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class NativeObject;
using NativeLink = std::shared_ptr<NativeObject>;
using NativeValue = std::variant<std::monostate, bool, std::int32_t, std::int64_t, double, std::string, NativeLink,
                                 std::vector<std::string>>;
using NativeArguments = std::vector<NativeValue>;

template <class T> NativeValue ToNative(const T& value);      // an empty optional is "absent"
template <class T> T FromNative(const NativeValue& value);    // only std::optional takes "absent"

// A C++ function to be called by name. It checks the number and kinds of the arguments.
class NativeMethod {
public:
    template <class F>
        requires(!std::same_as<F, NativeMethod>)
    NativeMethod(F function) : _call(Wrap(std::function(std::move(function)))) {}
    NativeValue operator()(const NativeArguments& arguments) const { return _call(arguments); }

private:
    using Call = std::function<NativeValue(const NativeArguments&)>;
    static Call Wrap(Call raw) { return raw; }
    template <class R, class... A> static Call Wrap(std::function<R(A...)> function) {
        return [function = std::move(function)](const NativeArguments& arguments) {
            if (arguments.size() != sizeof...(A))
                throw BridgeError("takes " + std::to_string(sizeof...(A)) + " arguments");
            return [&]<std::size_t... I>(std::index_sequence<I...>) -> NativeValue {
                if constexpr (std::is_void_v<R>)
                    return function(FromNative<std::decay_t<A>>(arguments[I])...), NativeValue();
                else return ToNative(function(FromNative<std::decay_t<A>>(arguments[I])...));
            }(std::index_sequence_for<A...>());
        };
    }
    Call _call;
};

// Answers calls by name: a native object, a class with its static members, or a proxy of ours to be called back. Every
// one answers `hashCode`; one that offers `toString` can be read as a text.
class NativeObject {
public:
    using Methods = std::map<std::string, NativeMethod, std::less<>>;
    using Fields = std::map<std::string, NativeValue, std::less<>>;

    explicit NativeObject(Methods methods = {}, Fields fields = {})
        : methods(std::move(methods)), fields(std::move(fields)) {}
    virtual ~NativeObject() = default;
    NativeObject(const NativeObject&) = delete;

    template <class T = void, class... Args> T Call(std::string_view method, const Args&... arguments) const {
        const NativeValue result = CallAny(method, {ToNative(arguments)...});
        if constexpr (!std::is_void_v<T>) return FromNative<T>(result);
    }
    template <class T> T Get(std::string_view field) const { return FromNative<T>(GetAny(field)); }

    NativeValue CallAny(std::string_view method, const NativeArguments& arguments) const;
    NativeValue GetAny(std::string_view field) const;
    bool Offers(std::string_view method) const { return methods.find(method) != methods.end(); }

    // Filled before others see the object.
    Methods methods;
    Fields fields;

private:
    friend NativeLink MakeNative(std::string_view, const NativeArguments&);
    static std::int32_t NextHashCode();
    const std::int32_t _hashCode = NextHashCode();
    NativeLink _class;    // is asked for what the object itself lacks
};

void RegisterNative(const std::string& className, NativeLink type);    // null removes it

// Found by the whole name, or by its last part if it was registered so.
NativeLink NativeClass(std::string_view name);
bool HasNativeClass(std::string_view name);

// The method of a class that makes its objects.
inline constexpr const char* NativeConstructor = "<init>";
NativeLink MakeNative(std::string_view className, const NativeArguments& arguments);
template <class... Args> NativeLink NewNative(std::string_view className, const Args&... arguments) {
    return MakeNative(className, {ToNative(arguments)...});
}

inline NativeLink NativeProxy(NativeObject::Methods methods) {
    return std::make_shared<NativeObject>(std::move(methods));
}

// How a native object calls back: in a later frame, in order, on the main thread.
template <class... Args> void CallLater(NativeLink proxy, std::string method, const Args&... arguments) {
    mainThread.Post([proxy = std::move(proxy), method = std::move(method),
                     arguments = NativeArguments{ToNative(arguments)...}] { proxy->CallAny(method, arguments); });
}

namespace native {
template <class T> constexpr bool isOptional = false;
template <class T> constexpr bool isOptional<std::optional<T>> = true;
inline bool IsAbsent(const NativeValue& value) {
    const auto* link = std::get_if<NativeLink>(&value);
    return link ? !*link : std::holds_alternative<std::monostate>(value);
}
[[noreturn]] void FailKind(const NativeValue& value);
}    // namespace native

template <class T> NativeValue ToNative(const T& value) {
    if constexpr (native::isOptional<T>) return value ? ToNative(*value) : NativeValue();
    else if constexpr (std::convertible_to<T, std::string_view>) return std::string(std::string_view(value));
    else return value;
}

template <class T> T FromNative(const NativeValue& value) {
    if constexpr (std::same_as<T, NativeValue>) return value;
    else if constexpr (native::isOptional<T>) {
        if (native::IsAbsent(value)) return {};
        return FromNative<typename T::value_type>(value);
    } else if (!native::IsAbsent(value)) {
        if (const T* typed = std::get_if<T>(&value)) return *typed;
        if constexpr (std::same_as<T, std::string>)
            if (const auto* object = std::get_if<NativeLink>(&value); object && (*object)->Offers("toString"))
                return (*object)->template Call<std::string>("toString");
    }
    native::FailKind(value);
}

}    // namespace engine
