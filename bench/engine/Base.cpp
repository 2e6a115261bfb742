/*
 * Measures the base layer with data of about the game's size: records turned into JSON and text
 * and back, a file written to disk, and small numbers read from a stream. The input is made before
 * each loop, so that mostly the named operation is timed. Parsing text and turning the parsed
 * document into records are measured apart; together they make up the cost of loading a list.
 */
#include "engine/base/BinaryReader.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Records.hpp"

#include <benchmark/benchmark.h>

namespace Quillmere {

/// A record as large as that of an item in the game.
struct BenchItem {
    int Number = 0;
    std::string Name = "A well-worn broadsword";
    bool Stackable = false;
    int Price = 1200;
    int Weight = 14;
    int Damage = 9;
    int Accuracy = 60;
    int Condition = 100;
    float Scale = 1.2f;
    std::vector<int> Effects = {1, 2, 3, 5, 8};
    std::vector<int> Skills = {40, 20, 10};
    std::string Group = "Sword";
    std::string Description = "It has seen better days, and so has everyone who carried it before you did.";
    int Sound = 31;
    int Picture = 12;
};
// The conversions find the fields through this list, so a new field must be added here too or they
// will pass it over.
BOOST_DESCRIBE_STRUCT(BenchItem, (),
                      (Number, Name, Stackable, Price, Weight, Damage, Accuracy, Condition, Scale, Effects, Skills,
                       Group, Description, Sound, Picture))

static std::vector<BenchItem> Items()
{
    std::vector<BenchItem> items(138);
    // The items differ only in their number; all else keeps the defaults above.
    for (std::size_t i = 0; i < items.size(); i++)
        items[i].Number = static_cast<int>(i);
    return items;
}

static void ParseItems(benchmark::State& state)
{
    const std::string text = ToJson(Items()).Write();
    for (auto _ : state)
        benchmark::DoNotOptimize(Json::Parse(text));
    state.counters["bytes"] = static_cast<double>(text.size());
}
BENCHMARK(ParseItems)->Unit(benchmark::kMicrosecond);

static void ReadItems(benchmark::State& state)
{
    // Already a document, so no text is parsed here.
    const Json document = ToJson(Items());
    for (auto _ : state)
        benchmark::DoNotOptimize(FromJson<std::vector<BenchItem>>(document));
}
BENCHMARK(ReadItems)->Unit(benchmark::kMicrosecond);

static void LayOverItemsAndRead(benchmark::State& state)
{
    const auto shipped = Items();
    const Json overlay = Json::Parse(R"([{"Price": 90}, null, {"Effects": [7], "Name": "A rusty nail"}])");
    for (auto _ : state) {
        // Made anew in each round because the merge changes the document in place. Its cost is
        // therefore part of the result.
        Json document = ToJson(shipped);
        Merge(document, overlay);
        benchmark::DoNotOptimize(FromJson<std::vector<BenchItem>>(document));
    }
}
BENCHMARK(LayOverItemsAndRead)->Unit(benchmark::kMicrosecond);

static void PrintItems(benchmark::State& state)
{
    const auto items = Items();
    for (auto _ : state)
        benchmark::DoNotOptimize(ToText(items));
}
BENCHMARK(PrintItems)->Unit(benchmark::kMicrosecond);

static void WriteSave(benchmark::State& state)
{
    const Path file = std::filesystem::temp_directory_path() / "quillmere-bench.gam";
    const Data save(334'605);
    // Each round writes over the same file, which is removed once the timing is done.
    for (auto _ : state)
        WriteFile(file, save);
    std::filesystem::remove(file);
}
// Real time, since waiting for the disk uses no processor time.
BENCHMARK(WriteSave)->Unit(benchmark::kMicrosecond)->UseRealTime();

static void ReadFields(benchmark::State& state)
{
    Stream stream(Data(200'000));
    for (auto _ : state) {
        // Without going back, every round after the first would find the stream at its end and
        // read nothing.
        stream.Seek(0);
        BinaryReader reader(stream);
        int sum = 0;
        // The end is checked once per two bytes, so the length must be even. 200,000 bytes give
        // 100,000 numbers a round, which is also what the count of items below is based on.
        while (!reader.AtEnd())
            sum += reader.U16();
        benchmark::DoNotOptimize(sum);
    }
    state.SetItemsProcessed(state.iterations() * stream.Length() / 2);
}
BENCHMARK(ReadFields)->Unit(benchmark::kMicrosecond);

} // namespace Quillmere
