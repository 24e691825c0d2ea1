#pragma once
#include <compare>
#include <functional>
#include <utility>
#include <variant>
#include <vector>

#include "core_runtime/util/TextOf.h"

namespace Vantor::Core::Util {

// A value that may be missing. An empty one reads as the default of T, and equals an option that holds the default.
template <class T> class Option {
public:
    Option() = default;
    Option(bool isSet, T value) : _isSet(isSet), _value(std::move(value)) {}
    static Option Some(T value) { return Option(true, std::move(value)); }
    static Option None() { return {}; }
    static Option Create(T value) { return IsAbsent(value) ? None() : Some(std::move(value)); }

    bool IsSet() const { return _isSet; }
    bool IsEmpty() const { return !_isSet; }
    const T& Value() const { return _value; }
    const T& ValueOrDefault() const { return _value; }
    T ValueOrElse(T fallback) const { return _isSet ? _value : std::move(fallback); }

    template <std::predicate<const T&> Predicate> bool Exists(Predicate&& predicate) const {
        return _isSet && predicate(_value);
    }
    template <std::predicate<const T&> Predicate> bool Contains(Predicate&& predicate) const {
        return Exists(predicate);
    }
    bool Contains(const T& expected) const { return _isSet && _value == expected; }
    template <class Predicate> Option Filter(Predicate&& predicate) const { return Exists(predicate) ? *this : None(); }
    template <class Mapper> auto Map(Mapper&& mapper) const {
        using Mapped = Option<std::decay_t<decltype(mapper(_value))>>;
        return _isSet ? Mapped::Some(mapper(_value)) : Mapped();
    }
    template <class Mapper> auto FlatMap(Mapper&& mapper) const {
        return _isSet ? mapper(_value) : decltype(mapper(_value))();
    }
    template <class Dictionary> auto FlatLookup(const Dictionary& dictionary) const {
        using Found = Option<typename Dictionary::mapped_type>;
        if (!_isSet) return Found();
        const auto entry = dictionary.find(_value);
        return entry == dictionary.end() ? Found() : Found::Some(entry->second);
    }

    const T* begin() const { return &_value; }
    const T* end() const { return &_value + _isSet; }

    std::string ToString() const { return _isSet ? "Some(" + TextOf(_value) + ")" : "None"; }
    friend bool operator==(const Option& a, const Option& b) { return a._value == b._value; }

private:
    bool _isSet = false;
    T _value{};
};

namespace OptionExtensions {

template <class Options> auto Flatten(const Options& options) {
    std::vector<std::decay_t<decltype(options.begin()->Value())>> values;
    for (const auto& option : options) values.insert(values.end(), option.begin(), option.end());
    return values;
}

// Over pairs of a key and an option, such as a map has.
template <class Pairs> auto FlattenValues(const Pairs& pairs) {
    using Key = std::decay_t<decltype(pairs.begin()->first)>;
    std::vector<std::pair<Key, std::decay_t<decltype(pairs.begin()->second.Value())>>> values;
    for (const auto& [key, option] : pairs)
        if (option.IsSet()) values.emplace_back(key, option.Value());
    return values;
}

template <class Collection> auto FirstOption(const Collection& collection) {
    using First = Option<std::decay_t<decltype(*collection.begin())>>;
    return collection.begin() == collection.end() ? First() : First::Create(*collection.begin());
}

}    // namespace OptionExtensions

// A value of one of two types.
template <class L, class R> class Either {
public:
    Either(L value) : _value(std::in_place_index<0>, std::move(value)) {}
    Either(R value)
        requires(!std::same_as<L, R>)
        : _value(std::in_place_index<1>, std::move(value)) {}
    static Either Left(L value) { return Either(std::in_place_index<0>, std::move(value)); }
    static Either Right(R value) { return Either(std::in_place_index<1>, std::move(value)); }

    // Calls the function of the side that is set, and returns its result.
    template <class OnLeft, class OnRight> decltype(auto) Match(OnLeft&& onLeft, OnRight&& onRight) const {
        return _value.index() == 0 ? onLeft(std::get<0>(_value)) : onRight(std::get<1>(_value));
    }

    std::string ToString() const {
        return Match([](const L& value) { return "Either(Left(" + TextOf(value) + "))"; },
                     [](const R& value) { return "Either(Right(" + TextOf(value) + "))"; });
    }
    friend bool operator==(const Either&, const Either&) = default;

private:
    template <std::size_t Side, class T>
    Either(std::in_place_index_t<Side> side, T value) : _value(side, std::move(value)) {}

    std::variant<L, R> _value;
};

// The type with one value, for results without any.
struct Unit {
    std::string ToString() const { return "()"; }
    friend auto operator<=>(Unit, Unit) = default;
};

}    // namespace Vantor::Core::Util

template <class T> struct std::hash<Vantor::Core::Util::Option<T>> {
    std::size_t operator()(const Vantor::Core::Util::Option<T>& option) const { return std::hash<T>()(option.Value()); }
};
template <class L, class R> struct std::hash<Vantor::Core::Util::Either<L, R>> {
    std::size_t operator()(const Vantor::Core::Util::Either<L, R>& either) const {
        return either.Match(std::hash<L>(), std::hash<R>());
    }
};
template <> struct std::hash<Vantor::Core::Util::Unit> {
    std::size_t operator()(Vantor::Core::Util::Unit) const { return 0; }
};
