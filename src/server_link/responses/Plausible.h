#pragma once
#include <cstddef>
#include <cstdint>
#include <vector>

// What a message must keep to before a table can be made of it. Each throws engine::FormatError otherwise.
namespace Tessaro::Plausible {

constexpr std::size_t Seats = 4;

void Require(bool holds, const char* otherwise);
void Position(int position);    // a seat, or -1 for who watches
void TileId(int id);
void Hand(const std::vector<int>& ids);
void Stack(const std::vector<int>& ids);
void PileCount(int count);
void Amount(std::int64_t chips);    // one that can be added to a few others

}    // namespace Tessaro::Plausible
