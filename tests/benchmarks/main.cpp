/*
 * Measures figures, each a ratio that may not exceed its limit, and exits with 1 if one does.
 * Figures enter a common list from their constructors, before main runs; main sorts them, picks
 * those whose name contains the pattern and hands each to Holds, or to Runs for a mere trial.
 * Timings inside the process go through the benchmark library into BestTimes. Programs and ratios
 * of their own are measured in child processes, which are this same executable started with other
 * arguments and which answer with one printed number.
 */
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <limits>
#include <map>
#include <stdexcept>
#include <vector>

#include "engine/assets/home_folder.h"
#include "engine/base/console.h"
#include "tests/benchmarks/figure.h"

namespace benchmarks {

// Constants in several files register during static initialisation, whose order between files
// isn't fixed. A static inside a function exists as soon as the first of them asks for it.
static std::vector<Figure>& Figures() {
    static std::vector<Figure> figures;
    return figures;
}

// Each constructor sets another kind of member, and Runs and Holds choose their way by which one
// is set. The list gets a copy, so sorting it leaves the constants alone.
Figure::Figure(std::string name, double limit, Measured ours, Measured reference)
    : Name(std::move(name)), Limit(limit), Ours(ours), Reference(reference) {
    Figures().push_back(*this);
}
Figure::Figure(std::string name, double limit, Program ours, Program reference)
    : Name(std::move(name)), Limit(limit), OurProgram(ours), ReferenceProgram(reference) {
    Figures().push_back(*this);
}

Figure::Figure(std::string name, double limit, Ratio ratio) : Name(std::move(name)), Limit(limit), OwnRatio(ratio) {
    Figures().push_back(*this);
}

// What went wrong, if anything. The fields have other names in Debian 13's library than in Debian 12's.
template <class Run> static std::string ErrorOf(const Run& run) {
    if constexpr (requires { run.error_occurred; }) return run.error_occurred ? run.error_message : "";
    else return run.skipped ? run.skip_message : "";
}

// Keeps the best time of each side: other work on the machine can only make it worse.
class BestTimes : public benchmark::BenchmarkReporter {
public:
    bool ReportContext(const Context&) override { return true; }
    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            if (const std::string error = ErrorOf(run); !error.empty()) _error = error;
            // The name is the "ours" or "reference" given at registration. Starting from the
            // largest double lets the first time replace it.
            double& best =
                _best.try_emplace(run.run_name.function_name, std::numeric_limits<double>::max()).first->second;
            // A benchmark that finds its own time, such as the longest frame, leaves it in this
            // counter, and it then counts instead of the processor time per iteration.
            const auto own = run.counters.find(OwnNanoseconds);
            best = std::min(best, own == run.counters.end() ? run.GetAdjustedCPUTime() : own->second.value);
        }
    }
    // Both sides must have been reported before, as at throws for a missing one.
    double Ratio() const { return _best.at("ours") / _best.at("reference"); }
    const std::string& Error() const { return _error; }

private:
    std::map<std::string, double> _best;
    std::string _error;
};

constexpr int Rounds = 10, MostRounds = 40;    // more only where the limit seems to be exceeded

static bool IsWithin(const Figure& figure, double ratio) {
    std::printf("%s %.3g %.3g\n", figure.Name.c_str(), ratio, figure.Limit);
    std::fflush(stdout);
    // A ratio equal to the limit passes; NaN, as from 0 / 0, compares false and fails.
    if (ratio <= figure.Limit) return true;
    std::fprintf(stderr, "%s: over its limit\n", figure.Name.c_str());
    return false;
}

