/*
 * Checks the filling of numbered places, the refusal of bad formats and the text given to nested
 * values.
 */
#include "engine/base/format.h"

#include <gtest/gtest.h>

#include "engine/base/errors.h"

namespace engine {

TEST(Format, FillsPlaces) {
    EXPECT_EQ(Format("{1} {0} {1}", "a", 2), "2 a 2");
    // Doubled braces stand for one: the first three are a literal brace and the start of a place.
    EXPECT_EQ(Format("{{{0}}} }}{{", "a"), "{a} }{");
    EXPECT_EQ(Format(Culture::TrTr(), "{0:N0} {1:0.##} {2}", 1234567, 1.256, 0.5), "1.234.567 1,26 0,5");
    EXPECT_EQ(Format("\\u{0:x4}", 0xE9), "\\u00e9");
    EXPECT_EQ(Format("[{0}]{1}{2}{3}", nullptr, true, u'ğ', Decimal::Parse("1.50")), "[]Trueğ1.50");
    EXPECT_EQ(Format("{0:yyyy-MM-dd} {1:hh\\:mm}", DateTime(2026, 1, 2), TimeSpan::FromMinutes(65)),
              "2026-01-02 01:05");
    // Text that was filled in is not searched for places again.
    EXPECT_EQ(Format("{0}", "{0} {9}"), "{0} {9}");
}

TEST(Format, RefusesWhatItCannotFill) {
    const std::vector<Value> one{1};
    // One value is given, so {1} is out of range. Widths such as {0,5} are not supported, and an
    // index too large for an integer is refused as well.
    for (const char* format :
         {"{1}", "{", "}", "{0", "{}", "{a}", "{-1}", "{0,5}", "a } b", "{0:Q}", "{99999999999999999999}"}) {
        EXPECT_THROW(Format(format, 1), FormatError) << format;
        EXPECT_EQ(FormatValuesOrRaw(Culture::Invariant(), format, one), format);
    }
    // Without values the text is not treated as a format at all, so even doubled braces stay.
    EXPECT_EQ(FormatValuesOrRaw(Culture::Invariant(), "{{as it is}}", {}), "{{as it is}}");
}

TEST(Format, ShowsWhatIsInsideParsedData) {
    const Value value =
        ValueList{std::int64_t{1}, 2.5, "a", nullptr, ValueList{true, ValueMap()}, ValueMap{{"k", 1}, {"l", nullptr}}};
    EXPECT_EQ(ValueText(value), "[ 1, 2.5, a, null, [ True, {  } ], { k = 1, l = null } ]");
    EXPECT_EQ(ValueText(Value::Object(std::make_exception_ptr(FormatError("bad text")))),
              "engine.FormatError: bad text");
}

}    // namespace engine
