#include "lobby/models/Announcements.h"

#include <utility>

#include "engine/base/errors.h"
#include "shell/logging/Logger.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

void AnnouncementModel::Describe(engine::JsonFields& fields) {
    fields("type", Type);
    fields("messages", Messages);
}

void UpdateAnnouncementModel::Describe(engine::JsonFields& fields) {
    AnnouncementModel::Describe(fields);
    fields("newVersion", NewVersion);
}

void BonusAnnouncementModel::Describe(engine::JsonFields& fields) {
    AnnouncementModel::Describe(fields);
    fields("eventId", EventId);
    fields("token", Token);
    fields("rewardAmount", RewardAmount);
}

std::string AnnouncementModel::MessageIn(std::string_view language) const {
    for (const std::string_view wanted : {language, std::string_view(Constants::Settings::Languages.front())})
        for (const auto& [code, message] : Messages)
            if (code == wanted) return message;
    return "";
}

template <class T> static std::shared_ptr<AnnouncementModel> Read(const engine::ValueMap& raw) {
    return std::make_shared<T>(engine::ReadJson<T>(engine::WriteJson(raw)));
}

std::shared_ptr<AnnouncementModel> AnnouncementFactory::Create(const engine::ValueMap& raw) {
    const engine::Value* type = raw.Find("type");
    const std::string name = type && type->Text() ? *type->Text() : "";
    using namespace Constants::Announcement;
    try {
        if (name == UpdateAvailable) return Read<UpdateAnnouncementModel>(raw);
        if (name == WelcomeToNewVersion) return Read<WelcomeAnnouncementModel>(raw);
        if (name == RepublicDay) return Read<RepublicDayAnnouncementModel>(raw);
    } catch (const engine::FormatError& error) {
        Logger::Error("[AnnouncementFactory]::Create {0}: {1}", name, error.what());
        return nullptr;
    }
    Logger::Warn("[AnnouncementFactory]::Create No announcement is of type \"{0}\"", name);
    return nullptr;
}

void Announcements::Fill(List list) {
    _announcementList = std::move(list);
    OnAnnouncementListUpdated.Raise();
}

std::shared_ptr<AnnouncementModel> Announcements::GetAnnouncement(std::string_view type) const {
    for (const auto& announcement : _announcementList)
        if (announcement->Type == type) return announcement;
    return nullptr;
}

void Announcements::RemoveAnnouncement(const std::shared_ptr<AnnouncementModel>& model) {
    if (std::erase(_announcementList, model)) OnAnnouncementListUpdated.Raise();
}

}    // namespace Tessaro
