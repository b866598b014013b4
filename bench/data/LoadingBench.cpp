#include <benchmark/benchmark.h>

#include "core/FileTools.h"
#include "core/Host.h"
#include "data/GameConfig.h"

using namespace rovane;

namespace {

/// The same entries again and again, each time under other keys. They stand on lines with one blank before
/// them.
std::string Repeat(const std::string& table, int times) {
    const std::size_t first = table.find("\n \""), last = table.rfind("\n}");
    if (times == 1 || first == table.npos || last == table.npos) return table;
    const std::string entries = table.substr(first, last - first);
    std::string all = table.substr(0, last);
    for (int copy = 2; copy <= times; ++copy) {
        all += ',';
        std::size_t from = 0;
        for (std::size_t at; (at = entries.find("\n \"", from)) != entries.npos; from = at + 3)
            all += entries.substr(from, at + 3 - from) + std::to_string(copy) + "_";
        all += entries.substr(from);
    }
    return all + table.substr(last);
}

/// The tables that the game is played with, `times` as long.
Dict<std::string> ReadTables(int times) {
    Dict<std::string> texts;
    for (const std::string& name : GameConfig::GetTableNames()) {
        const std::string text = ReadFile("content/tables/" + name + ".json").value_or("");
        // One record each, or keys that only these can be.
        const bool isFixed = name == "Other" || name == "Shop" || name == "Tutorial" || name == "Zombie";
        texts.Set(name, isFixed ? text : Repeat(text, times));
    }
    return texts;
}

/// Budget: 200 ms at fifty times the length.
void LoadAllTables(benchmark::State& state) {
    Host host;
    const HostScope scope(host);
    const int times = int(state.range(0));
    const Dict<std::string> texts = ReadTables(times);
    GameConfig& config = Single<GameConfig>();
    config.LoadAll(ReadTables(1));
    const int weapons = config.m_weaponCfg.Count();

    std::size_t bytes = 0;
    for (const auto& [name, text] : texts) bytes += text.size();
    for (auto _ : state) config.LoadAll(texts);
    if (config.m_weaponCfg.Count() != times * weapons) state.SkipWithError("the tables were not repeated");
    state.SetBytesProcessed(std::int64_t(bytes) * state.iterations());
    state.counters["MB"] = double(bytes) / 1e6;
}
BENCHMARK(LoadAllTables)->Arg(1)->Arg(50)->Unit(benchmark::kMillisecond);

}  // namespace
