/*
 * Groups near-equal shades among the colours that the fog table's targets name, counts each group,
 * and returns the first shade met of the biggest.
 */
#include "game/world/model/rules/FogColor.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

Rgba FogColorOf(const RemapResource* fog, std::span<const Rgba> palette)
{
    constexpr Rgba grey{0.5f, 0.5f, 0.5f, 1};
    if (!fog || fog->Mappings.empty())
        return grey;
    struct Alike {
        int key;
        Rgba first;
        int count = 0;
    };
    std::vector<Alike> found;
    const auto step = [](float channel) { return Truncate(31 * channel); };
    const auto& last = fog->Mappings.rbegin()->second;
    for (const auto& [pen, target] : last) {
        if (target >= palette.size())
            continue;
        const Rgba& color = palette[target];
        // Five bits a channel: red 0.5 gives 15.5, cut to 15, and red 0.49 gives 15.19, also 15,
        // so both fall into one group.
        const int key = step(color.r) << 10 | step(color.g) << 5 | step(color.b);
        auto alike = std::ranges::find(found, key, &Alike::key);
        if (alike == found.end())
            alike = found.insert(alike, {key, color});
        alike->count++;
    }
    return found.empty() ? grey : std::ranges::max_element(found, {}, &Alike::count)->first;
}

} // namespace Quillmere
