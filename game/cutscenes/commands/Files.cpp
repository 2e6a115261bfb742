#include "game/assets/IndexedTexture.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/assets/drawing/Drawing.hpp"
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
        const auto palette = state.Resources->template Get<PaletteResource>(c.Filename);
        if (!palette)
            return;
        state.PaletteFiles[state.Palettes.Slot()] = c.Filename;
        state.Palettes.Set(PaletteColors::ToEngineColors(palette->Colors));
    });
    map.On<DisposeCurrentPalette>([](const auto&, CutsceneState& state) { state.Palettes.Set({}); });

    map.On<LoadScreenResource>([](const auto& c, CutsceneState& state) {
        const auto screen = state.Resources->template Get<IndexedTexture>(c.Filename);
        if (!screen)
            return;
        Drawing::DrawImage(*screen, 0, 0, Orientation::Normal, {1, 1}, state);
        state.Layers.Copy(SceneLayers::Drawn, SceneLayers::Background);
        state.ShowPage(*screen);
    });
}

} // namespace Quillmere
