#pragma once
#include <map>
#include <stdexcept>
#include <vector>

#include "social/gifts/IGiftAnimationController.h"
#include "social/gifts/IGiftInfoProvider.h"
#include "social/gifts/IGiftSpriteProvider.h"

namespace fakes {

// Knows the gifts of `gifts`, and answers in the next frame.
class Gifts : public Tessaro::IGiftInfoProvider {
public:
    std::map<int, Tessaro::Gift> gifts;    // by id

    engine::Task<Tessaro::Gift> GetGift(int id) override {
        engine::TaskSource<Tessaro::Gift> source;
        engine::mainThread.Post([source, gift = gifts.contains(id) ? std::optional(gifts[id]) : std::nullopt] {
            if (gift) source.SetResult(*gift);
            else source.SetError(std::make_exception_ptr(std::runtime_error("There is no such gift.")));
        });
        return source.Task();
    }
    engine::Task<Tessaro::Gift> GetRandomGiftByTheme(Tessaro::ThemeType) override {
        return GetGift(gifts.empty() ? 0 : gifts.begin()->first);
    }
    engine::Task<std::vector<Tessaro::Gift>> GetGifts() override {
        return engine::Task<std::vector<Tessaro::Gift>>::From(std::vector<Tessaro::Gift>());
    }
    void Dispose() override {}
};

// Gifts that are pictures of assets/art; each comes with the next frame.
struct GiftPictures : Tessaro::IGiftSpriteProvider {
    engine::Task<Atlas> GetSpriteAtlas() override { return engine::Task<Atlas>::From(Atlas()); }
    engine::Task<Atlas> GetThemeSpriteAtlas() override { return GetSpriteAtlas(); }
    engine::Task<engine::SpritePtr> GetSprite(std::string name) override {
        engine::TaskSource<engine::SpritePtr> source;
        engine::mainThread.Post([source, name] {
            engine::SpritePtr sprite;
            try {
                sprite = engine::GetSprite(name);
            } catch (const std::runtime_error&) {}
            source.SetResult(sprite);
        });
        return source.Task();
    }
    void Dispose() override {}
};

struct GiftFlights : Tessaro::IGiftAnimationController {
    std::vector<engine::Ref<Tessaro::GiftPlacement>> placements;
    void AddGiftPlacement(const engine::Ref<Tessaro::GiftPlacement>& placement) override {
        placements.push_back(placement);
    }
    void Dispose() override {}
};

}    // namespace fakes
