#pragma once

#include "engine/graphics/Texture.hpp"

#include <map>
#include <optional>
#include <span>

namespace Quillmere {

/// A part of the palette whose colours move on by one place in each step.
struct PaletteCycle {
    int Start = 0;
    int End = 0;       // the last index, which moves, too
    int Direction = 0; // 1 moves each colour to the index below, -1 to the one above

    bool operator==(const PaletteCycle&) const = default;
};

/// The palettes of a scene, in numbered slots, and the colours on the screen: those of the current slot, unless a cycle
/// or a fade changes them.
class ScenePalettes {
public:
    static constexpr int PenCount = 256;

    explicit ScenePalettes(std::vector<Rgba> colors) { Set(std::move(colors)); }

    int Slot() const { return _slot; }
    /// Makes this the current slot, and shows its colours if it has any.
    void Select(int slot);
    /// Fills the current slot and shows its colours; missing ones are black. An empty palette empties the slot, but the
    /// colours on the screen stay.
    void Set(std::vector<Rgba> colors);
    bool HasColors() const { return _slots.contains(_slot); }
    /// Throws MissingKey when the current slot is empty.
    const std::vector<Rgba>& Current() const;
    /// The colours on the screen when no fade changes them.
    const std::vector<Rgba>& Latest() const { return _turned; }
    /// Shows these colours until the slot or its colours change, or a cycle moves on.
    void ShowInstead(std::span<const Rgba> colors) const;

    /// Replaces the running cycles.
    void StartCycles(std::span<const PaletteCycle> cycles);
    /// Moves all cycles on by a step. Returns false when there are none.
    bool Turn();
    static void RotateSlice(std::span<Rgba> colors, const PaletteCycle& cycle);

    /// A row of pixels that holds the colours on the screen.
    const TexturePtr& Texture() const { return _texture; }

private:
    void ShowAnew();

    int _slot = 0;
    std::map<int, std::vector<Rgba>> _slots;
    std::vector<PaletteCycle> _cycles;
    std::vector<Rgba> _turned;
    TexturePtr _texture = std::make_shared<Quillmere::Texture>(
        "scene-palette", Image{PenCount, 1, std::vector<Pixel>(PenCount)}, TextureKind{.holds = Holds::Data});
};

} // namespace Quillmere
