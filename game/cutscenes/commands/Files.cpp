/*
 * Fills and empties the picture and palette slots, and shows screen files. Loading and disposing
 * name no slot: they work on the one that was selected last, so the select command has to come
 * first.
 */
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/cutscenes/commands/AnimationCommandMap.hpp"
#include "game/cutscenes/state/CutsceneState.hpp"
#include "game/records/PaletteResource.hpp"

namespace Quillmere {

void AddFiles(AnimationCommandMap& map)
{
    using namespace FrameCommands;

    map.On<SelectImageSlot>([](const auto& c, CutsceneState& state) { state.Pictures.Slot = c.SlotNumber; });
    map.On<LoadImageResource>([](const auto& c, CutsceneState& state) { state.Pictures.Fill(c.Filename); });
    map.On<DisposeCurrentBitmap>([](const auto&, CutsceneState& state) { state.Pictures.Empty(); });

    map.On<SelectPaletteSlot>([](const auto& c, CutsceneState& state) { state.Palettes.Select(c.SlotNumber); });
    map.On<LoadPaletteResource>([](const auto& c, CutsceneState& state) {
        const auto palette = state.template Need<PaletteResource>(c.Filename, "PaletteResource");
        // Without the resource, the slot keeps both its colours and its file name.
        if (!palette)
            return;
        state.PaletteFiles[state.Palettes.Slot()] = c.Filename;
        state.Palettes.Set(PaletteColors::ToEngineColors(palette->Colors));
    });
    // Empties the colours only; the slot's entry in PaletteFiles remains.
    map.On<DisposeCurrentPalette>([](const auto&, CutsceneState& state) { state.Palettes.Set({}); });

    map.On<LoadScreenResource>([](const auto& c, CutsceneState& state) {
        // A missing file leaves the layers and the page as they are.
        if (state.template Need<IndexedTexture>(c.Filename, "IndexedTexture"))
            state.ShowScreen(c.Filename);
    });
    map.On<LoadFontResource, SelectFontSlot>([](const auto&, CutsceneState&) {}); // dialogues have their own fonts
}

} // namespace Quillmere
