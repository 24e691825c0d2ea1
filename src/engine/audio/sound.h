#pragma once
#include <memory>
#include <string>
#include <string_view>

namespace engine {

// A sound file. It is decoded when it is first heard.
class Sound {
public:
    explicit Sound(std::string path);    // throws std::runtime_error with file and reason
    ~Sound();
    const std::string& Path() const;
    double Length() const;    // seconds

    struct File;
    const std::shared_ptr<File>& GetFile() const { return _file; }

private:
    std::shared_ptr<File> _file;
};

using SoundPtr = std::shared_ptr<const Sound>;

SoundPtr GetSound(std::string_view name);    // of assets/sounds, without extension: "Win". Throws as Sound does
void FromField(std::string_view text, SoundPtr& sound);    // the same, in a view file

// A playing sound, which ends with this object. Without a sound device it is silent; a loop is heard as soon as there
// is one.
class Voice {
public:
    Voice(const Sound& sound, bool loops, float volume);
    Voice(const Voice&) = delete;
    ~Voice();
    void SetVolume(float volume);    // 0 to 1
    void SetPaused(bool paused);     // false resumes where it paused

    struct State;

private:
    std::unique_ptr<State> _state;
};

}    // namespace engine
