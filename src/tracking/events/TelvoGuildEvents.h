#pragma once
#include "tracking/events/TelvoGuildRecord.h"

// One record for each guild action.
namespace Vantor::Orvik::Services::Track {

struct TelvoGuildsAcceptInvite : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsAcceptInvite, "count.guilds_accept_invite", "1.0.0", {"kingdom", "accept_invite"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(MemberCount, Genus);
};

struct TelvoGuildsAcceptRequest : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsAcceptRequest, "count.guilds_accept_request", "1.0.0", {"kingdom", "accept_request"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(MemberCount, Genus);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsAddMember : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsAddMember, "count.guilds_add_member", "1.0.0", {"kingdom", "add_member"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(MemberCount, Genus);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsAddRole : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsAddRole, "count.guilds_add_role", "1.0.0", {"kingdom", "add_role"});
    TELVO_COPY(GuildId, Value);
    TELVO_COPY(RoleAdded, Genus);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsCancelInvitePlayer : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsCancelInvitePlayer, "count.guilds_cancel_invite_player", "1.0.0",
                {"kingdom", "cancel_invite_player"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsCancelRequestToJoin : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsCancelRequestToJoin, "count.guilds_cancel_request_to_join", "1.0.0",
                {"kingdom", "cancel_request_to_join"});
    TELVO_COPY(GuildId, Value);
};

struct TelvoGuildsComplianceCancelRequestToJoin : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsComplianceCancelRequestToJoin, "count.guilds_compliance_cancel_request_to_join", "1.0.0",
                {"kingdom", "compliance_cancel_request_to_join"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsComplianceDeleteGuild : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsComplianceDeleteGuild, "count.guilds_compliance_delete_guild", "1.0.0",
                {"kingdom", "compliance_delete_guild"});
    enum class EGuildInviteStatus { Open, Closed, Secret };
    TELVO_TEXTS(EGuildInviteStatus, "open", "closed", "secret");
    TELVO_COPY(GuildId, Value);
    TELVO_ENUM(GuildInviteStatus, Genus, EGuildInviteStatus);
};

struct TelvoGuildsComplianceRemoveMember : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsComplianceRemoveMember, "count.guilds_compliance_remove_member", "1.0.0",
                {"kingdom", "compliance_remove_member"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsCreateGuild : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsCreateGuild, "count.guilds_create_guild", "1.0.0", {"kingdom", "create_guild"});
    using EGuildInviteStatus = TelvoGuildsComplianceDeleteGuild::EGuildInviteStatus;
    TELVO_COPY(GuildId, Value);
    TELVO_ENUM(GuildInviteStatus, Genus, EGuildInviteStatus);
};

struct TelvoGuildsDeclineInvite : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsDeclineInvite, "count.guilds_decline_invite", "1.0.0", {"kingdom", "decline_invite"});
    TELVO_COPY(GuildId, Value);
};

struct TelvoGuildsDeclineRequest : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsDeclineRequest, "count.guilds_decline_request", "1.0.0", {"kingdom", "decline_request"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsDeleteGuild : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsDeleteGuild, "count.guilds_delete_guild", "1.0.0", {"kingdom", "delete_guild"});
    TELVO_COPY(GuildId, Value);
};

struct TelvoGuildsGuildPlayerBan : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsGuildPlayerBan, "count.guilds_guild_player_ban", "1.0.0", {"kingdom", "guild_player_ban"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsGuildPlayerUnban : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsGuildPlayerUnban, "count.guilds_guild_player_unban", "1.0.0",
                {"kingdom", "guild_player_unban"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsInvitePlayer : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsInvitePlayer, "count.guilds_invite_player", "1.0.0", {"kingdom", "invite_player"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsJoin : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsJoin, "count.guilds_join", "1.0.0", {"kingdom", "join"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(MemberCount, Genus);
};

struct TelvoGuildsKickOut : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsKickOut, "count.guilds_kick_out", "1.0.0", {"kingdom", "kick_out"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(MemberCount, Genus);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsLeaveGuild : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsLeaveGuild, "count.guilds_leave_guild", "1.0.0", {"kingdom", "leave_guild"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(MemberCount, Genus);
};

struct TelvoGuildsPlayerPruneDemote : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsPlayerPruneDemote, "count.guilds_player_prune_demote", "1.0.0",
                {"kingdom", "player_prune_demote"});
    TELVO_COPY(GuildId, Value);
    TELVO_COPY(RoleRemoved, Genus);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsPlayerPruneRemove : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsPlayerPruneRemove, "count.guilds_player_prune_remove", "1.0.0",
                {"kingdom", "player_prune_remove"});
    TELVO_COPY(GuildId, Value);
    TELVO_DECIMAL(MemberCount, Genus);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsRemoveRole : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsRemoveRole, "count.guilds_remove_role", "1.0.0", {"kingdom", "remove_role"});
    TELVO_COPY(GuildId, Value);
    TELVO_COPY(RoleRemoved, Genus);
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsRequestToJoin : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsRequestToJoin, "count.guilds_request_to_join", "1.0.0", {"kingdom", "request_to_join"});
    TELVO_COPY(GuildId, Value);
};

