#include <algorithm>
#include <cstdio>
#include <limits>
#include <map>
#include <vector>

#include "tests/benchmarks/figure.h"

namespace benchmarks {

static std::vector<Figure>& Figures() {
    static std::vector<Figure> figures;
    return figures;
}

Figure::Figure(std::string name, double limit, Measured ours, Measured reference)
    : Name(std::move(name)), Limit(limit), Ours(ours), Reference(reference) {
    Figures().push_back(*this);
}

// Keeps the best time of each side: other work on the machine can only make it worse.
class BestTimes : public benchmark::BenchmarkReporter {
public:
    bool ReportContext(const Context&) override { return true; }
    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            if (run.error_occurred) _error = run.error_message;
            double& best = _best.try_emplace(run.run_name.function_name, std::numeric_limits<double>::max()).first->second;
            best = std::min(best, run.GetAdjustedCPUTime());
        }
    }
    double Ratio() const { return _best.at("ours") / _best.at("reference"); }
    const std::string& Error() const { return _error; }

private:
    std::map<std::string, double> _best;
    std::string _error;
};

static bool Holds(const Figure& figure) {
    constexpr int Rounds = 10, MostRounds = 40;    // more only where the limit seems to be exceeded
    constexpr double Seconds = 0.02;
    benchmark::ClearRegisteredBenchmarks();
    benchmark::RegisterBenchmark("ours", figure.Ours)->MinTime(Seconds);
    benchmark::RegisterBenchmark("reference", figure.Reference)->MinTime(Seconds);
    BestTimes times;
    for (int round = 0; round < Rounds || (round < MostRounds && times.Ratio() > figure.Limit); ++round) {
        benchmark::RunSpecifiedBenchmarks(&times, "all");
        if (times.Error().empty()) continue;
        std::fprintf(stderr, "%s: %s\n", figure.Name.c_str(), times.Error().c_str());
        return false;
    }
    std::printf("%s %.3g %.3g\n", figure.Name.c_str(), times.Ratio(), figure.Limit);
    std::fflush(stdout);
    if (times.Ratio() <= figure.Limit) return true;
    std::fprintf(stderr, "%s: over its limit\n", figure.Name.c_str());
    return false;
}

}  // namespace benchmarks

int main(int count, char** arguments) {
    const std::string pattern = count > 1 ? arguments[1] : "";
    auto& figures = benchmarks::Figures();
    std::ranges::sort(figures, {}, &benchmarks::Figure::Name);
    int measured = 0, exceeded = 0;
    for (const auto& figure : figures) {
        if (figure.Name.find(pattern) == std::string::npos) continue;
        ++measured;
        exceeded += !benchmarks::Holds(figure);
    }
    if (measured == 0) std::fprintf(stderr, "No figure's name contains \"%s\"\n", pattern.c_str());
    return measured == 0 || exceeded > 0;
}
