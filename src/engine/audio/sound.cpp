#include "engine/audio/sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <array>
#include <cmath>
#include <cstring>
#include <map>
#include <optional>
#include <stdexcept>
#include <utility>

#include "engine/async/pool.h"
#include "engine/base/console.h"
#include "engine/motion/tween.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

// The machine's sound, or a silent one in its place: files are read the same way with both.
class SoundDevice {
public:
    static std::shared_ptr<SoundDevice> Get() {
        static const auto device = std::make_shared<SoundDevice>();
        return device;
    }
    SoundDevice() {
        if (!Open()) {
            console.Warning(std::string("no sound: ") + SDL_GetError());
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
            SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
            Open();
        }
        const char* driver = SDL_GetCurrentAudioDriver();
        isSilent = !driver || !std::strcmp(driver, "dummy");
        SDL_AddEventWatch(&Watch, nullptr);
    }
    ~SoundDevice() {
        SDL_DelEventWatch(&Watch, nullptr);
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    bool isSilent;
    std::array<Voice::State*, 32> voices{};    // who had each channel last, if it is still there

private:
    bool Open() {
        if (!SDL_WasInit(SDL_INIT_AUDIO) && SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
        if (Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) != 0) return false;
        Mix_AllocateChannels(static_cast<int>(voices.size()));
        return true;
    }

    // On any thread. The id is that of the device in use, or 0.
    static int Watch(void*, SDL_Event* event) {
        if (event->type == SDL_AUDIODEVICEREMOVED && !event->adevice.iscapture && event->adevice.which != 0)
            mainThread.Post([] { Get()->ReopenWhenThereIsOne(); });
        return 0;
    }
    void ReopenWhenThereIsOne() {
        _reopening = DelayedCall(
            1, [this] { Reopen(); }, /*repeats=*/true);
    }
    void Reopen();

    DelayedCall _reopening;
};

using Chunk = std::shared_ptr<Mix_Chunk>;

}    // namespace

struct Sound::File {
    std::string path;
    double length = 0;
    std::shared_ptr<SoundDevice> device = SoundDevice::Get();
    std::optional<Task<Chunk>> samples;    // begun when it is first heard

    const Task<Chunk>& Samples() {
        if (!samples || (samples->IsDone() && !samples->Result()))    // there may have been no device to decode for
            samples = StartOnPool([path = path, device = device]() -> Chunk {
                const auto free = [device](Mix_Chunk* chunk) { Mix_FreeChunk(chunk); };
                if (Mix_Chunk* chunk = Mix_LoadWAV(path.c_str())) return Chunk(chunk, free);
                console.Error(path + ": " + Mix_GetError());
                return nullptr;
            });
        return *samples;
    }
};

Sound::Sound(std::string path) : _file(std::make_shared<File>()) {
    _file->path = std::move(path);
    const std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> header(Mix_LoadMUS(Path().c_str()), Mix_FreeMusic);
    _file->length = header ? Mix_MusicDuration(header.get()) : 0;
    if (_file->length <= 0) throw std::runtime_error(Path() + ": " + (header ? "it has no length" : Mix_GetError()));
}
Sound::~Sound() = default;

const std::string& Sound::Path() const { return _file->path; }
double Sound::Length() const { return _file->length; }

SoundPtr GetSound(std::string_view name) {
    static std::map<std::string, SoundPtr, std::less<>> loaded;
    if (const auto found = loaded.find(name); found != loaded.end()) return found->second;
    const std::string file(name);
    if (name.empty() || name.find('/') != name.npos) throw std::runtime_error("\"" + file + "\" is no name of a sound");
    return loaded[file] = std::make_shared<Sound>("assets/sounds/" + file + ".ogg");
}

void FromField(std::string_view text, SoundPtr& sound) {
    try {
        sound = GetSound(text);
    } catch (const std::runtime_error& error) { throw FieldError(error.what()); }
}

struct Voice::State {
    std::shared_ptr<Sound::File> file;
    bool loops;
    float volume;
    Task<Chunk> samples = file->Samples();
    bool isPaused = false;
    int channel = -1;

    bool IsHeard() const { return channel >= 0 && file->device->voices[channel] == this; }
    int MixerVolume() const { return static_cast<int>(std::lround(volume * MIX_MAX_VOLUME)); }
    void Begin() {
        const Chunk chunk = samples.Result();
        auto& voices = file->device->voices;
        for (int free = 0; chunk && free < static_cast<int>(voices.size()); ++free) {
            if (Mix_Playing(free)) continue;
            voices[free] = this;
            channel = free;
            Mix_Volume(free, MixerVolume());
            Mix_PlayChannel(free, chunk.get(), loops ? -1 : 0);
            if (isPaused) Mix_Pause(free);
            return;
        }
    }
    void End() {
        if (!IsHeard()) return;
        constexpr int fadeMilliseconds = 30;    // what is cut off clicks
        file->device->voices[channel] = nullptr;
        if (isPaused || Mix_FadeOutChannel(channel, fadeMilliseconds) == 0) Mix_HaltChannel(channel);
    }
};

// Music goes on with the new device; the single sounds are over by then.
void SoundDevice::Reopen() {
    if (SDL_GetNumAudioDevices(/*iscapture=*/false) == 0) return;
    Mix_CloseAudio();
    if (!Open()) return;
    _reopening.Cancel();
    for (Voice::State* voice : std::exchange(voices, {}))
        if (voice && voice->loops) voice->Begin();
}

Voice::Voice(const Sound& sound, bool loops, float volume) {
    if (sound.GetFile()->device->isSilent) return;
    _state = std::make_shared<State>(State{sound.GetFile(), loops, volume});
    if (_state->samples.IsDone()) _state->Begin();
    else
        _state->samples.WhenDone([waiting = std::weak_ptr(_state)] {
            mainThread.Post([waiting] {
                if (const auto state = waiting.lock()) state->Begin();
            });
        });
}

Voice::~Voice() {
    if (_state) _state->End();
}

void Voice::SetVolume(float volume) {
    if (!_state) return;
    _state->volume = volume;
    if (_state->IsHeard()) Mix_Volume(_state->channel, _state->MixerVolume());
}

void Voice::SetPaused(bool paused) {
    if (!_state || std::exchange(_state->isPaused, paused) == paused || !_state->IsHeard()) return;
    if (paused) Mix_Pause(_state->channel);
    else Mix_Resume(_state->channel);
}

}    // namespace engine
