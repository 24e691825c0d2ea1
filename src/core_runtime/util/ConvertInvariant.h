#pragma once
#include <cstdint>
#include <string>

#include "core_runtime/util/TextOf.h"
#include "engine/base/value.h"

// Converts between types, the same on every device: "." before the decimals, "," between thousands. A floating number
// goes to the nearest whole one, halves to the even neighbour. A null value gives zero, false, the empty text or the
// first date. What can't be converted throws engine::FormatError (a text of another form), OverflowError (out of range)
// or CastError (nothing in common).
namespace Vantor::Core::Util::ConvertInvariant {

// T: bool, the 8- to 64-bit whole numbers, float, double, engine::Decimal, char16_t, engine::DateTime.
template <class T> T To(const engine::Value& value);

inline bool ToBoolean(const engine::Value& value) { return To<bool>(value); }
inline std::uint8_t ToByte(const engine::Value& value) { return To<std::uint8_t>(value); }
inline std::int8_t ToSByte(const engine::Value& value) { return To<std::int8_t>(value); }
inline std::int16_t ToInt16(const engine::Value& value) { return To<std::int16_t>(value); }
inline std::uint16_t ToUInt16(const engine::Value& value) { return To<std::uint16_t>(value); }
inline std::int32_t ToInt32(const engine::Value& value) { return To<std::int32_t>(value); }
inline std::uint32_t ToUInt32(const engine::Value& value) { return To<std::uint32_t>(value); }
inline std::int64_t ToInt64(const engine::Value& value) { return To<std::int64_t>(value); }
inline std::uint64_t ToUInt64(const engine::Value& value) { return To<std::uint64_t>(value); }
inline float ToSingle(const engine::Value& value) { return To<float>(value); }
inline double ToDouble(const engine::Value& value) { return To<double>(value); }
inline engine::Decimal ToDecimal(const engine::Value& value) { return To<engine::Decimal>(value); }
inline char16_t ToChar(const engine::Value& value) { return To<char16_t>(value); }
inline engine::DateTime ToDateTime(const engine::Value& value) { return To<engine::DateTime>(value); }
template <Textual T> std::string ToString(const T& value) { return TextOf(value); }

}    // namespace Vantor::Core::Util::ConvertInvariant
