#pragma once
#include <string>
#include <string_view>

// What a crash leaves for the next run: the signal, the build, the calls that led there, and the last lines of the log.
namespace engine {

// From now on a crash on any thread writes a note into that folder, and then ends the process as usual. A stack
// overflow is noted only on the thread that calls this. With an empty path nothing is written.
void KeepCrashNote(const std::string& folder, const std::string& version);
void AddToCrashNote(std::string_view line);              // keeps the beginnings of the last few lines. Any thread
void ClearCrashNote();                                   // forgets those lines
std::string TakeCrashNote(const std::string& folder);    // the newest, and deletes it; empty when there is none

std::string BuildId();    // of this program; the linker makes it from the content. Empty when it made none

}    // namespace engine
