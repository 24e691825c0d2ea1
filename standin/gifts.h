/*
 * Serves gifts by id from a map that its owner fills, and delivers each lookup through the
 * engine's main-thread queue.
 */
#pragma once
#include <map>
#include <stdexcept>

#include "social/gifts/IGiftInfoProvider.h"

namespace standin {

// The gifts it is given; it tells of them in the next frame.
class Gifts : public Tessaro::IGiftInfoProvider {
public:
    std::map<int, Tessaro::Gift> gifts;    // by id

    engine::Task<Tessaro::Gift> GetGift(int id) override {
        engine::TaskSource<Tessaro::Gift> source;
        // The gift is copied at the call, so later changes to the map don't alter the answer. An
        // unknown id makes the task fail.
        engine::mainThread.Post([source, gift = gifts.contains(id) ? std::optional(gifts[id]) : std::nullopt] {
            if (gift) source.SetResult(*gift);
            else source.SetError(std::make_exception_ptr(std::runtime_error("There is no such gift.")));
        });
        return source.Task();
    }
    engine::Task<Tessaro::Gift> GetRandomGiftByTheme(Tessaro::ThemeType) override {
        // The gift with the lowest id, whatever the theme. With no gifts, the lookup fails.
        return GetGift(gifts.empty() ? 0 : gifts.begin()->first);
    }
    engine::Task<std::vector<Tessaro::Gift>> GetGifts() override {
        return engine::Task<std::vector<Tessaro::Gift>>::From(std::vector<Tessaro::Gift>());
    }
    void Dispose() override {}
};

}  // namespace standin
