#pragma once
#include <string>

#include "engine/base/event.h"
#include "shell/audio/IAudioController.h"

namespace fakes {

struct Audio : Tessaro::IAudioController {
    std::string heard;    // the effects since one was stopped, a blank after each
    engine::Event<Tessaro::AudioClipType> PlaySfxCalled;

    void PlayMusic(Tessaro::AudioClipType, float) override {}
    void PlaySfx(Tessaro::AudioClipType type, float, float) override {
        heard += engine::EnumName(type) + " ";
        PlaySfxCalled.Raise(type);
    }
    void StopMusic() override {}
    void StopSfx(Tessaro::AudioClipType) override { heard.clear(); }
    void Dispose() override {}
};

}    // namespace fakes
