#pragma once
#include <benchmark/benchmark.h>

#include <string>

namespace benchmarks {

using Measured = void (*)(benchmark::State&);

// One line of ./bench: the time that `ours` takes beside `reference` in the same run, and the most that it may be. Make it a
// static object of a .cpp file in this folder; the name has no blanks.
struct Figure {
    Figure(std::string name, double limit, Measured ours, Measured reference);

    std::string Name;
    double Limit;
    Measured Ours, Reference;
};

}  // namespace benchmarks
