/*
 * Writes the JSON members of the calls about goods, counts, performance, milestones, levels,
 * economy and payments. A writer that has preconditions tests them before its first Put, so a
 * refused call leaves the fragment untouched. Required members then go through json.Put, and
 * optional ones through PutIfSet, which leaves out what isn't set. Goods purchases and goods uses
 * share one body and add their own keys after it. The writers keep no state between calls; the
 * fragment passed in is all they change.
 */
#include "tracking/calls/TrackWriting.h"

namespace Vantor::Orvik::Services::Track::TrackUtils {

// The calls about counts, progress and money.

namespace {

// The shared part of WriteGoodsPurchase and WriteGoodsUse. A false answer means that nothing was
// written, and both callers must then stop before adding their own keys. Amounts and currencies
// are optional here, while WriteEconomy requires the first currency.
bool WriteGoods(JsonFragment& json, const GoodsArgs& args) {
    if (!Preconditions::True(HasText(args.GoodsName), "!string.IsNullOrEmpty(goodsName)")) return false;
    json.Put(Key::GoodsName, args.GoodsName);
    json.Put(Key::GoodsType, TrackEnums::StringValue(args.GoodsType));
    json.Put(Key::GoodsSubtype, TrackEnums::StringValue(args.GoodsSubtype));
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::Amount1, args.Amount1);
    PutIfSet(json, Key::TotalAmount, args.TotalAmount);
    PutIfSet(json, Key::Currency1, args.Currency1);
    PutIfSet(json, Key::Currency2, args.Currency2);
    PutIfSet(json, Key::Currency3, args.Currency3);
    PutIfSet(json, Key::Currency4, args.Currency4);
    PutIfSet(json, Key::CurrencyFlow, args.CurrencyFlow);
    PutIfSet(json, Key::Value1, args.Value1);
    PutIfSet(json, Key::Value2, args.Value2);
    PutIfSet(json, Key::Value3, args.Value3);
    PutIfSet(json, Key::Value4, args.Value4);
    PutIfSet(json, Key::PaidAmount, args.PaidAmount);
    PutIfSet(json, Key::PaidBalance, args.PaidBalance);
    PutIfSet(json, Key::FreeAmount, args.FreeAmount);
    PutIfSet(json, Key::FreeBalance, args.FreeBalance);
    PutIfSet(json, Key::SampleRate, args.SampleRate);
    WriteTaxonomy(json, args.Taxonomy);
    return true;
}

}    // namespace

bool WriteCount(JsonFragment& json, const CountArgs& args) {
    if (!Preconditions::True(HasText(args.Counter), "!string.IsNullOrEmpty(counter)")) return false;
    json.Put(Key::Counter, args.Counter);
    // The override time takes the place of the device time and goes out under the same key.
    // Without one the current time is used.
    WriteDeviceTime(json, args.OverrideFromTime);
    // A count without a value still carries the key, as an explicit null. PutIfSet would leave the
    // key out, as WritePerf does for the same key.
    if (args.Value) json.Put(Key::Value, *args.Value);
    else json.PutNull(Key::Value);
    PutIfSet(json, Key::Attribute, args.Attribute);
    PutIfSet(json, Key::SampleByUser, args.SampleByUser);
    PutIfSet(json, Key::SampleRate, args.SampleRate);
    PutIfSet(json, Key::OverrideAppId, args.OverrideAppId);
    WriteTaxonomy(json, args.Taxonomy);
    return true;
}

// Sends two lists as numbered members: the value at index i goes under the name at index i. With
// three strings and one number, the first three string names and the first number name are
// written, and the remaining names don't appear.
bool WriteCountDetail(JsonFragment& json, const CountDetailArgs& args) {
    MultiPreconditions checks;
    // These two limits also guard the loops below, which index the name tables by the position of
    // the value. A list exactly as long as its table still fits. Both checks run before the result
    // is asked for, so one call can fail on both.
    checks.True(args.StringValues.size() <= Key::StringNames.size(), "stringValues length should not exceed {0} if set",
                Key::StringNames.size());
    checks.True(args.NumberValues.size() <= Key::NumberNames.size(), "numberValues length should not exceed {0} if set",
                Key::NumberNames.size());
    if (!checks.IsSuccessful()) return false;
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::SampleByUser, args.SampleByUser);
    PutIfSet(json, Key::SampleRate, args.SampleRate);
    for (std::size_t i = 0; i < args.StringValues.size(); ++i) json.Put(Key::StringNames[i], args.StringValues[i]);
    for (std::size_t i = 0; i < args.NumberValues.size(); ++i) json.Put(Key::NumberNames[i], args.NumberValues[i]);
    return true;
}

