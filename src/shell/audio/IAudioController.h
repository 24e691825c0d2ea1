#pragma once
#include "engine/base/enum_names.h"
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

enum class AudioClipType {
    LobbyBackground = 0,
    ButtonClick = 1,
    Coins = 2,
    FiveSec = 3,
    InAppPurchase = 4,
    LevelUp = 5,
    Lost = 6,
    MyTurn = 7,
    TileTick = 8,
    Win = 9,
    BonusCollect = 10,
    PotDrop = 11,
    ChipSound = 12,
    SuperWheelBackground = 13,
    SuperWheelTick = 14,
    SuperWheelWin = 15
};

inline const engine::EnumNames& NamesOf(AudioClipType) {
    using enum AudioClipType;
    static const auto names = engine::MakeEnumNames<AudioClipType>({{LobbyBackground, "LobbyBackground"},
                                                                    {ButtonClick, "ButtonClick"},
                                                                    {Coins, "Coins"},
                                                                    {FiveSec, "FiveSec"},
                                                                    {InAppPurchase, "InAppPurchase"},
                                                                    {LevelUp, "LevelUp"},
                                                                    {Lost, "Lost"},
                                                                    {MyTurn, "MyTurn"},
                                                                    {TileTick, "TileTick"},
                                                                    {Win, "Win"},
                                                                    {BonusCollect, "BonusCollect"},
                                                                    {PotDrop, "PotDrop"},
                                                                    {ChipSound, "ChipSound"},
                                                                    {SuperWheelBackground, "SuperWheelBackground"},
                                                                    {SuperWheelTick, "SuperWheelTick"},
                                                                    {SuperWheelWin, "SuperWheelWin"}});
    return names;
}

// Music, one track at a time, and short sounds.
struct IAudioController : IDisposable {
    virtual void PlayMusic(AudioClipType type, float volume = 1) = 0;
    virtual void PlaySfx(AudioClipType type, float volume = 1, float delay = 0) = 0;
    virtual void StopMusic() = 0;
    virtual void StopSfx(AudioClipType type) = 0;
};

}    // namespace Tessaro
