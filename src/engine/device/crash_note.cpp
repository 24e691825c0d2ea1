#include "engine/device/crash_note.h"

#include <dlfcn.h>
#include <fcntl.h>
#include <link.h>
#include <ucontext.h>
#include <unistd.h>
#include <unwind.h>

#include <array>
#include <atomic>
#include <charconv>
#include <csignal>
#include <cstring>
#include <exception>
#include <span>
#include <utility>

#include "engine/base/bytes.h"
#include "engine/base/errors.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

constexpr const char* NoteName = "/crash.txt";

// A signal handler may neither allocate nor lock, so all it needs is made before, and never freed: the program may
// crash while its globals are destroyed.
struct NoteParts {
    std::string path, title;
};
const NoteParts* noteParts = nullptr;
std::array<std::array<char, 200>, 24> lastLines;
std::atomic<unsigned> lineCount = 0;
int noteFile = -1;

void WriteText(std::string_view text) {
    [[maybe_unused]] const ssize_t written = ::write(noteFile, text.data(), text.size());    // a full disk gets less
}

void WriteAddress(std::uintptr_t address) {
    std::array<char, 2 * sizeof address> digits;
    const char* end = std::to_chars(digits.begin(), digits.end(), address, 16).ptr;
    WriteText(" 0x");
    WriteText({digits.data(), end});
}

struct Calls {
    int left = 64;
    bool isHandler = true;    // the signal handler's own calls come first
    const link_map* module = nullptr;
};

// Called for each function on the stack, from the innermost on. Each line has what addr2line takes: the program or a
// library, and addresses in it.
_Unwind_Reason_Code WriteCall(_Unwind_Context* context, void* data) {
    Calls& calls = *static_cast<Calls*>(data);
    int isInterrupted = 0;    // by the signal. Others return to the address, which may be in the next line or function
    std::uintptr_t address = _Unwind_GetIPInfo(context, &isInterrupted);
    if (isInterrupted) calls.isHandler = false;
    else --address;
    if (calls.isHandler) return _URC_NO_REASON;

    dl_find_object found;
    if (_dl_find_object(reinterpret_cast<void*>(address), &found) != 0) return _URC_END_OF_STACK;
    const link_map* module = found.dlfo_link_map;
    if (std::exchange(calls.module, module) != module) {
        WriteText("\n");
        WriteText(*module->l_name ? module->l_name : program_invocation_short_name);
    }
    WriteAddress(address - module->l_addr);
    return --calls.left > 0 ? _URC_NO_REASON : _URC_END_OF_STACK;
}

void WriteNote(int signal, const siginfo_t& info) {
    noteFile = ::open(noteParts->path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (noteFile < 0) return;
    for (unsigned i = 0; i < lastLines.size(); ++i) {
        const char* line = lastLines[(lineCount + i) % lastLines.size()].data();
        if (*line) WriteText(line), WriteText("\n");
    }
    WriteText(noteParts->title);
    WriteText(::sigabbrev_np(signal));
    if (info.si_code > 0) {    // a fault, not a signal that was sent
        WriteText(" at");
        WriteAddress(reinterpret_cast<std::uintptr_t>(info.si_addr));
    }
    Calls calls;
    _Unwind_Backtrace(WriteCall, &calls);
    WriteText("\n");
}

// A call through a broken pointer leads to an address without code, from which the unwinder finds no caller. So it gets
// the registers as they would be after the return.
void ReturnFromBrokenCall([[maybe_unused]] mcontext_t& registers) {
#ifdef __x86_64__
    auto &instruction = registers.gregs[REG_RIP], &stack = registers.gregs[REG_RSP];
    dl_find_object found;
    if (_dl_find_object(reinterpret_cast<void*>(instruction), &found) == 0) return;
    instruction = *reinterpret_cast<const greg_t*>(stack) - 1;
    stack += sizeof instruction;
#endif
}

std::atomic<pid_t> crashedThread = 0;
int endingSignal = 0;

void OnCrash(int signal, siginfo_t* info, void* state) {
    auto& context = *static_cast<ucontext_t*>(state);
    pid_t first = 0;
    if (crashedThread.compare_exchange_strong(first, ::gettid())) {
        endingSignal = signal;
        const mcontext_t registers = context.uc_mcontext;
        ReturnFromBrokenCall(context.uc_mcontext);
        WriteNote(signal, *info);
        context.uc_mcontext = registers;
    } else if (first != ::gettid()) {
        for (;;) ::pause();    // the other thread writes its note, and ends the process
    }    // else the note itself has crashed
    // The process ends once the handler returns, so that a core dump shows what crashed, not the handler. A fault then
    // happens again, which also brings its address into the dump and the kernel's log. Other signals are sent anew.
    std::signal(endingSignal, SIG_DFL);
    if (signal == endingSignal && info->si_code > 0) return;
    ::raise(endingSignal);
    ::sigdelset(&context.uc_sigmask, endingSignal);
}

std::terminate_handler usualTerminate = nullptr;

void NoteException() {
    if (const std::exception_ptr error = std::current_exception()) try {
            AddToCrashNote("Nobody caught " + ToText(Describe(error)));
        } catch (...) {}
    usualTerminate();
}

}    // namespace

