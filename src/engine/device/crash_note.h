#pragma once
#include <string>
#include <string_view>

// What a crash leaves for the next run: the signal, the build, the calls that led there, and the last lines of the log.
namespace engine {

// From now on a crash on any thread writes a note in that folder, and then ends the process as it would have without.
// Only the thread that calls this can tell of its own stack overflow. Without a folder nothing is written.
void KeepCrashNote(const std::string& folder);
void AddToCrashNote(std::string_view line);    // only the last few are kept, and their beginnings. Any thread
// The newest note, which is deleted; empty when there is none.
std::string TakeCrashNote(const std::string& folder);

std::string BuildId();    // of this program; the linker makes it from the content. Empty when it made none

}    // namespace engine
