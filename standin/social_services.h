/*
 * Plain doubles for game services, independent of each other. Tracks and Profiles record what they
 * are handed, Achievements answers from a list filled from outside, and TournamentClock raises its
 * events directly from the calls.
 */
#pragma once
#include <vector>

#include "analytics/game/ITrackService.h"
#include "social/achievements/IAchievementInfoProvider.h"
#include "social/profile/IProfileService.h"
#include "social/tournament/ITournamentTimeManager.h"

namespace standin {

class Tracks : public Tessaro::ITrackService {
public:
    // In the order they were tracked.
    std::vector<Tessaro::AnalyticsEvent> events;
    void Track(const Tessaro::AnalyticsEvent& event) override { events.push_back(event); }
};

// Those it is given.
class Achievements : public Tessaro::IAchievementInfoProvider {
public:
    std::vector<Tessaro::Achievement> achievements;

    const Tessaro::Achievement* GetAchievement(int id) const override {
        // The pointer leads into the list, so it is good only until the list changes. If an id
        // occurs twice the first entry wins; an unknown id gives null.
        for (const auto& achievement : achievements)
            if (achievement.Id == id) return &achievement;
        return nullptr;
    }
    const std::vector<Tessaro::Achievement>& GetAchievements() const override { return achievements; }
    std::vector<Tessaro::AchievementCategoryInfo> GetAchievementCategoryInfos(
        const std::vector<Tessaro::CompletedAchievement>&) const override {
        return {};
    }
};

// Counts nothing down.
class TournamentClock : public Tessaro::ITournamentTimeManager {
public:
    const std::string& FormattedDate() const override { return _date; }
    void Initialize(bool isNotification) override {
        // The event is raised within the call, so listeners must be attached before it.
        if (isNotification) OnTournamentTickStarted.Raise();
    }
    void Finish() override { OnTournamentTickFinished.Raise(); }

private:
    // A member, because FormattedDate returns a reference that must stay valid after the call.
    const std::string _date = "00:00:00";
};

// Never asks the server, but takes what comes.
class Profiles : public Tessaro::IProfileService {
public:
    std::vector<std::shared_ptr<const Tessaro::UserProfile>> received;

    engine::Task<std::shared_ptr<const Tessaro::UserProfile>> GetProfile(std::int64_t) override {
        // No result is ever set on this source, so a profile can arrive only through
        // ReceiveProfile.
        return engine::TaskSource<std::shared_ptr<const Tessaro::UserProfile>>().Task();
    }
    void ReceiveProfile(const std::shared_ptr<const Tessaro::UserProfile>& profile) override {
        received.push_back(profile);
    }
    // Fixed, since no request is ever made.
    std::int64_t LastRequestedUid() const override { return 0; }
};

}  // namespace standin
