/*
 * Plays a script to one client: Run sends lines until it meets an await or a wait, and then Hear
 * or the alarm calls Run again, which goes on at _next.
 */
#include "standin/game_server/script.h"

#include <cstdlib>
#include <fstream>
#include <stdexcept>

namespace standin {

Script::Lines Script::Read(const std::string& file) {
    std::ifstream input(file);
    if (!input) throw std::runtime_error("can't read " + file);
    Lines lines;
    for (std::string line; std::getline(input, line);) {
        if (line.starts_with("{") || line.starts_with("await ") || line.starts_with("wait ")) lines.push_back(line);
        else if (!line.empty() && line[0] != '#') throw std::runtime_error(file + " says: " + line);
    }
    return lines;
}

void Script::Hear(int command) {
    if (command != _awaited) return;
    // Cleared before Run, which may set the next awaited command. Clearing it afterwards would
    // wipe that one out.
    _awaited = 0;
    Run();
}

void Script::Run() {
    while (_next < _lines.size()) {
        const std::string& line = _lines[_next++];
        if (line.starts_with("{")) _client.Send(line);
        else if (line.starts_with("await ")) {
            _awaited = std::atoi(line.c_str() + 6);
            return;
        } else {
            _pause = _clockwork.After(std::atof(line.c_str() + 5), [this] { Run(); });
            return;
        }
    }
}

}    // namespace standin
