#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/value.h"
#include "engine/json/json.h"

namespace Tessaro {

struct AnnouncementModel {
    virtual ~AnnouncementModel() = default;
    std::string Type;
    engine::JsonMap<std::string> Messages;    // by language

    std::string MessageIn(std::string_view language) const;    // else in Turkish; empty without either
    void Describe(engine::JsonFields& fields);
};

struct UpdateAnnouncementModel : AnnouncementModel {
    std::string NewVersion;
    void Describe(engine::JsonFields& fields);
};

// Chips to claim; the backend knows them by the id and the token.
struct BonusAnnouncementModel : AnnouncementModel {
    std::string EventId, Token;
    std::int64_t RewardAmount = 0;
    void Describe(engine::JsonFields& fields);
};
struct WelcomeAnnouncementModel : BonusAnnouncementModel {};
struct RepublicDayAnnouncementModel : BonusAnnouncementModel {};

struct AnnouncementFactory {
    static std::shared_ptr<AnnouncementModel> Create(const engine::ValueMap& raw);    // null for an unknown type
};

// What the backend announces.
class Announcements {
public:
    using List = std::vector<std::shared_ptr<AnnouncementModel>>;
    engine::Event<> OnAnnouncementListUpdated;

    const List& AnnouncementList() const { return _announcementList; }
    void Fill(List list);
    std::shared_ptr<AnnouncementModel> GetAnnouncement(std::string_view type) const;    // the first one, or null
    void RemoveAnnouncement(const std::shared_ptr<AnnouncementModel>& model);

private:
    List _announcementList;
};

}    // namespace Tessaro
