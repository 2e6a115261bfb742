/*
 * Keeps palettes by slot and writes the colours for the screen into a texture one pixel high. A
 * new slot or palette restarts _turned from the stored colours; Turn rotates only _turned, so the
 * stored palettes keep their order.
 */
#include "game/cutscenes/state/ScenePalettes.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

void ScenePalettes::Select(int slot)
{
    // The slot changes even if it is empty. Choosing the current slot again doesn't undo the turns
    // made so far.
    if (std::exchange(_slot, slot) != slot && _slots.contains(slot))
        ShowAnew();
}

void ScenePalettes::Set(std::vector<Rgba> colors)
{
    if (colors.empty()) {
        _slots.erase(_slot);
        return;
    }
    // Longer palettes are cut, too: ShowInstead writes one pixel per colour into a row of
    // PenCount.
    colors.resize(PenCount, Black);
    _slots[_slot] = std::move(colors);
    ShowAnew();
}

const std::vector<Rgba>& ScenePalettes::Current() const
{
    const auto found = _slots.find(_slot);
    if (found == _slots.end())
        throw Errors::MissingKey(fmt::format("Palette slot {} is empty.", _slot));
    return found->second;
}

void ScenePalettes::ShowAnew()
{
    _turned = Current();
    ShowInstead(_turned);
}

void ScenePalettes::ShowInstead(std::span<const Rgba> colors) const
{
    std::ranges::transform(colors, _texture->Edit().begin(), ToPixel);
}

void ScenePalettes::StartCycles(std::span<const PaletteCycle> cycles)
{
    _cycles.clear();
    std::ranges::copy_if(cycles, std::back_inserter(_cycles),
                         [](const PaletteCycle& cycle) { return cycle.Direction != 0 && cycle.End > cycle.Start; });
    if (HasColors())
        _turned = Current();
}

bool ScenePalettes::Turn()
{
    if (_cycles.empty())
        return false;
    for (const PaletteCycle& cycle : _cycles)
        RotateSlice(_turned, cycle);
    ShowInstead(_turned);
    return true;
}

void ScenePalettes::RotateSlice(std::span<Rgba> colors, const PaletteCycle& cycle)
{
    const auto last = static_cast<int>(colors.size()) - 1;
    // The inner max keeps the bounds of clamp valid when there are no colours.
    const int start = std::clamp(cycle.Start, 0, std::max(0, last));
    const int count = std::clamp(cycle.End, 0, std::max(0, last)) - start + 1;
    if (last < 0 || count < 2)
        return;
    const auto range = colors.subspan(static_cast<std::size_t>(start), static_cast<std::size_t>(count));
    // The double remainder makes the shift positive. With four colours ABCD, direction 1 shifts by
    // 1 to BCDA, and -1 shifts by 3 to DABC.
    std::ranges::rotate(range, range.begin() + (cycle.Direction % count + count) % count);
}

} // namespace Quillmere
