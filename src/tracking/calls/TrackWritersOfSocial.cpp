/*
 * Writes the JSON members of the calls about friends, social actions, messages, message clicks and
 * send keys. Where a call names other players, it can do so by a kesh list, a player id list or
 * both, and checks before the first Put keep two filled lists at the same length. Blocks that
 * recur, such as the five override keys and the three click types, are templates that several
 * writers call. The two calls that build or rebuild a send key carry no device time, while the
 * other writers add one.
 */
#include "tracking/calls/TrackWriting.h"

namespace Vantor::Orvik::Services::Track::TrackUtils {

// The calls about friends, messages and send keys.

namespace {

// The argument types need no common base. Any type with five members of these names fits, which is
// how rebuilding a send key, a message and a message click share this block.
template <class Args> void WriteOverrideKeys(JsonFragment& json, const Args& args) {
    PutIfSet(json, Key::OverrideKey1, args.OverrideKey1);
    PutIfSet(json, Key::OverrideKey2, args.OverrideKey2);
    PutIfSet(json, Key::OverrideKey3, args.OverrideKey3);
    PutIfSet(json, Key::OverrideKey4, args.OverrideKey4);
    PutIfSet(json, Key::OverrideKey5, args.OverrideKey5);
}

// Used by both click calls, with and without a required send key. Each type is left out on its own
// when unset, so the second can appear without the first.
template <class Args> void WriteClickTypes(JsonFragment& json, const Args& args) {
    PutIfSet(json, Key::ClickType1, args.ClickType1);
    PutIfSet(json, Key::ClickType2, args.ClickType2);
    PutIfSet(json, Key::ClickType3, args.ClickType3);
}

}    // namespace

bool WriteNumFriends(JsonFragment& json, const NumFriendsArgs& args) {
    json.Put(Key::Metric, TrackEnums::StringValue(args.Metric));
    json.Put(Key::NumFriends, args.NumFriends);
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::ExperimentName, args.ExperimentName);
    return true;
}

// Needs at least one list with ids in it. Two kesh and an absent player list pass; two kesh and
// three players fail on length. Two kesh and a present but empty player list fail as well, since
// only an absent list is exempt from the comparison.
bool WriteAppFriend(JsonFragment& json, const AppFriendArgs& args) {
    MultiPreconditions checks;
    checks.True(HasIds(args.FriendKeshList) || HasIds(args.FriendPlayerIds),
                "friendKeshList and friendPlayerIds cannot both be null");
    checks.True(AreOfOneLength(args.FriendKeshList, args.FriendPlayerIds),
                "Length of friendKeshList and friendPlayerIds arrays should be the same");
    if (!checks.IsSuccessful()) return false;
    // The action is an enum turned into its wire text, so it needs no test for being empty, unlike
    // the free text action of WriteSocial.
    json.Put(Key::Action, TrackEnums::StringValue(args.Action));
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::FriendGameId, args.FriendGameId);
    PutIfSet(json, Key::FriendPlayerIds, args.FriendPlayerIds);
    PutIfSet(json, Key::FriendKeshList, args.FriendKeshList);
    WriteTaxonomy(json, args.Taxonomy);
    return true;
}

// Follows the list rules of WriteAppFriend and also requires an action text. All three checks run
// before the fragment is touched.
bool WriteSocial(JsonFragment& json, const SocialArgs& args) {
    MultiPreconditions checks;
    checks.True(HasText(args.Action), "NotNullOrEmpty(action)");
    checks.True(HasIds(args.TargetKeshList) || HasIds(args.TargetPlayerIds),
                "targetKeshList and targetPlayerIds cannot both be null");
    checks.True(AreOfOneLength(args.TargetKeshList, args.TargetPlayerIds),
                "Length of targetKeshList and targetPlayerIds arrays should be the same");
    if (!checks.IsSuccessful()) return false;
    json.Put(Key::Action, args.Action);
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::Amount, args.Amount);
    PutIfSet(json, Key::ActionObject, args.ActionObject);
    PutIfSet(json, Key::Attribute1, args.Attribute1);
    PutIfSet(json, Key::SampleByUser, args.SampleByUser);
    PutIfSet(json, Key::SampleRate, args.SampleRate);
    PutIfSet(json, Key::TargetClientId, args.TargetClientId);
    PutIfSet(json, Key::TargetGameId, args.TargetGameId);
    PutIfSet(json, Key::TargetSnid, args.TargetSnid);
    // When both lists are present the checks have made them equally long. They are still written
    // as two separate arrays, so a reader can match them only by position.
    PutIfSet(json, Key::TargetPlayerIds, args.TargetPlayerIds);
    PutIfSet(json, Key::TargetKeshList, args.TargetKeshList);
    WriteTaxonomy(json, args.Taxonomy);
    return true;
}

