#pragma once

// The rows that a benchmark adds to the closing table of ./bench. Its main() hands them to RunRounds:
//
//   return RunRounds(argc, argv, {Ratio("XML: load and save 10 MB", "LoadAndSave", "LoadAndSaveBare", 1.3),
//                                 Below("Turning a page", "PageChange", 100),
//                                 Below("Peak memory", "PeakMemory#MiB", 400)});
//
// A run is named with its arguments ("DragStep/photo:0") and stands for its median time in milliseconds, or
// with "#" for the median of one of its counters.

#include <benchmark/benchmark.h>

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <map>
#include <string>
#include <vector>

constexpr double NoLimit = 0;

struct TFigure {
  std::string What, Ours, Beside;
  double Limit = NoLimit;  ///< the most that the ratio may be, or our figure where nothing stands beside it
};

inline TFigure Ratio(const std::string& what, const std::string& ours, const std::string& beside,
                     double limit = NoLimit) {
  return {what, ours, beside, limit};
}

inline TFigure Below(const std::string& what, const std::string& ours, double limit) {
  return {what, ours, "", limit};
}

/// Shows the runs as usual, and keeps their medians for the table.
class TFigureReporter : public benchmark::ConsoleReporter {
 public:
  TFigureReporter() : ConsoleReporter(OO_None) {}

  void ReportRuns(const std::vector<Run>& runs) override {
    ConsoleReporter::ReportRuns(runs);
    for (const Run& run : runs) {
      // One that was broken off has no time.
      if (run.real_accumulated_time == 0 ||
          (run.run_type == Run::RT_Aggregate && run.aggregate_name != "median"))
        continue;
      const std::string& arguments = run.run_name.args;
      const std::string name = run.run_name.function_name + (arguments.empty() ? "" : "/" + arguments);
      const double time =
          run.run_name.time_type == "process_time" ? run.GetAdjustedCPUTime() : run.GetAdjustedRealTime();
      FMedians[name] = time * 1000 / benchmark::GetTimeUnitMultiplier(run.time_unit);
      for (const auto& [counter, value] : run.counters) FMedians[name + '#' + counter] = value;
    }
  }

  /// Adds the rows, with tabs between their columns, to the file that ./bench names; else shows them.
  void WriteRows(const std::vector<TFigure>& figures) const {
    const char* table = std::getenv("BENCH_TABLE");
    std::ofstream file;
    if (table) file.open(table, std::ios::app);
    for (const TFigure& figure : figures) (table ? file : std::cout) << Row(figure) << '\n';
  }

 private:
  static std::string Number(double value) {
    char text[32];
    std::snprintf(text, sizeof text, "%.*f", value >= 100 ? 0 : value >= 10 ? 1 : 2, value);
    return text;
  }

  static std::string WithUnit(double value, const std::string& run) {
    const size_t mark = run.find('#');
    return Number(value) + ' ' + (mark == std::string::npos ? "ms" : run.substr(mark + 1));
  }

  std::string Row(const TFigure& figure) const {
    const bool alone = figure.Beside.empty();
    if (!FMedians.contains(figure.Ours) || !(alone || FMedians.contains(figure.Beside)))
      return figure.What + "\t\t\t\t\tNOT MEASURED";
    const double ours = FMedians.at(figure.Ours);
    const double result = alone ? ours : ours / FMedians.at(figure.Beside);
    std::string row = figure.What + '\t' + WithUnit(ours, figure.Ours) + '\t';
    row += alone ? "\t" : WithUnit(FMedians.at(figure.Beside), figure.Beside) + '\t' + Number(result);
    if (figure.Limit == NoLimit) return row;
    row += '\t' + (alone ? WithUnit(figure.Limit, figure.Ours) : Number(figure.Limit));
    return row + (result <= figure.Limit ? "" : "\tMISSED");
  }

  std::map<std::string, double> FMedians;
};
