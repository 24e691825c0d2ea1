/*
 * Keeps a list for the whole process of its network work, to which each entry adds a line. Entries
 * change their line by its id through ChangeLine, which holds the list's mutex and counts the
 * change. Lines copies the list under the same mutex, while Changes reads the counter without it.
 */
#include "engine/net/traffic.h"

#include <atomic>
#include <map>
#include <mutex>

#include "engine/base/clock.h"

namespace engine::traffic {
namespace {

struct LineList {
    std::mutex mutex;
    std::map<std::uint64_t, Line> lines;
    std::atomic<std::uint64_t> changes = 0;
};

// Never freed: the network threads may outlast the globals.
LineList& TheList() {
    static LineList& list = *new LineList;
    return list;
}

std::uint64_t AddLine(Kind kind) {
    LineList& list = TheList();
    std::lock_guard lock(list.mutex);
    // The counter's new value is also the id, so ids are unique but have gaps: add, change, add
    // gives the ids 1 and 3.
    return list.lines.emplace(++list.changes, Line{kind}).first->first;
}

// The change runs with the mutex held: it may use the list directly, but calling ChangeLine or
// Lines would lock the mutex twice. The line may be gone already, as Connect erases closed ones
// with the same ports.
template <class Change> void ChangeLine(std::uint64_t id, Change change) {
    LineList& list = TheList();
    std::lock_guard lock(list.mutex);
    if (const auto line = list.lines.find(id); line != list.lines.end()) change(line->second);
    ++list.changes;
}

}    // namespace

Entry::Entry(Kind kind) : _id(AddLine(kind)) {}

Entry::~Entry() {
    ChangeLine(_id, [this](const Line& line) {
        if (!line.isClosed || !line.remotePort || !clock.IsInHand()) TheList().lines.erase(_id);
    });
}

void Entry::Connect(int localPort, int remotePort) const {
    ChangeLine(_id, [&](Line& line) {
        std::erase_if(TheList().lines, [&](const auto& other) {    // the system has reused the closed socket's port
            return other.first != _id && other.second.isClosed && other.second.localPort == localPort &&
                   other.second.remotePort == remotePort;
        });
        line.localPort = localPort;
        line.remotePort = remotePort;
    });
}

void Entry::Send(std::size_t bytes) const {
    ChangeLine(_id, [&](Line& line) { line.sent += static_cast<std::int64_t>(bytes); });
}

void Entry::BeginRead() const {
    ChangeLine(_id, [](Line& line) { ++line.reads; });
}

void Entry::EndRead(std::size_t bytes) const {
    ChangeLine(_id, [&](Line& line) {
        --line.reads;
        line.received += static_cast<std::int64_t>(bytes);
    });
}

void Entry::Close() const {
    ChangeLine(_id, [](Line& line) { line.isClosed = true; });
}

Errand BeginErrand() { return std::make_shared<const Entry>(Kind::Errand); }

std::vector<Line> Lines() {
    LineList& list = TheList();
    std::lock_guard lock(list.mutex);
    std::vector<Line> lines;
    for (const auto& [id, line] : list.lines) lines.push_back(line);
    return lines;
}

std::uint64_t Changes() { return TheList().changes; }

}    // namespace engine::traffic