void KeepCrashNote(const std::string& folder, const std::string& version) {
    if (folder.empty()) return;
    noteParts = new NoteParts{folder + NoteName,
                              Format("{0}, build {1} {2}: SIG", program_invocation_short_name, version, BuildId())};
    if (!usualTerminate) usualTerminate = std::set_terminate(NoteException);

    static std::array<char, 65536> stack;
    const stack_t ownStack{.ss_sp = stack.data(), .ss_flags = 0, .ss_size = stack.size()};
    ::sigaltstack(&ownStack, nullptr);
    struct sigaction action{}, usual;
    action.sa_sigaction = OnCrash;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK;
    for (const int signal : {SIGSEGV, SIGBUS, SIGILL, SIGFPE, SIGABRT})
        if (::sigaction(signal, nullptr, &usual) == 0 && usual.sa_handler == SIG_DFL)    // a sanitizer has its own
            ::sigaction(signal, &action, nullptr);
}

void AddToCrashNote(std::string_view line) {
    auto& place = lastLines[lineCount++ % lastLines.size()];
    place[line.copy(place.data(), place.size() - 1)] = '\0';
}

void ClearCrashNote() {
    for (auto& line : lastLines) line.front() = '\0';
}

std::string TakeCrashNote(const std::string& folder) try {
    if (folder.empty()) return {};
    const std::string path = folder + NoteName, note = files::ReadText(path);
    const DateTime time = files::GetInfo(path).written;
    files::DeleteFile(path);
    if (note.empty()) return {};    // the disk was full
    return Format("An earlier run crashed at {0:yyyyMMdd HH:mm:ss}. Its last lines:\n{1}", time, RepairUtf8(note));
} catch (const FileError&) { return {}; }

std::string BuildId() {
    std::string id;
    const auto read = [](dl_phdr_info* program, std::size_t, void* result) {
        for (const auto& segment : std::span(program->dlpi_phdr, program->dlpi_phnum)) {
            if (segment.p_type != PT_NOTE) continue;
            const char* note = reinterpret_cast<const char*>(program->dlpi_addr + segment.p_vaddr);
            for (const char* end = note + segment.p_memsz; note < end;) {
                const auto padded = [](std::size_t size) { return (size + 3) / 4 * 4; };
                const auto& head = *reinterpret_cast<const ElfW(Nhdr)*>(note);
                const char* content = note + sizeof head + padded(head.n_namesz);
                if (head.n_type == NT_GNU_BUILD_ID)
                    *static_cast<std::string*>(result) = ToHex(ToBytes({content, head.n_descsz}));
                note = content + padded(head.n_descsz);
            }
        }
        return 1;    // only the program, which comes first; its libraries have notes, too
    };
    ::dl_iterate_phdr(read, &id);
    return id;
}

}    // namespace engine
