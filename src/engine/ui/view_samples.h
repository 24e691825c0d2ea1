#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/scene/node.h"

namespace engine {

// Views opened without the code that usually drives them: by `play --view NAME`, and by the test that draws them all.
// Most show what their file says. Those that code fills get plausible data from a function, which their folder adds
// here.
class ViewSamples {
public:
    using Fill = std::function<void(Node& view)>;
    void Add(std::string view, Fill fill) { _samples[std::move(view)] = {std::move(fill), false}; }
    // Not on a screen's canvas.
    void AddInWorld(std::string view, Fill fill = {}) { _samples[std::move(view)] = {std::move(fill), true}; }

    Ref<Node> Open(const std::string& view) const;    // throws ViewFileError

private:
    struct Sample {
        Fill fill;
        bool isInWorld = false;
    };
    std::map<std::string, Sample> _samples;
};

inline ViewSamples viewSamples;

}    // namespace engine
