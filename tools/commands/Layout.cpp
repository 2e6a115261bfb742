/*
 * Checks the layout cases of a JSON file, prints the worst misses and counts the trees that are
 * near enough. The exit code is 1 if a tree missed.
 */
#include "engine/base/Files.hpp"
#include "tests/support/LayoutCases.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

COMMAND(Layout, "layout", "FILE.json",
        "lays out the trees of a file and names the elements that aren't where the file expects them")
{
    constexpr float Allowed = 0.5f;
    constexpr std::size_t MostLines = 20;
    if (arguments.size() != 1)
        throw Tools::WrongUse();
    auto all = CheckLayout(Json::Parse(ReadText(arguments[0], 1 << 24)));
    // Largest miss first, then by name. The search below relies on this: with 3, 0.7 and 0.4 it
    // stops at the third, so two have missed.
    std::sort(all.begin(), all.end(),
              [](const auto& a, const auto& b) { return std::tie(b.units, a.name) < std::tie(a.units, b.name); });
    const auto end = std::find_if(all.begin(), all.end(), [](const auto& one) { return one.units <= Allowed; });
    const auto missed = static_cast<std::size_t>(end - all.begin());
    for (std::size_t i = 0; i < std::min(missed, MostLines); ++i)
        fmt::print("{:8.2f}  {}: {}\n", all[i].units, all[i].name, all[i].where);
    fmt::print("{} of {} trees are within {} units.\n", all.size() - missed, all.size(), Allowed);
    return missed > 0;
}
