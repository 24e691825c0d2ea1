#pragma once
#include <cstdint>
#include <random>

namespace engine {

// For games, not for secrets.
class Random {
public:
    Random();    // seeded by the system
    explicit Random(std::uint64_t seed) { Seed(seed); }
    void Seed(std::uint64_t seed) { _engine.seed(seed); }

    double Next();                                             // 0 to 1, without 1
    float Between(float from, float to);                       // both ends
    int Index(int count);                                      // 0 to count - 1
    std::int64_t Whole(std::int64_t from, std::int64_t to);    // both ends

private:
    std::mt19937_64 _engine;
};

inline Random random;    // main thread only

}    // namespace engine
