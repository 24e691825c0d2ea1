/*
 * Starts a child process with its output and errors tied to two pipes, reads both until they end,
 * then collects the exit status. Pipe closes its ends on each way out, exceptions included.
 */
#include "engine/device/program.h"

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <system_error>

extern char** environ;

namespace engine {
namespace {

// Takes the code as an argument because posix_spawnp returns its error instead of setting errno.
[[noreturn]] void Fail(const std::string& name, int code) {
    throw std::system_error(code, std::generic_category(), name);
}

struct Pipe {
    Pipe() {
        // Close-on-exec keeps these ends out of other programs started meanwhile, which would hold
        // the pipe open. The copies made by dup2 don't inherit the flag, so the child keeps its
        // two.
        if (::pipe2(ends, O_CLOEXEC) != 0) Fail("pipe", errno);
    }
    ~Pipe() { Close(0), Close(1); }
    Pipe(const Pipe&) = delete;
    void Close(int end) {
        if (ends[end] >= 0) ::close(ends[end]);
        // Marks the end as closed, so that the destructor doesn't close a number that may be in
        // use again.
        ends[end] = -1;
    }
    int ends[2] = {-1, -1};
};

}    // namespace

ProgramResult RunProgram(const std::string& name, const std::vector<std::string>& arguments) {
    std::vector<char*> list{const_cast<char*>(name.c_str())};
    for (const std::string& argument : arguments) list.push_back(const_cast<char*>(argument.c_str()));
    list.push_back(nullptr);

    Pipe output, errors;
    posix_spawn_file_actions_t actions;
    ::posix_spawn_file_actions_init(&actions);
    ::posix_spawn_file_actions_addopen(&actions, STDIN_FILENO, "/dev/null", O_RDONLY, 0);
    ::posix_spawn_file_actions_adddup2(&actions, output.ends[1], STDOUT_FILENO);
    ::posix_spawn_file_actions_adddup2(&actions, errors.ends[1], STDERR_FILENO);
    pid_t child = 0;
    const int failure = ::posix_spawnp(&child, name.c_str(), &actions, nullptr, list.data(), environ);
    ::posix_spawn_file_actions_destroy(&actions);
    if (failure) Fail(name, failure);
    // As long as this process holds a writing end, read would never report the end of the output.
    output.Close(1), errors.Close(1);

    // Side by side: a program that fills one pipe while we wait for the other would hang.
    ProgramResult result;
    std::string* const texts[] = {&result.output, &result.errors};
    pollfd both[] = {{output.ends[0], POLLIN, 0}, {errors.ends[0], POLLIN, 0}};
    while (both[0].fd >= 0 || both[1].fd >= 0) {
        if (::poll(both, 2, -1) < 0 && errno != EINTR) break;
        for (int i = 0; i < 2; ++i) {
            if (both[i].fd < 0 || !both[i].revents) continue;
            char part[4096];
            const ssize_t got = ::read(both[i].fd, part, sizeof part);
            if (got > 0) texts[i]->append(part, static_cast<std::size_t>(got));
            else if (got == 0 || errno != EINTR) both[i].fd = -1;
        }
    }
    int status = 0;
    while (::waitpid(child, &status, 0) < 0 && errno == EINTR) continue;
    // A child ended by SIGKILL, signal 9, gives 137.
    result.exitCode = WIFSIGNALED(status) ? 128 + WTERMSIG(status) : WEXITSTATUS(status);
    return result;
}

// The kernel says so in the file's name.
bool IsProgramReplaced() { return std::filesystem::read_symlink("/proc/self/exe").string().ends_with(" (deleted)"); }

}    // namespace engine
