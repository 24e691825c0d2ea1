/*
 * Gives each API family a record type whose setters fix the key and the kind of value at compile
 * time. A row expands to a setter that calls the Store method of its kind, so values land in the
 * field map of the base and the structs add no data members. The constructors pass the event name
 * and version up, and all of them except the one for social events let the base stamp the device
 * time. Callers set fields in any order, the last value for a key wins, and ToTrackEvent converts
 * the result.
 */
#pragma once
#include "tracking/events/TelvoApiRecord.h"

// The schema of the ten API families: property, kind of field, wire key.
namespace Vantor::Orvik::Services::Track {

// The fields that every family has.
struct TelvoStandardFields : TelvoApiRecord {
    // A row in a derived struct with the same name would hide the setter declared here, but both
    // would still write to the same map if their keys were equal.
    TELVO_FIELD(AppLoadId, Number, "appLoadId");
    TELVO_FIELD(ClientId, Number, "clientId");
    // An empty text counts as left out for both overrides, so passing one clears a value set
    // earlier.
    TELVO_FIELD(OverrideAppId, NonEmptyText, "overrideAppId");
    TELVO_FIELD(OverrideSnid, NonEmptyText, "overrideSnid");

protected:
    using TelvoApiRecord::TelvoApiRecord;
};

// The base constructor has already stored a device time when the first setter runs.
// SetClientDeviceTs replaces that stamp, which is the way to report a count that happened earlier.
struct TelvoCount : TelvoStandardFields {
    TelvoCount(std::string_view name, std::string_view version) : TelvoStandardFields(name, version) {}
    // The kind decides what an empty text means. An empty attribute is kept and sent, while an
    // empty counter below is treated as absent.
    TELVO_FIELD(Attribute, AnyText, "attribute");
    TELVO_FIELD(Class, AnyText, "class");
    TELVO_FIELD(ClientDeviceTs, Number, "clientDeviceTs");
    TELVO_FIELD(Counter, NonEmptyText, "counter");
    TELVO_FIELD(Family, AnyText, "family");
    TELVO_FIELD(Genus, AnyText, "genus");
    TELVO_FIELD(Kingdom, AnyText, "kingdom");
    TELVO_FIELD(Phylum, AnyText, "phylum");
    TELVO_FIELD(PlayerId, Number, "playerId");
    // Values are whole numbers. An argument of 2.9 would convert to 2 on its way into the
    // optional.
    TELVO_FIELD(Value, Number, "value");
};

// The numbered fields are independent keys, so a caller may set the third string and leave the
// first two out. WriteCountDetail differs there: it fills its names from the first one on, without
// gaps.
struct TelvoCountdetail : TelvoStandardFields {
    TelvoCountdetail(std::string_view name, std::string_view version) : TelvoStandardFields(name, version) {}
    TELVO_FIELD(ClientDeviceTs, Number, "clientDeviceTs");
    // The number in the setter name and the one in the key must agree. A mismatch would still
    // compile, and two setters with one key would overwrite each other.
    TELVO_FIELD(Number1, Number, "number1");
    TELVO_FIELD(Number2, Number, "number2");
    TELVO_FIELD(Number3, Number, "number3");
    TELVO_FIELD(Number4, Number, "number4");
    TELVO_FIELD(Number5, Number, "number5");
    TELVO_FIELD(Number6, Number, "number6");
    TELVO_FIELD(Number7, Number, "number7");
    TELVO_FIELD(Number8, Number, "number8");
    TELVO_FIELD(PlayerId, Number, "playerId");
    TELVO_FIELD(String1, NonEmptyText, "string1");
    TELVO_FIELD(String2, NonEmptyText, "string2");
    TELVO_FIELD(String3, NonEmptyText, "string3");
    TELVO_FIELD(String4, NonEmptyText, "string4");
    TELVO_FIELD(String5, NonEmptyText, "string5");
    TELVO_FIELD(String6, NonEmptyText, "string6");
    TELVO_FIELD(String7, NonEmptyText, "string7");
    TELVO_FIELD(String8, NonEmptyText, "string8");
};

// The four values don't share a kind: the first is a text that may be empty, the second and third
// are whole numbers, and the fourth is a text that is dropped when empty.
struct TelvoAssociate : TelvoStandardFields {
    TelvoAssociate(std::string_view name, std::string_view version) : TelvoStandardFields(name, version) {}
    TELVO_FIELD(Attribute, NonEmptyText, "attribute");
    TELVO_FIELD(Class, AnyText, "class");
    TELVO_FIELD(ClientDeviceTs, Number, "clientDeviceTs");
    // The family is dropped when empty, while the other four taxonomy levels of this record keep
    // an empty text.
    TELVO_FIELD(Family, NonEmptyText, "family");
    TELVO_FIELD(Genus, AnyText, "genus");
    TELVO_FIELD(Kingdom, AnyText, "kingdom");
    TELVO_FIELD(Phylum, AnyText, "phylum");
    TELVO_FIELD(PlayerId, Number, "playerId");
    TELVO_FIELD(Value1, AnyText, "value1");
    TELVO_FIELD(Value2, Number, "value2");
    TELVO_FIELD(Value3, Number, "value3");
    TELVO_FIELD(Value4, NonEmptyText, "value4");
};

// The setters only store. The limit on the length of the education and the formatting of the birth
// date that WriteDemographic applies are not repeated here, so the caller supplies finished
// values.
struct TelvoDemographic : TelvoStandardFields {
    TelvoDemographic(std::string_view name, std::string_view version) : TelvoStandardFields(name, version) {}
    TELVO_FIELD(Age, Number, "age");
    TELVO_FIELD(AgeMax, Number, "ageMax");
    TELVO_FIELD(AgeMin, Number, "ageMin");
    // The date is a plain text at this level and is stored exactly as it is passed in.
    TELVO_FIELD(BirthDate, NonEmptyText, "birthDate");
    TELVO_FIELD(Channel, NonEmptyText, "channel");
    TELVO_FIELD(City, AnyText, "city");
    TELVO_FIELD(ClientDeviceTs, Number, "clientDeviceTs");
    TELVO_FIELD(Country, NonEmptyText, "country");
    TELVO_FIELD(Education, NonEmptyText, "education");
    TELVO_FIELD(Email, NonEmptyText, "email");
    TELVO_FIELD(EmailStatus, NonEmptyText, "emailStatus");
    // Empty first and last names are sent as empty texts, but an empty user name is left out.
    TELVO_FIELD(FirstName, AnyText, "firstName");
    TELVO_FIELD(Gender, NonEmptyText, "gender");
    TELVO_FIELD(IP, NonEmptyText, "ip");
    TELVO_FIELD(IpCountry, NonEmptyText, "ipCountry");
    TELVO_FIELD(LastName, AnyText, "lastName");
    TELVO_FIELD(Locale, NonEmptyText, "locale");
    // These two rows are separate from AgeMax and AgeMin above, because their keys are spelled
    // differently. Setting one pair doesn't set the other, and both can be in the same event.
    TELVO_FIELD(MaxAge, Number, "max_age");
    TELVO_FIELD(MinAge, Number, "min_age");
    TELVO_FIELD(Phone, NonEmptyText, "phone");
    TELVO_FIELD(PictureUrl, NonEmptyText, "pictureUrl");
    TELVO_FIELD(PlayerId, Number, "playerId");
    TELVO_FIELD(State, NonEmptyText, "state");
    TELVO_FIELD(Timezone, NonEmptyText, "timezone");
    TELVO_FIELD(UserName, NonEmptyText, "userName");
    TELVO_FIELD(Zip, NonEmptyText, "zip");
};

// Amounts are whole numbers here, while TelvoPayment stores the keys amount1 and amount2 as real
// numbers. Moving code from one record to the other can therefore drop fractions: 4.99 would
// become 4.
struct TelvoEconomy : TelvoStandardFields {
    TelvoEconomy(std::string_view name, std::string_view version) : TelvoStandardFields(name, version) {}
    TELVO_FIELD(Amount1, Number, "amount1");
    TELVO_FIELD(Amount2, Number, "amount2");
    TELVO_FIELD(Amount3, Number, "amount3");
    TELVO_FIELD(Amount4, Number, "amount4");
    TELVO_FIELD(Class, AnyText, "class");
    TELVO_FIELD(ClientDeviceTs, Number, "clientDeviceTs");
    // The four currencies keep an empty text. The flow, the family, the genus and the subdivision
    // are dropped when empty.
    TELVO_FIELD(Currency1, AnyText, "currency1");
    TELVO_FIELD(Currency2, AnyText, "currency2");
    TELVO_FIELD(Currency3, AnyText, "currency3");
    TELVO_FIELD(Currency4, AnyText, "currency4");
    TELVO_FIELD(CurrencyFlow, NonEmptyText, "currencyFlow");
    TELVO_FIELD(Family, NonEmptyText, "family");
    TELVO_FIELD(Genus, NonEmptyText, "genus");
    TELVO_FIELD(Kingdom, AnyText, "kingdom");
    TELVO_FIELD(Phylum, AnyText, "phylum");
    TELVO_FIELD(PlayerId, Number, "playerId");
    TELVO_FIELD(Subdivision, NonEmptyText, "subdivision");
    TELVO_FIELD(TotalAmount, Number, "totalAmount");
};

// Carries the source of the install in several independent fields. No setter checks that a send
// key, a player id or a uid is present, so an install with none of them converts as well.
struct TelvoInstall : TelvoStandardFields {
    TelvoInstall(std::string_view name, std::string_view version) : TelvoStandardFields(name, version) {}
    // The channel keeps an empty text here, whereas the demographic, message and visit records
    // drop one.
    TELVO_FIELD(Channel, AnyText, "channel");
    // In this record an empty text is dropped at all five taxonomy levels.
    TELVO_FIELD(Class, NonEmptyText, "class");
    TELVO_FIELD(ClientDeviceTs, Number, "clientDeviceTs");
    TELVO_FIELD(ExternalSendId, Number, "externalSendId");
    TELVO_FIELD(Family, NonEmptyText, "family");
    TELVO_FIELD(FromPlayerId, Number, "fromPlayerId");
    TELVO_FIELD(FromUid, Number, "fromUid");
    TELVO_FIELD(Genus, NonEmptyText, "genus");
    TELVO_FIELD(Kingdom, NonEmptyText, "kingdom");
    TELVO_FIELD(Phylum, NonEmptyText, "phylum");
    TELVO_FIELD(PlayerId, Number, "playerId");
    TELVO_FIELD(SendKey, NonEmptyText, "sendKey");
    TELVO_FIELD(SendSnid, Number, "sendSnid");
};

// The taxonomy and the keys exist only in their override form, as in WriteMessage. The device time
// is stamped at construction like that of the other stamped records.
struct TelvoMessage : TelvoStandardFields {
    TelvoMessage(std::string_view name, std::string_view version) : TelvoStandardFields(name, version) {}
    TELVO_FIELD(Channel, NonEmptyText, "channel");
    TELVO_FIELD(ClientDeviceTs, Number, "clientDeviceTs");
    TELVO_FIELD(FromPlayerId, Number, "fromPlayerId");
    TELVO_FIELD(OverrideClass, NonEmptyText, "overrideClass");
    TELVO_FIELD(OverrideExternalSendId, Number, "overrideExternalSendId");
    TELVO_FIELD(OverrideFamily, NonEmptyText, "overrideFamily");
    // This is a key of its own and leaves the stamped device time alone. WriteMessage instead
    // sends its override time in place of the device time.
    TELVO_FIELD(OverrideFromTime, Number, "overrideFromTime");
    // The one override text that is kept when empty; its neighbours are dropped.
    TELVO_FIELD(OverrideGenus, AnyText, "overrideGenus");
    TELVO_FIELD(OverrideKey1, NonEmptyText, "overrideKey1");
    TELVO_FIELD(OverrideKey2, NonEmptyText, "overrideKey2");
    TELVO_FIELD(OverrideKey3, NonEmptyText, "overrideKey3");
    TELVO_FIELD(OverrideKey4, NonEmptyText, "overrideKey4");
    TELVO_FIELD(OverrideKey5, NonEmptyText, "overrideKey5");
    TELVO_FIELD(OverrideKingdom, NonEmptyText, "overrideKingdom");
    TELVO_FIELD(OverridePhylum, NonEmptyText, "overridePhylum");
    TELVO_FIELD(OverrideToClientId, Number, "overrideToClientId");
    TELVO_FIELD(OverrideToGameId, Number, "overrideToGameId");
    TELVO_FIELD(OverrideToSnid, Number, "overrideToSnid");
    TELVO_FIELD(SendKey, NonEmptyText, "sendKey");
    TELVO_FIELD(Status, NonEmptyText, "status");
    // The ids are stored as a list of numbers, while the JSON writers send player ids as texts. An
    // empty list stays in the event as an empty list; pass an absent one to leave it out.
    TELVO_FIELD(TargetPlayerIds, Numbers, "targetPlayerIds");
};

// Amounts are real numbers, so 4.99 is kept with its fraction, as far as a double can hold it.
struct TelvoPayment : TelvoStandardFields {
    TelvoPayment(std::string_view name, std::string_view version) : TelvoStandardFields(name, version) {}
    TELVO_FIELD(Amount1, Real, "amount1");
    TELVO_FIELD(Amount2, Real, "amount2");
    TELVO_FIELD(ClientDeviceTs, Number, "clientDeviceTs");
    TELVO_FIELD(Currency1, NonEmptyText, "currency1");
    TELVO_FIELD(Kingdom, NonEmptyText, "kingdom");
    // This key and those of the currency code and the service time use underscores, unlike the
    // rest of the record. They are sent as spelled, so bringing them in line would change the wire
    // format.
    TELVO_FIELD(LocalAmount, Real, "local_amount");
    TELVO_FIELD(LocalCurrencyCode, NonEmptyText, "local_currency_code");
    TELVO_FIELD(Phylum, NonEmptyText, "phylum");
    TELVO_FIELD(PlayerId, Number, "playerId");
    TELVO_FIELD(Provider, NonEmptyText, "provider");
    TELVO_FIELD(ReceiptId, Number, "receiptId");
    // Separate from the device time: setting it neither replaces nor clears the stamp made at
    // construction.
    TELVO_FIELD(ServiceTs, Number, "service_ts");
    TELVO_FIELD(Status, NonEmptyText, "status");
    TELVO_FIELD(TransId, NonEmptyText, "transId");
    TELVO_FIELD(TransactionType, AnyText, "transactionType");
};

// Passes OfConversion, so the base constructor stores no device time. There is no setter for one
// either, so the field map of this record doesn't hold that key through its own rows.
struct TelvoSocial : TelvoStandardFields {
    TelvoSocial(std::string_view name, std::string_view version)
        : TelvoStandardFields(name, version, DeviceTime::OfConversion) {}
    TELVO_FIELD(Action, NonEmptyText, "action");
    TELVO_FIELD(ActionObject, NonEmptyText, "actionObject");
    // The amount is a text here, not a number as in the economy and payment records. An amount of
    // 0 must be passed as a text and is then kept, since only an empty text is dropped.
    TELVO_FIELD(Amount, NonEmptyText, "amount");
    TELVO_FIELD(Attribute1, NonEmptyText, "attribute1");
    TELVO_FIELD(Class, NonEmptyText, "class");
    TELVO_FIELD(Family, NonEmptyText, "family");
    TELVO_FIELD(Genus, NonEmptyText, "genus");
    TELVO_FIELD(Kingdom, NonEmptyText, "kingdom");
    TELVO_FIELD(Phylum, NonEmptyText, "phylum");
    TELVO_FIELD(PlayerId, Number, "playerId");
    TELVO_FIELD(TargetClientId, Number, "targetClientId");
    TELVO_FIELD(TargetGameId, Number, "targetGameId");
    // Players are named by id only. There is no kesh list beside it, so the length rule of
    // WriteSocial has no counterpart here.
    TELVO_FIELD(TargetPlayerIds, Numbers, "targetPlayerIds");
    TELVO_FIELD(TargetSnid, Number, "targetSnid");
};

// Holds where the visit came from in separate optional fields, with no rule that ties them
// together.
struct TelvoVisit : TelvoStandardFields {
    TelvoVisit(std::string_view name, std::string_view version) : TelvoStandardFields(name, version) {}
    TELVO_FIELD(Channel, NonEmptyText, "channel");
    TELVO_FIELD(Class, NonEmptyText, "class");
    TELVO_FIELD(ClientDeviceTs, Number, "clientDeviceTs");
    TELVO_FIELD(ExternalSendId, Number, "externalSendId");
    TELVO_FIELD(Family, NonEmptyText, "family");
    TELVO_FIELD(FromPlayerId, Number, "fromPlayerId");
    TELVO_FIELD(FromSnid, Number, "fromSnid");
    // A plain number that the caller must already have converted from a time. It is independent of
    // the stamped device time.
    TELVO_FIELD(FromTs, Number, "fromTs");
    TELVO_FIELD(FromKesh, Number, "fromKesh");
    TELVO_FIELD(Genus, NonEmptyText, "genus");
    // The flag has three states: absent, false and true. False is a value and is stored, so it
    // isn't the same as never calling the setter.
    TELVO_FIELD(IsActive, Flag, "isActive");
    TELVO_FIELD(Kingdom, NonEmptyText, "kingdom");
    TELVO_FIELD(Phylum, NonEmptyText, "phylum");
    TELVO_FIELD(PlayerId, Number, "playerId");
    // This key starts with capitals, unlike the other keys of the record, and is stored exactly
    // so.
    TELVO_FIELD(SNUid, NonEmptyText, "SNUid");
};

}    // namespace Vantor::Orvik::Services::Track