// A process that is started with this prints the processor time that it took, or the ratio that it found.
constexpr char Alone[] = "--alone";
static int RunAlone(const std::string& name, const std::string& side) {
    for (const Figure& figure : Figures()) {
        if (figure.Name != name) continue;
        if (figure.OwnRatio) {
            std::printf("%f\n", figure.OwnRatio());
        } else {
            // Counts the processor time of all threads of this process, without its start-up.
            const std::clock_t start = std::clock();
            (side == "ours" ? figure.OurProgram : figure.ReferenceProgram)();
            std::printf("%f\n", static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC);
        }
        // _Exit neither flushes streams nor runs static destructors, so the number must be pushed
        // out first.
        std::fflush(stdout);
        std::_Exit(0);
    }
    // Nothing is printed for an unknown name, which makes MeasureAlone in the parent throw.
    return 1;
}
static double MeasureAlone(const Figure& figure, const char* side) {
    // The allocator's cache of each thread would count as in use.
    const std::string settings = figure.OwnRatio ? "GLIBC_TUNABLES=glibc.malloc.tcache_count=0 " : "";
    // The link leads to the running executable itself. The setting stands before the command
    // because glibc reads it as a process starts, so it can't be changed from within. The figure's
    // name isn't quoted and must be a single plain word for the shell.
    const std::string command = settings + "'" + std::filesystem::read_symlink("/proc/self/exe").string() + "' " +
                                Alone + " " + figure.Name + " " + side;
    std::FILE* output = ::popen(command.c_str(), "r");
    double seconds = 0;
    const bool isRead = output && std::fscanf(output, "%lf", &seconds) == 1;
    if (output) ::pclose(output);
    if (!isRead) throw std::runtime_error(command + " says nothing");
    return seconds;
}
static bool HoldsAlone(const Figure& figure) {
    double ours = std::numeric_limits<double>::max(), reference = ours;
    // Ten rounds are certain; up to thirty more follow while the best times are over the limit.
    // With a limit of 1.2, bests of 1.3 s and 1 s go on, and stop once ours falls to 1.15 s.
    for (int round = 0; round < Rounds || (round < MostRounds && ours / reference > figure.Limit); ++round) {
        ours = std::min(ours, MeasureAlone(figure, "ours"));
        reference = std::min(reference, MeasureAlone(figure, "reference"));
    }
    return IsWithin(figure, ours / reference);
}

// For the tests: our side only has to run without an error.
constexpr char Once[] = "--once";
static bool Runs(const Figure& figure) {
    if (figure.OurProgram) return MeasureAlone(figure, "ours") > 0;
    // Called in this process, because isOnlyTried is set here and a child wouldn't know of it.
    if (figure.OwnRatio) return figure.OwnRatio(), true;
    benchmark::ClearRegisteredBenchmarks();
    benchmark::RegisterBenchmark("ours", figure.Ours)->Iterations(1);
    BestTimes times;
    benchmark::RunSpecifiedBenchmarks(&times, "all");
    if (!times.Error().empty()) std::fprintf(stderr, "%s: %s\n", figure.Name.c_str(), times.Error().c_str());
    return times.Error().empty();
}

static bool Holds(const Figure& figure) {
    if (figure.OurProgram) return HoldsAlone(figure);
    if (figure.OwnRatio) return IsWithin(figure, MeasureAlone(figure, "ratio"));
    constexpr double Seconds = 0.02;
    // Registrations are global; without this "all" would run the earlier figures again.
    benchmark::ClearRegisteredBenchmarks();
    benchmark::RegisterBenchmark("ours", figure.Ours)->MinTime(Seconds);
    benchmark::RegisterBenchmark("reference", figure.Reference)->MinTime(Seconds);
    BestTimes times;
    // Both sides run in every round, so a slow spell of the machine tends to hit both.
    for (int round = 0; round < Rounds || (round < MostRounds && times.Ratio() > figure.Limit); ++round) {
        benchmark::RunSpecifiedBenchmarks(&times, "all");
        if (times.Error().empty()) continue;
        std::fprintf(stderr, "%s: %s\n", figure.Name.c_str(), times.Error().c_str());
        return false;
    }
    return IsWithin(figure, times.Ratio());
}

}    // namespace benchmarks

int main(int count, char** arguments) {
    engine::EnterHomeFolder();
    engine::console.isTerse = true;
    // Handled before the rest, since a child has its name and side where a person gives a pattern.
    if (count == 4 && std::string(arguments[1]) == benchmarks::Alone)
        return benchmarks::RunAlone(arguments[2], arguments[3]);
    const bool isOnce = count == 2 && std::string(arguments[1]) == benchmarks::Once;
    benchmarks::isOnlyTried = isOnce;
    // An empty pattern is found in every name, so all figures are taken.
    const std::string pattern = count > 1 && !isOnce ? arguments[1] : "";
    auto& figures = benchmarks::Figures();
    std::ranges::sort(figures, {}, &benchmarks::Figure::Name);
    int measured = 0, exceeded = 0;
    for (const auto& figure : figures) {
        if (figure.Name.find(pattern) == std::string::npos) continue;
        ++measured;
        exceeded += !(isOnce ? benchmarks::Runs(figure) : benchmarks::Holds(figure));
    }
    if (measured == 0) std::fprintf(stderr, "No figure's name contains \"%s\"\n", pattern.c_str());
    return measured == 0 || exceeded > 0;
}
