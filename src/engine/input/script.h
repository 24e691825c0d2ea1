#pragma once
#include <string>
#include <vector>

namespace engine {

// A file of things to do, one a line, each in a frame of its own or several:
//
//   click Menu/Play           a node, as for Input::Click; it is waited for, ten seconds at most
//   click 640 360             or a place on the screen, in pixels from its lower left corner
//   press Tile                the same for press and move; release
//   drag Tile 0 300           by so many pixels
//   wheel 0 -1                the mouse's wheel where the pointer is, by notches to the right and away from the player
//   key Escape
//   type Merhaba!
//   wait 0.5                  seconds
//   # a remark
class InputScript {
public:
    explicit InputScript(const std::string& path);    // throws std::runtime_error, as Step does: "file:line: reason"
    bool Step();                                      // before each frame; false once everything is done

private:
    struct Line {
        int number;
        std::string what, with;
    };
    void Do(const Line& line);

    std::string _path;
    std::vector<Line> _lines;
    std::size_t _next = 0;
    double _since = -1;    // when the next line's turn came
};

}    // namespace engine
