/*
 * Measures how fast a table of 10,000 rows is read from JSON, once as plain text and once in the
 * form that StringCompressor gives it. TableOf builds the rows and writes them ahead of the loop,
 * so only the reading is timed.
 */
#include <benchmark/benchmark.h>

#include "core/Class.h"
#include "core/Json.h"
#include "core/bytes/StringCompressor.h"

// Tables are read in one frame behind the loading screen.

using namespace rovane;

namespace {

struct Row {
    std::string Name;
    int Level = 1;
    std::int64_t Count = 1;
    float Speed = 0;
    bool IsNew = false;
    List<int> Costs;
    static void Describe(Class<Row>& c) {
        FIELD(Name);
        FIELD(Level);
        FIELD(Count);
        FIELD(Speed);
        FIELD(IsNew);
        FIELD(Costs);
    }
};

std::string TableOf(int rows) {
    Dict<Row> table;
    // The row number is part of the key, so no row replaces another: row 7 has the key
    // BLUNT_BASIC7, the name Club 7 and level 7.
    for (int i = 0; i < rows; ++i)
        table.Set("BLUNT_BASIC" + std::to_string(i),
                  {"Club " + std::to_string(i), i, 5, 1.5f, true, {1, 2, 3, 4}});
    return Json::Write(table);
}

void ReadTable(benchmark::State& state) {
    const std::string text = TableOf(10'000);
    for (auto _ : state) benchmark::DoNotOptimize(Json::Read<Dict<Row>>(text));
    state.SetBytesProcessed(std::int64_t(text.size()) * state.iterations());
}
BENCHMARK(ReadTable)->Unit(benchmark::kMillisecond);

void ReadCompactTable(benchmark::State& state) {
    const std::string text = TableOf(10'000), compact = StringCompressor::Compress(text);
    for (auto _ : state) benchmark::DoNotOptimize(Json::Read<Dict<Row>>(compact));
    // Counts the length of the plain text, not of the compact one, so that the bytes per second
    // compare with those of ReadTable.
    state.SetBytesProcessed(std::int64_t(text.size()) * state.iterations());
}
BENCHMARK(ReadCompactTable)->Unit(benchmark::kMillisecond);

}  // namespace
