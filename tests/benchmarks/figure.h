#pragma once
#include <benchmark/benchmark.h>

#include <string>

namespace benchmarks {

using Measured = void (*)(benchmark::State&);

// One line of ./bench: the time that `ours` takes as a ratio to `reference`, both measured in turns, and its limit. Make it
// a static object of a .cpp file in this folder; the name has no blanks.
struct Figure {
    Figure(std::string name, double limit, Measured ours, Measured reference);

    std::string Name;
    double Limit;
    Measured Ours, Reference;
};

}  // namespace benchmarks
