/*
 * Picks one clip at a time, keeps its play time and shows its poses. A flag change, a fired
 * trigger or the node being shown leads to Begin, which resets the play state and, through GoOn,
 * lists the Player for the motion phase. From then on StepMotion drives Advance until the clip
 * ends or the animator is inactive. Poses and marks can run code that calls Begin again, so _begun
 * is compared before and after them to notice that.
 */
#include "engine/motion/animator.h"

#include "engine/base/console.h"
#include "engine/motion/moving.h"

namespace engine {

class Animator::Player : public Moving {
public:
    explicit Player(Animator* animator) : _animator(animator) {}
    void Step(double seconds) override { _animator->Advance(static_cast<float>(seconds)); }
    bool IsOver() const override { return !_animator || !_animator->IsPlaying(); }

private:
    Ref<Animator> _animator;
};

// The first clip whose flag is set wins, wherever it stands in the list, else the first clip with
// neither flag nor trigger. Null when there is neither.
Clip* Animator::Choose() {
    Clip* plain = nullptr;
    for (Clip& clip : clips) {
        if (!clip.flag.empty() && Flag(clip.flag)) return &clip;
        if (!plain && clip.flag.empty() && clip.trigger.empty()) plain = &clip;
    }
    return plain;
}

void Animator::Begin(Clip* clip) {
    ++_begun;
    _clip = clip;
    _time = 0;
    _nextMark = 0;
    _isOver = false;
    if (clip)
        std::stable_sort(clip->marks.begin(), clip->marks.end(),
                         [](const auto& a, const auto& b) { return a.at < b.at; });
    GoOn();
}

void Animator::GoOn() {
    if (!IsPlaying()) return;
    if (!_player) _player = std::make_shared<Player>(this);
    StartMoving(_player);
    Show();
}

void Animator::Fire(const std::string& trigger) {
    const auto clip =
        std::find_if(clips.begin(), clips.end(), [&](const Clip& each) { return each.trigger == trigger; });
    if (clip == clips.end())
        return console.Warning("the animator of " + GetNode().Name() + " has no clip for " + trigger);
    // Otherwise a clip fired while the node is hidden would give way to Choose in OnEnabled.
    _beginsAnew = false;
    Begin(&*clip);
}

void Animator::SetFlag(const std::string& name, bool value) {
    const Clip* before = Choose();
    if (value) _flags.insert(name);
    else _flags.erase(name);
    // Compares the choices, not _clip: a fired clip plays on when the flag doesn't alter the
    // choice.
    if (Clip* now = Choose(); now != before) Begin(now);
}

void Animator::Rebind() {
    _flags.clear();
    Begin(Choose());
}

void Animator::OnEnabled() {
    if (std::exchange(_beginsAnew, false)) Begin(Choose());
    else GoOn();
}

void Animator::OnDisabled() { _beginsAnew = !GetNode().IsActiveInScene(); }

bool Animator::Show() {
    const unsigned begun = _begun;
    for (const Clip::Part& part : _clip->parts) {
        part.Show(static_cast<float>(_time));
        if (_begun != begun) return false;
    }
    return true;
}

bool Animator::RunMarks() {
    const unsigned begun = _begun;
    const bool wasActive = IsActive();
    while (_nextMark < _clip->marks.size() && _clip->marks[_nextMark].at <= _time + Hair) {
        const Clip::Mark& mark = _clip->marks[_nextMark++];
        Guarded([&] { mark.call.Raise(); });
        if (_begun != begun || IsActive() != wasActive) return false;
    }
    return true;
}

void Animator::Advance(float seconds) {
    double left = std::max(0.f, seconds * speed);
    while (_clip && !_isOver) {
        const double length = _clip->Length(), room = length - _time;
        const bool ends = left + Hair >= room;
        _time = ends ? length : _time + left;
        // The end is shown and its marks run before a loop starts over. With length 1 and _time
        // 0.9, a step of 0.3 shows 1, then 0.2.
        if (!Show() || !RunMarks() || !ends) return;
        left = std::max(0., left - room);
        // A looping clip without length would never use up the time, so it ends like any other.
        if (_clip->loops && length > Hair) _time = _nextMark = 0;
        else _isOver = true;
    }
}

void Animator::Describe(Fields& fields) {
    fields.Records("clip", clips);
    fields.Value("speed", speed, Need::Optional);
    fields.Value("enabled", enabled, Need::Optional);
}

}    // namespace engine
