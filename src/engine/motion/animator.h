#pragma once
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/motion/clip.h"
#include "engine/scene/component.h"

namespace engine {

// Plays the clips that the view file gives it, one at a time, by game time. It begins anew whenever its node is shown,
// and stands still while it is disabled. A clip that doesn't loop stays at its end.
class Animator : public Component {
public:
    // Plays the clip of this trigger from its start, at once or when the node is next shown.
    void Fire(const std::string& trigger);
    void SetFlag(const std::string& name, bool value);
    bool Flag(const std::string& name) const { return _flags.contains(name); }
    void SetSpeed(float factor) { speed = factor; }
    void Rebind();                  // all flags off, and from the start
    void Advance(float seconds);    // by hand, also while it is disabled. 0 shows the pose
    bool IsPlaying() const { return _clip && !_isOver && IsActive(); }

    void OnCreated() override {
        if (!std::exchange(enabled, true)) SetEnabled(false);
    }
    void OnEnabled() override;
    void OnDisabled() override;
    void Describe(Fields& fields) override;

private:
    class Player;
    Clip* Choose();
    void Begin(Clip* clip);
    void GoOn();
    bool Show();        // false when what it showed made the animator begin another clip
    bool RunMarks();    // false when an operation began another clip, or hid or showed the node

    std::vector<Clip> clips;
    float speed = 1;
    bool enabled = true;    // from the view file, for OnCreated only

    std::set<std::string> _flags;
    Clip* _clip = nullptr;
    double _time = 0;
    std::size_t _nextMark = 0;
    unsigned _begun = 0;    // counts the clips
    bool _isOver = false;
    bool _beginsAnew = true;    // when it is shown
    std::shared_ptr<Player> _player;
};

}    // namespace engine