// There is no precondition, so this answers true for any arguments. An unset value is left out
// without a null in its place.
bool WritePerf(JsonFragment& json, const PerfArgs& args) {
    WriteDeviceTime(json, args.ClientDeviceTs);
    json.Put(Key::Metric, TrackEnums::StringValue(args.Metric));
    PutIfSet(json, Key::Value, args.Value);
    PutIfSet(json, Key::SampleByUser, args.SampleByUser);
    PutIfSet(json, Key::SampleRate, args.SampleRate);
    WriteTaxonomy(json, args.Taxonomy);
    return true;
}

bool WriteMilestone(JsonFragment& json, const MilestoneArgs& args) {
    if (!Preconditions::True(HasText(args.Milestone), "!string.IsNullOrEmpty(milestone)")) return false;
    json.Put(Key::Milestone, args.Milestone);
    // The value has no check of its own, so a milestone of 0 is written like any other.
    json.Put(Key::Value, args.Value);
    WriteDeviceTime(json, args.ClientDeviceTs);
    return true;
}

bool WriteLevel(JsonFragment& json, const LevelArgs& args) {
    json.Put(Key::Level, args.Level);
    WriteDeviceTime(json, args.ClientDeviceTs);
    return true;
}

bool WriteGoodsPurchase(JsonFragment& json, const GoodsPurchaseArgs& args) {
    // The order matters: the goods part holds the only check, and writing the item code first
    // would leave a stray member behind when the goods name is empty.
    if (!WriteGoods(json, args.Goods)) return false;
    PutIfSet(json, Key::ItemCode, args.ItemCode);
    PutIfSet(json, Key::ImageUrl, args.ImageUrl);
    return true;
}

bool WriteGoodsUse(JsonFragment& json, const GoodsUseArgs& args) {
    if (!WriteGoods(json, args.Goods)) return false;
    PutIfSet(json, Key::UseType, args.UseType);
    return true;
}

// The first amount and currency are the required pair, and only the currency is checked. Amounts 2
// to 4 are independent of currencies 2 to 4: one may be set without the other, and no check
// compares them.
bool WriteEconomy(JsonFragment& json, const EconomyArgs& args) {
    if (!Preconditions::True(HasText(args.Currency1), "!string.IsNullOrEmpty(currency1)")) return false;
    json.Put(Key::Amount1, args.Amount1);
    json.Put(Key::Currency1, args.Currency1);
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::TotalAmount, args.TotalAmount);
    PutIfSet(json, Key::Currency2, args.Currency2);
    PutIfSet(json, Key::Currency3, args.Currency3);
    PutIfSet(json, Key::Currency4, args.Currency4);
    PutIfSet(json, Key::CurrencyFlow, args.CurrencyFlow);
    PutIfSet(json, Key::Amount2, args.Amount2);
    PutIfSet(json, Key::Amount3, args.Amount3);
    PutIfSet(json, Key::Amount4, args.Amount4);
    WriteTaxonomy(json, args.Taxonomy);
    return true;
}

bool WritePayment(JsonFragment& json, const PaymentArgs& args) {
    if (!Preconditions::True(HasText(args.Currency1), "!string.IsNullOrEmpty(currency1)")) return false;
    json.Put(Key::Amount1, args.Amount1);
    json.Put(Key::Currency1, args.Currency1);
    json.Put(Key::Provider, TrackEnums::StringValue(args.Provider));
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::TransId, args.TransId);
    PutIfSet(json, Key::Status, args.Status);
    // A payment sends only these two taxonomy levels, so it names them itself and doesn't call
    // WriteTaxonomy, which would look for five.
    PutIfSet(json, Key::Kingdom, args.Kingdom);
    PutIfSet(json, Key::Phylum, args.Phylum);
    PutIfSet(json, Key::Amount2, args.Amount2);
    return true;
}

}    // namespace Vantor::Orvik::Services::Track::TrackUtils
