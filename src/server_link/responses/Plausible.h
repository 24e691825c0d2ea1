#pragma once
#include <cstddef>
#include <cstdint>
#include <vector>

// Range checks for messages about a table. Each throws engine::FormatError when it fails.
namespace Tessaro::Plausible {

constexpr std::size_t Seats = 4;

void Require(bool holds, const char* otherwise);
void Position(int position);    // a seat, or -1 for who watches
void TileId(int id);
void Hand(const std::vector<int>& ids);
void Stack(const std::vector<int>& ids);
void PileCount(int count);
void Amount(std::int64_t chips);    // small enough to add a few without an overflow

}    // namespace Tessaro::Plausible
