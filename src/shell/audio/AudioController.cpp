#include "shell/audio/AudioController.h"

#include "engine/assets/assets.h"
#include "lobby/models/SettingsModel.h"
#include "shell/contexts/ITransitionManager.h"
#include "shell/events/ITimingManager.h"
#include "shell/ui/ButtonBase.h"
#include "shell/utils/Constants.h"

namespace Tessaro {

AudioController::AudioController(engine::Ref<IAudioMixerService> audioMixerService, IServiceLocator& locator)
    : _audioMixerService(std::move(audioMixerService))
    , _settingsModel(locator.Require<SettingsModel>())
    , _audioClips(engine::LoadAsset<AudioClipsData>(Constants::Audio::DataKey)) {
    const auto start = engine::TimeSpan::FromSeconds(1);
    _start = locator.Require<ITimingManager>()->SetDelayed(start, [this] { ApplySoundSetting(); });
    _onSound = _settingsModel->OnSoundChanged.Subscribe([this] { ApplySoundSetting(); });
    _onContext = locator.Require<ITransitionManager>()->OnContextChanged.Subscribe([this](IContext&) { StopAll(); });
    _onClick = ButtonBase::OnButtonClicked.Subscribe([this] { PlaySfx(AudioClipType::ButtonClick, 1, 0); });
}

void AudioController::PlayMusic(AudioClipType type, float volume) { engine::ReportIfFails(StartMusic(type, volume)); }
void AudioController::PlaySfx(AudioClipType type, float volume, float delay) {
    engine::ReportIfFails(StartSfx(type, volume, delay));
}

void AudioController::ApplySoundSetting() {
    if (!_audioMixerService) return;
    const float volume = _settingsModel->IsSoundActive() ? 1 : 0;
    _audioMixerService->SetMusicVolume(volume);
    _audioMixerService->SetSfxVolume(volume);
}

engine::Task<engine::SoundPtr> AudioController::FindClip(AudioClipType type) {
    try {
        const auto clips = co_await _audioClips;
        co_return clips->Find(type);
    } catch (const std::exception&) {}    // the loader has reported it
    co_return nullptr;
}

engine::Task<> AudioController::StartMusic(AudioClipType type, float volume) {
    const int stops = _musicStops;
    const auto clip = co_await FindClip(type);
    if (stops == _musicStops && _audioMixerService) _audioMixerService->PlayMusic(clip, volume);
}

engine::Task<> AudioController::StartSfx(AudioClipType type, float volume, float delay) {
    const int stops = _sfxStops[type];
    const auto clip = co_await FindClip(type);
    if (stops != _sfxStops[type] || !_audioMixerService) co_return;
    const auto remember = [ids = _cachedSfxIds, type](std::uint64_t id) { (*ids)[type] = id; };
    if (delay > 0) _audioMixerService->PlaySfxWithDelay(delay, Constants::Audio::SfxGroup, clip, volume, remember);
    else remember(_audioMixerService->PlaySfx(Constants::Audio::SfxGroup, clip, volume));
}

void AudioController::StopMusic() {
    ++_musicStops;
    if (_audioMixerService) _audioMixerService->StopMusic();
}

void AudioController::StopSfx(AudioClipType type) {
    ++_sfxStops[type];
    if (_audioMixerService) _audioMixerService->StopSfx((*_cachedSfxIds)[type]);
}

void AudioController::StopAll() {
    StopMusic();
    for (const auto& member : NamesOf(AudioClipType()).Members()) StopSfx(static_cast<AudioClipType>(member.value));
}

void AudioController::Dispose() {
    _start.Cancel();
    _onSound.Cancel();
    _onContext.Cancel();
    _onClick.Cancel();
}

}    // namespace Tessaro