// Has no precondition and answers true for any arguments. Only the channel is written without a
// test; the taxonomy, clients, games and players are left out where they aren't set.
bool WriteBuildSendKey(JsonFragment& json, const BuildSendKeyArgs& args) {
    json.Put(Key::Channel, args.Channel);
    WriteTaxonomy(json, args.Taxonomy);
    PutIfSet(json, Key::ExternalSendId, args.ExternalSendId);
    PutIfSet(json, Key::FromClientID, args.FromClientId);
    PutIfSet(json, Key::ToClientId, args.ToClientId);
    PutIfSet(json, Key::ToGameId, args.ToGameId);
    PutIfSet(json, Key::ToSnid, args.ToSnid);
    PutIfSet(json, Key::ToKesh, args.ToKesh);
    PutIfSet(json, Key::FromPlayerId, args.FromPlayerId);
    PutIfSet(json, Key::TargetPlayerId, args.TargetPlayerId);
    PutIfSet(json, Key::SendPlayerId, args.SendPlayerId);
    return true;
}

// Needs the old send key and sends beside it just the parts to override. Parts that aren't set are
// omitted, not written as null or empty. The taxonomy goes out under the override keys, so it
// can't be confused with the plain one that WriteBuildSendKey sends.
bool WriteRebuildSendKey(JsonFragment& json, const RebuildSendKeyArgs& args) {
    if (!Preconditions::True(HasText(args.SendKeyOld), "!string.IsNullOrEmpty(sendKeyOld)")) return false;
    json.Put(Key::SendKeyOld, args.SendKeyOld);
    WriteOverrideTaxonomy(json, args.OverrideTaxonomy);
    PutIfSet(json, Key::OverrideChannel, args.OverrideChannel);
    PutIfSet(json, Key::OverrideExternalSendId, args.OverrideExternalSendId);
    PutIfSet(json, Key::SetNewSendTime, args.SetNewSendTime);
    // The type of the arguments selects the template instance, and the five keys land between the
    // send time flag and the client ids.
    WriteOverrideKeys(json, args);
    PutIfSet(json, Key::OverrideFromClientId, args.OverrideFromClientId);
    PutIfSet(json, Key::OverrideToClientId, args.OverrideToClientId);
    PutIfSet(json, Key::OverrideToGameId, args.OverrideToGameId);
    PutIfSet(json, Key::OverrideToSnid, args.OverrideToSnid);
    PutIfSet(json, Key::OverrideToKesh, args.OverrideToKesh);
    PutIfSet(json, Key::OverrideFromPlayerId, args.OverrideFromPlayerId);
    PutIfSet(json, Key::OverrideTargetPlayerId, args.OverrideTargetPlayerId);
    PutIfSet(json, Key::OverrideSendPlayerId, args.OverrideSendPlayerId);
    return true;
}

bool WriteMessageSendKey(JsonFragment& json, const MessageSendKeyArgs& args) {
    MultiPreconditions checks;
    checks.True(HasText(args.SendKey), "NotNullOrEmpty(sendKey)");
    // Looser than the friend and social calls: both lists may be absent, and an empty list beside
    // a filled one passes. Two kesh and no players pass, two kesh and three players fail.
    checks.True(!HasIds(args.ToKeshList) || !HasIds(args.TargetPlayerIds) ||
                    AreOfOneLength(args.ToKeshList, args.TargetPlayerIds),
                "Length of Pid and Kesh arrays should be the same");
    if (!checks.IsSuccessful()) return false;
    json.Put(Key::SendKey, args.SendKey);
    json.Put(Key::Status, args.Status);
    WriteDeviceTime(json, args.ClientDeviceTs);
    // An empty list that passed the check is still written, as an empty array; only an absent one
    // leaves its key out.
    PutIfSet(json, Key::ToKeshList, args.ToKeshList);
    PutIfSet(json, Key::TargetPlayerIds, args.TargetPlayerIds);
    return true;
}

