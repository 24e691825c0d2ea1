#include "engine/audio/sound.h"

#include <SDL.h>
#include <SDL_mixer.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <array>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <map>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <utility>

#include "engine/async/pool.h"
#include "engine/base/console.h"
#include "engine/scene/fields.h"
#include "engine/storage/kept_folder.h"

namespace engine {
namespace {

constexpr int MixerRate = 44100, MixerChannels = 2;
constexpr SDL_AudioFormat MixerFormat = AUDIO_S16SYS;

// The machine's sound. The main thread has the channels. The pool opens the device: a sound server that starts or hangs
// keeps its clients waiting.
class SoundDevice : public TaskOwner, public std::enable_shared_from_this<SoundDevice> {
public:
    static std::shared_ptr<SoundDevice> Get() {
        static const auto device = [] {
            const auto made = std::make_shared<SoundDevice>();
            const char* wanted = SDL_GetHint(SDL_HINT_AUDIODRIVER);
            if (!wanted || std::strcmp(wanted, "dummy")) ReportIfFails(made->Find(true));
            return made;
        }();
        return device;
    }
    SoundDevice() {
        SDL_InitSubSystem(SDL_INIT_EVENTS);    // else events, and this watch, end with the first device
        SDL_AddEventWatch(&Watch, nullptr);
        // Nobody reads these. On top of SDL 3, a frame that gets one waits while a device is opened.
        SDL_EventState(SDL_AUDIODEVICEADDED, SDL_IGNORE);
    }
    // The device goes with the process: closing it waits for the sound server, which may hang.
    ~SoundDevice() { SDL_DelEventWatch(&Watch, nullptr); }

    bool isSilent = true;                      // then no channel may be touched: there may be none
    std::array<Voice::State*, 32> voices{};    // who had each channel last, if it is still there
    Event<> Opened;
    std::mutex changing;    // held while the device changes, and by whoever reads or frees a sound

private:
    bool Open(bool isFirstTry) {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
        // Asks in silence: each try to open a missing card makes ALSA print eight lines.
        if (!isFirstTry && SDL_GetNumAudioDevices(false) == 0) return false;
        // SDL converts to the device's rate, so samples decoded for one device fit the next.
        constexpr int allowedChanges = 0;
        if (Mix_OpenAudioDevice(MixerRate, MixerFormat, MixerChannels, 1024, nullptr, allowedChanges) != 0)
            return false;
        Mix_AllocateChannels(static_cast<int>(voices.size()));
        return true;
    }
    void Close() {
        Mix_CloseAudio();
        if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    // On any thread. The id is that of the device in use, or 0.
    static int Watch(void*, SDL_Event* event) {
        if (event->type == SDL_AUDIODEVICEREMOVED && !event->adevice.iscapture && event->adevice.which != 0)
            mainThread.Post([] {
                Get()->EndTasks();
                ReportIfFails(Get()->Find(false));
            });
        return 0;
    }
    Task<bool> OpenAnew(bool isFirstTry) {
        return StartOnPool([device = shared_from_this(), isFirstTry] {
            const std::lock_guard lock(device->changing);
            device->Close();
            if (device->Open(isFirstTry)) return true;
            if (isFirstTry) console.Error(std::string("no sound: ") + SDL_GetError());
            device->Close();    // else the driver's threads run on
            return false;
        });
    }
    // Retries until a device is open.
    Task<> Find(bool isFirstTry) {
        isSilent = true;
        voices = {};
        bool isOpen = co_await OpenAnew(isFirstTry);
        while (!isOpen) {
            co_await Delay(TimeSpan::FromSeconds(1));
            isOpen = co_await OpenAnew(false);
        }
        // While its sound server restarts, SDL would take the card itself, and the server couldn't have it back.
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver(), SDL_HINT_OVERRIDE);
        isSilent = false;
        Opened.Raise();
    }
};

using Chunk = std::shared_ptr<Mix_Chunk>;

struct Samples {
    std::vector<Uint8> bytes;    // of 16-bit samples
    int channels = 0, rate = 0;
};

// Read where it is needed: all sounds together would hold up the start on a slow disk.
class OggFile {
public:
    explicit OggFile(const std::string& path) : _kept(KeptFolder::Holding(path)) {
        const std::string_view* bytes = _kept ? _kept->Find(path) : nullptr;
        std::FILE* file =
            bytes ? ::fmemopen(const_cast<char*>(bytes->data()), bytes->size(), "r") : std::fopen(path.c_str(), "rbe");
        if (file && ov_open(file, &stream, nullptr, 0) == 0) return;    // which then closes it
        if (file) std::fclose(file);
        throw std::runtime_error(path + ": it can't be read as Ogg Vorbis");
    }
    OggFile(const OggFile&) = delete;
    ~OggFile() { ov_clear(&stream); }

