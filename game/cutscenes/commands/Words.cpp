/*
 * Runs the commands for dialogues, books and speakers, and those that steer the scene's course.
 * RunDialog asks CutsceneDialogCommand what a command means and then draws at once, adds to
 * state.Requests.Dialogs, or does both. Jumps and the scene's end are only noted in state.Requests
 * here; the handlers return without acting on them.
 */
#include "engine/base/Numbers.hpp"
#include "game/assets/Canonical.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/drawing/Drawing.hpp"
#include "game/cutscenes/commands/AnimationCommandMap.hpp"
#include "game/cutscenes/commands/CutsceneDialogCommand.hpp"
#include "game/cutscenes/state/CutsceneState.hpp"
#include "game/dialogue/DialogResourceLoader.hpp"
#include "game/records/cutscenes/BookPageTurn.hpp"

namespace Quillmere {

namespace {
using FrameCommands::DialogCommand;

/// Draws the old game's dialogue screen around the picture that was there.
void Clear(CutsceneState& state)
{
    // The border lies under the window and shows 5 units wide at the left and right and 6 above;
    // at the bottom, both end at 678.
    constexpr Area border{70, 60, 1455, 618}, window{75, 66, 1445, 612};
    constexpr int borderPen = 6;
    // Goes out first, so the request without entry or book is made even if the screen file is
    // missing.
    state.Requests.Dialogs.push_back({});
    const std::string file = "DIALOG.SCX";
    const auto screen = state.Resources->Get<IndexedTexture>(file);
    if (!screen) {
        if (state.LocateFault())
            Logger("ResourceSet").LogWarning("Failed to get resource with key: {Key}", file);
        return;
    }
    Drawing::DrawImage(*screen, 0, 0, Orientation::Normal, {1, 1}, state);
    state.ShowPage(file);
    Drawing::FillArea(border, borderPen, state, true);
    // The window gets back the old picture, which is still in Background. The next line overwrites
    // that, so the order matters.
    state.Layers.CopyArea(SceneLayers::Background, SceneLayers::Drawn, window);
    state.Layers.Copy(SceneLayers::Drawn, SceneLayers::Background);
}

void Display(const DialogCommand& command, CutsceneState& state)
{
    static const Logger logger("DialogCommandExtensions");
    const int id = CutsceneDialogCommand::DialogIdOf(command);
    const std::string file = DialogResourceLoader::KeyFor(id);
    const auto dialog = state.Resources->Get<Dialog>(file);
    if (!dialog) {
        if (state.LocateFault())
            logger.LogWarning("Dialog resource {DdxKey} not found in preloaded resources", file);
        return;
    }
    const auto entry = std::ranges::find(dialog->Entries, static_cast<std::uint32_t>(id), &DialogEntry::Id);
    if (entry == dialog->Entries.end()) {
        if (state.LocateFault())
            logger.LogWarning("Dialog entry {EntryId} not found in {DdxKey}", id, file);
        return;
    }
    const bool waits = CutsceneDialogCommand::WaitsForInput(command, *entry);
    // The flags are changed in WaitingEntry's copy, not in the loaded entry. The colours go along
    // as they are now, or as an empty list if there are none.
    state.Requests.Dialogs.push_back({
        .Entry =
            std::make_shared<const DialogEntry>(waits ? CutsceneDialogCommand::WaitingEntry(command, *entry) : *entry),
        .Palette = state.Palettes.HasColors() ? state.CurrentPalette() : std::vector<Rgba>(),
        .WaitForInput = waits,
    });
}

void TurnPage(int step, CutsceneState& state)
{
    // The turning page is image 0 of slot 0; without it, the step draws nothing.
    const auto page = state.Pictures.Find(0, 0);
    if (!page)
        return;
    const auto width = static_cast<float>(BookPageTurn::WidthFactorAt(step));
    const auto rise = static_cast<float>(BookPageTurn::SkewAt(step, page->CanonicalHeight()));
    const float skew = -state.ScaleFromOriginal().y * rise;
    Drawing::DrawImageWithSkew(*page, 0, 0, Orientation::Normal, {width, 1}, skew, skew, state);
}

void DrawActor(CutsceneState& state)
{
    constexpr int actorSlot = 1, ground = 672;
    // Centred, with the lower edge on the ground line: an actor 300 high is drawn from Y = 372.
    if (const auto actor = state.Pictures.Find(actorSlot, 0))
        Drawing::DrawImage(*actor, Canonical::Width / 2 - RoundEven(actor->CanonicalWidth()) / 2,
                           ground - RoundEven(actor->CanonicalHeight()), Orientation::Normal, {1, 1}, state);
}

void RunDialog(const DialogCommand& command, CutsceneState& state)
{
    using enum CutsceneDialogCommand::Kind;
    switch (CutsceneDialogCommand::KindOf(command)) {
    case Clear:
        // The qualified names are needed because using enum brings in Clear, Display and DrawActor
        // as enumerators, which hide the functions.
        return Quillmere::Clear(state);
    case BookAnimation:
        return TurnPage(command.Arg2, state);
    case Display:
        return Quillmere::Display(command, state);
    case OpenBook:
        state.Requests.Dialogs.push_back({.Book = CutsceneDialogCommand::BookOf(command)});
        return;
    case DrawActor:
        return Quillmere::DrawActor(state);
    case None:
        return;
    }
}
} // namespace

void AddWords(AnimationCommandMap& map)
{
    using namespace FrameCommands;

    map.On<DialogCommand>(RunDialog);
    map.On<GotoFrame>([](const auto& c, CutsceneState& state) { state.Requests.GotoTag = c.NextFrame; });
    map.On<EndScene>([](const auto&, CutsceneState& state) { state.Requests.EndScene = true; });
    map.On<SetFramesDuration>([](const auto& c, CutsceneState& state) { state.FramesDuration = c.Amount; });
}

} // namespace Quillmere