// The send key is optional here, and the channel is written without a test. WriteMessageSendKey is
// the counterpart that refuses to go on without a send key. The rule for the two lists is the same
// in both.
bool WriteMessage(JsonFragment& json, const MessageArgs& args) {
    if (!Preconditions::True(!HasIds(args.ToKeshList) || !HasIds(args.TargetPlayerIds) ||
                                 AreOfOneLength(args.ToKeshList, args.TargetPlayerIds),
                             "Length of toKeshList and targetPlayerIds arrays should be the same"))
        return false;
    json.Put(Key::Channel, args.Channel);
    // The override time isn't sent under a key of its own but replaces the device time.
    WriteDeviceTime(json, args.OverrideFromTime);
    PutIfSet(json, Key::SendKey, args.SendKey);
    WriteOverrideKeys(json, args);
    PutIfSet(json, Key::OverrideExternalSendId, args.OverrideExternalSendId);
    PutIfSet(json, Key::OverrideToClientId, args.OverrideToClientId);
    PutIfSet(json, Key::OverrideToGameId, args.OverrideToGameId);
    PutIfSet(json, Key::OverrideToSnid, args.OverrideToSnid);
    PutIfSet(json, Key::Status, args.Status);
    PutIfSet(json, Key::FromPlayerId, args.FromPlayerId);
    PutIfSet(json, Key::TargetPlayerIds, args.TargetPlayerIds);
    PutIfSet(json, Key::ToKeshList, args.ToKeshList);
    // Writes only override keys, so no plain taxonomy appears in a message.
    WriteOverrideTaxonomy(json, args.OverrideTaxonomy);
    return true;
}

bool WriteMessageClickSendKey(JsonFragment& json, const MessageClickSendKeyArgs& args) {
    if (!Preconditions::True(HasText(args.SendKey), "!string.IsNullOrEmpty(sendKey)")) return false;
    json.Put(Key::SendKey, args.SendKey);
    WriteDeviceTime(json, args.ClientDeviceTs);
    WriteClickTypes(json, args);
    // The argument is named for the snid, but the key it is sent under is SendPrimarySn.
    // WriteMessageClick uses the same pair.
    PutIfSet(json, Key::SendPrimarySn, args.SendPrimarySnid);
    PutIfSet(json, Key::SendPrimaryKesh, args.SendPrimaryKesh);
    return true;
}

// Accepts a click without a send key, so the override members can describe the message instead.
// With nothing set, the device time alone is written and the answer is still true.
bool WriteMessageClick(JsonFragment& json, const MessageClickArgs& args) {
    WriteDeviceTime(json, args.ClientDeviceTs);
    PutIfSet(json, Key::SendKey, args.SendKey);
    PutIfSet(json, Key::OverrideChannel, args.OverrideChannel);
    WriteOverrideKeys(json, args);
    WriteClickTypes(json, args);
    PutIfSet(json, Key::OverrideExternalSendId, args.OverrideExternalSendId);
    PutIfSet(json, Key::OverrideFromSnid, args.OverrideFromSnid);
    PutIfSet(json, Key::OverrideFromKesh, args.OverrideFromKesh);
    PutIfSet(json, Key::SendPrimarySn, args.SendPrimarySnid);
    PutIfSet(json, Key::SendPrimaryKesh, args.SendPrimaryKesh);
    PutIfSet(json, Key::TargetPlayerId, args.TargetPlayerId);
    PutIfSet(json, Key::SendPlayerId, args.SendPlayerId);
    WriteOverrideTaxonomy(json, args.OverrideTaxonomy);
    return true;
}

}    // namespace Vantor::Orvik::Services::Track::TrackUtils