struct TelvoGuildsSystemBan : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsSystemBan, "count.guilds_system_ban", "1.0.0", {"kingdom", "system_ban"});
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsSystemUnban : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsSystemUnban, "count.guilds_system_unban", "1.0.0", {"kingdom", "system_unban"});
    TELVO_DECIMAL(TargetPlayer, Family);
};

struct TelvoGuildsUpdateGuildAttrib : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsUpdateGuildAttrib, "count.guilds_update_guild_attribute", "1.0.0",
                {"kingdom", "update_guild_attribute"});
    TELVO_COPY(GuildId, Value);
    TELVO_COPY(AttributeName, Genus);
    TELVO_COPY(AttributeValue, Family);
};

struct TelvoGuildsUpdateGuildCurrency : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsUpdateGuildCurrency, "count.guilds_update_guild_currency", "1.0.0",
                {"kingdom", "update_guild_currency"});
    enum class ERollUpStatus { NonrollUp, Rollup };
    TELVO_TEXTS(ERollUpStatus, "nonroll_up", "rollup");
    TELVO_COPY(GuildId, Value);
    TELVO_ENUM(RollUpStatus, Class, ERollUpStatus);
};

struct TelvoGuildsUpdateGuildMeta : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsUpdateGuildMeta, "count.guilds_update_guild_meta", "1.0.0",
                {"kingdom", "update_guild_meta"});
    TELVO_COPY(GuildId, Value);
};

struct TelvoGuildsUpdatePlayerAttrib : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsUpdatePlayerAttrib, "count.guilds_update_player_attribute", "1.0.0",
                {"kingdom", "update_player_attribute"});
    TELVO_COPY(GuildId, Value);
};

struct TelvoGuildsUpdatePlayerCurrency : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsUpdatePlayerCurrency, "count.guilds_update_player_currency", "1.0.0",
                {"kingdom", "update_player_currency"});
    enum class ERollUpStatus { NonrollUp, RollUp };
    TELVO_TEXTS(ERollUpStatus, "nonroll_up", "roll_up");
    TELVO_COPY(GuildId, Value);
    TELVO_ENUM(RollUpStatus, Class, ERollUpStatus);
};

struct TelvoGuildsUpdatePlayerMeta : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsUpdatePlayerMeta, "count.guilds_update_player_meta", "1.0.0",
                {"kingdom", "update_player_meta"});
    TELVO_COPY(GuildId, Value);
};

struct TelvoGuildsUpdatePlayerguildAttrib : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsUpdatePlayerguildAttrib, "count.guilds_update_playerguild_attribute", "1.0.0",
                {"kingdom", "update_playerguild_attribute"});
    TELVO_COPY(GuildId, Value);
};

struct TelvoGuildsUpdatePlayerguildCurrency : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsUpdatePlayerguildCurrency, "count.guilds_update_playerguild_currency", "1.0.0",
                {"kingdom", "update_playerguild_currency"});
    using ERollUpStatus = TelvoGuildsUpdatePlayerCurrency::ERollUpStatus;
    TELVO_COPY(GuildId, Value);
    TELVO_ENUM(RollUpStatus, Class, ERollUpStatus);
};

struct TelvoGuildsUpdatePlayerguildMeta : TelvoGuildRecord {
    TELVO_EVENT(TelvoGuildsUpdatePlayerguildMeta, "count.guilds_update_playerguild_meta", "1.0.0",
                {"kingdom", "update_playerguild_meta"});
    TELVO_COPY(GuildId, Value);
};

}    // namespace Vantor::Orvik::Services::Track
