#pragma once
#include "tracking/events/TelvoRecord.h"

namespace Vantor::Orvik::Services::Track {

enum class TelvoGuildSource { GuildsService, Nakama };
enum class TelvoGuildEnvironment { Dev, Stage, Prod2 };

// An unknown number or text counts as the first entry of its map.
namespace TelvoGuildEnumsHelper {

inline constexpr std::array GuildSourceMap{"guilds_service", "nakama"};
inline constexpr std::array EnvironmentMap{"dev", "stage", "prod2"};

inline std::string ConvertGuildSource(TelvoGuildSource member) { return WireValueIn(GuildSourceMap, member); }
inline std::string ConvertGuildEnvironment(TelvoGuildEnvironment member) { return WireValueIn(EnvironmentMap, member); }
inline auto ParseGuildSource(std::string_view text) { return MemberIn<TelvoGuildSource>(GuildSourceMap, text); }
inline auto ParseGuildEnvironment(std::string_view text) {
    return MemberIn<TelvoGuildEnvironment>(EnvironmentMap, text);
}

}    // namespace TelvoGuildEnumsHelper

// A role and a rank as one text: "MEMBER:2".
class TelvoGuildsRoleRank {
public:
    enum class GuildRole { Leader, Member, User, System };

    TelvoGuildsRoleRank(GuildRole role, std::int32_t rank) : _role(role), _rank(rank) {}
    operator std::string() const { return RoleText() + ":" + std::to_string(_rank); }

private:
    std::string RoleText() const {
        switch (_role) {
            case GuildRole::Leader: return "LEADER";
            case GuildRole::Member: return "MEMBER";
            case GuildRole::User: return "USER";
            default: return "SYSTEM";
        }
    }

    GuildRole _role;
    std::int32_t _rank;
};

// The properties that every guild record has.
class TelvoGuildRecord : public TelvoRecord<TelvoCount> {
public:
    void SetEnvironment(TelvoGuildEnvironment environment) {
        _baseEvent.SetAttribute(TelvoGuildEnumsHelper::ConvertGuildEnvironment(environment));
    }
    void SetGuildSource(TelvoGuildSource source) {
        _baseEvent.SetCounter(TelvoGuildEnumsHelper::ConvertGuildSource(source));
    }
    TELVO_COPY(RoleRank, Phylum);
    TELVO_COPY(ClientDeviceTs, ClientDeviceTs);
    TELVO_COPY(PlayerId, PlayerId);

protected:
    using Front = TelvoGuildRecord;
    using TelvoRecord::TelvoRecord;
};

}    // namespace Vantor::Orvik::Services::Track
