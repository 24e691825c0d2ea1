#pragma once
#include <benchmark/benchmark.h>

#include <string>

namespace benchmarks {

using Measured = void (*)(benchmark::State&);
using Program = void (*)();
using Ratio = double (*)();

// A side whose time is not that of an iteration, as the longest of many frames, says it in this counter.
inline constexpr const char* OwnNanoseconds = "nanoseconds";

inline bool isOnlyTried = false;    // by the tests, where times say nothing: a figure may cut its work short

// One line of ./bench: the time that `ours` takes as a ratio to `reference`, both measured in turns, and its limit.
// Make it a static object of a .cpp file in this folder; the name has no blanks.
struct Figure {
    Figure(std::string name, double limit, Measured ours, Measured reference);
    // Each in a process of its own, where nothing is loaded yet.
    Figure(std::string name, double limit, Program ours, Program reference);
    // What is no matter of time: this finds the ratio by itself, in one run. It has a process of its own, too.
    Figure(std::string name, double limit, Ratio ratio);

    std::string Name;
    double Limit;
    Measured Ours = nullptr, Reference = nullptr;
    Program OurProgram = nullptr, ReferenceProgram = nullptr;
    Ratio OwnRatio = nullptr;
};

}    // namespace benchmarks
