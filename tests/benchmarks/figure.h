#pragma once
#include <benchmark/benchmark.h>

#include <string>

namespace benchmarks {

using Measured = void (*)(benchmark::State&);
using Program = void (*)();
using Ratio = double (*)();

// A side that measures something else than an iteration, as the longest of many frames, reports it in this counter.
inline constexpr const char* OwnNanoseconds = "nanoseconds";

inline bool isOnlyTried = false;    // set by the tests, which ignore times: a figure may then do less work

// One line of ./bench: the time that `ours` takes as a ratio to `reference`, both measured in turns, and its limit.
// Make it a static object of a .cpp file in this folder; the name has no blanks.
struct Figure {
    Figure(std::string name, double limit, Measured ours, Measured reference);
    // Each in a process of its own, where nothing is loaded yet.
    Figure(std::string name, double limit, Program ours, Program reference);
    // For figures other than times: `ratio` returns the result of one run, also in a process of its own.
    Figure(std::string name, double limit, Ratio ratio);

    std::string Name;
    double Limit;
    Measured Ours = nullptr, Reference = nullptr;
    Program OurProgram = nullptr, ReferenceProgram = nullptr;
    Ratio OwnRatio = nullptr;
};

}    // namespace benchmarks