    OggVorbis_File stream;

private:
    const std::shared_ptr<const KeptFolder> _kept;    // whose memory it reads
};

// The mixer's own loader would block all other sounds.
Samples Decode(const std::string& path) {
    OggFile file(path);
    const vorbis_info* info = ov_info(&file.stream, -1);
    Samples samples{{}, info->channels, static_cast<int>(info->rate)};
    constexpr int isBigEndian = SDL_BYTEORDER == SDL_BIG_ENDIAN, wordSize = 2, isSigned = 1;
    char part[4096];
    long length;
    while ((length = ov_read(&file.stream, part, sizeof part, isBigEndian, wordSize, isSigned, nullptr)) > 0)
        samples.bytes.insert(samples.bytes.end(), part, part + length);
    return samples;
}

// Null when the file can't be read, or there is no device.
Chunk Load(const std::string& path, const std::shared_ptr<SoundDevice>& device) try {
    const auto samples = std::make_shared<Samples>(Decode(path));
    if (samples->bytes.empty()) throw std::runtime_error(path + ": nothing in it can be played");
    const std::lock_guard lock(device->changing);
    SDL_AudioCVT conversion;
    SDL_BuildAudioCVT(&conversion, AUDIO_S16SYS, static_cast<Uint8>(samples->channels), samples->rate, MixerFormat,
                      MixerChannels, MixerRate);
    conversion.len = static_cast<int>(samples->bytes.size());
    samples->bytes.resize(samples->bytes.size() * conversion.len_mult);
    conversion.buf = samples->bytes.data();
    SDL_ConvertAudio(&conversion);
    if (Mix_Chunk* chunk = Mix_QuickLoad_RAW(conversion.buf, static_cast<Uint32>(conversion.len_cvt)))
        return Chunk(chunk, [device, samples](Mix_Chunk* played) {
            const std::lock_guard lock(device->changing);
            Mix_FreeChunk(played);
        });
    throw std::runtime_error(path + ": " + Mix_GetError());
} catch (const std::runtime_error& error) {
    console.Error(error.what());
    return nullptr;
}

}    // namespace

struct Sound::File {
    std::string path;
    double length = 0;
    std::shared_ptr<SoundDevice> device = SoundDevice::Get();
    std::optional<Task<Chunk>> samples;    // begun when it is first heard

    Task<Chunk> Samples() {
        if (!samples || (samples->IsDone() && !samples->Result()))    // there may have been no device to decode for
            samples = StartOnPool([path = path, device = device] { return Load(path, device); });
        return *samples;
    }
};

Sound::Sound(std::string path) : _file(std::make_shared<File>()) {
    _file->path = std::move(path);
    OggFile header(Path());    // the mixer would need an open device
    _file->length = ov_time_total(&header.stream, -1);
    if (_file->length <= 0) throw std::runtime_error(Path() + ": it has no length");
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

struct Voice::State : TaskOwner {
    State(std::shared_ptr<Sound::File> file, bool loops, float volume)
        : file(std::move(file)), loops(loops), volume(volume) {}

    const std::shared_ptr<Sound::File> file;
    const bool loops;
    float volume;
    bool isPaused = false;
    int channel = -1;
    Subscription onOpened;

    bool IsHeard() const { return channel >= 0 && file->device->voices[channel] == this; }
    int MixerVolume() const { return static_cast<int>(std::lround(volume * MIX_MAX_VOLUME)); }
    Task<> Begin() {
        SoundDevice& device = *file->device;
        if (device.isSilent) co_return;
        const Chunk chunk = co_await file->Samples();
        // Meanwhile the device may have been lost, or another have begun this already.
        if (!chunk || device.isSilent || IsHeard()) co_return;
        for (int free = 0; free < static_cast<int>(device.voices.size()); ++free) {
            if (Mix_Playing(free)) continue;
            device.voices[free] = this;
            channel = free;
            Mix_Volume(free, MixerVolume());
            Mix_PlayChannel(free, chunk.get(), loops ? -1 : 0);
            if (isPaused) Mix_Pause(free);
            co_return;
        }
    }
    void End() {
        if (!IsHeard()) return;
        const int fadeMilliseconds = loops ? 200 : 30;    // what is cut off clicks; the volume changes every 23 ms
        file->device->voices[channel] = nullptr;
        if (isPaused || Mix_FadeOutChannel(channel, fadeMilliseconds) == 0) Mix_HaltChannel(channel);
    }
};

Voice::Voice(const Sound& sound, bool loops, float volume)
    : _state(std::make_unique<State>(sound.GetFile(), loops, volume)) {
    const auto begin = [state = _state.get()] { ReportIfFails(state->Begin()); };
    if (loops) _state->onOpened = sound.GetFile()->device->Opened.Subscribe(begin);    // a single sound is over by then
    begin();
}

Voice::~Voice() { _state->End(); }

void Voice::SetVolume(float volume) {
    _state->volume = volume;
    if (_state->IsHeard()) Mix_Volume(_state->channel, _state->MixerVolume());
}

void Voice::SetPaused(bool paused) {
    if (std::exchange(_state->isPaused, paused) == paused || !_state->IsHeard()) return;
    if (paused) Mix_Pause(_state->channel);
    else Mix_Resume(_state->channel);
}

}    // namespace engine
