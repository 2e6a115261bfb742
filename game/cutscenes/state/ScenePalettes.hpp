#pragma once

#include "engine/graphics/Texture.hpp"

#include <map>
#include <optional>
#include <span>

namespace Quillmere {

/// Colours of some pens that go round, one place a step.
struct PaletteCycle {
    int Start = 0;
    int End = 0;       // the last of them
    int Direction = 0; // 1 moves each colour one pen down

    bool operator==(const PaletteCycle&) const = default;
};

/// The palettes of a scene, by their slots, and the colours that show: those of the current slot, or what a cycle or a
/// fade makes of them.
class ScenePalettes {
public:
    static constexpr int PenCount = 256;

    explicit ScenePalettes(std::vector<Rgba> colors) { Set(std::move(colors)); }

    int Slot() const { return _slot; }
    /// Shows the slot's colours, if it has any.
    void Select(int slot);
    /// Fills the current slot, and shows its colours. A short palette ends in black. An empty one empties the slot, and
    /// what shows stays.
    void Set(std::vector<Rgba> colors);
    bool HasColors() const { return _slots.contains(_slot); }
    /// Throws MissingKey when the slot has none.
    const std::vector<Rgba>& Current() const;
    /// The colours that show when no fade changes them.
    const std::vector<Rgba>& Latest() const { return _turned; }
    /// Shows other colours until the slot, its colours or a cycle change.
    void ShowInstead(std::span<const Rgba> colors) const;

    /// Replaces the cycles that run. A cycle that can't turn anything is left out.
    void StartCycles(std::span<const PaletteCycle> cycles);
    /// False when none runs.
    bool Turn();
    static void RotateSlice(std::span<Rgba> colors, const PaletteCycle& cycle);

    /// What shows, a pixel a pen.
    const TexturePtr& Texture() const { return _texture; }

private:
    void ShowAnew(); // cycles begin again

    int _slot = 0;
    std::map<int, std::vector<Rgba>> _slots;
    std::vector<PaletteCycle> _cycles;
    std::vector<Rgba> _turned;
    TexturePtr _texture = std::make_shared<Quillmere::Texture>(
        "scene-palette", Image{PenCount, 1, std::vector<Pixel>(PenCount)}, TextureKind{.holds = Holds::Data});
};

} // namespace Quillmere
