#pragma once
#include <string>

namespace tests {

// The line of the test itself that led here, through whatever fixtures, as "tests/lobby/home/home_test.cpp:42: ". Empty
// on other threads than the test's.
std::string LineOfTest();

// Fails the test and ends it. The reason follows that line.
[[noreturn]] void GiveUp(const std::string& reason);

}    // namespace tests
