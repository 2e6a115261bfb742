/*
 * Decodes the two numbers of a dialogue command, without touching the scene. KindOf goes by the
 * first number, then by the second. The other functions don't check the kind again: they give the
 * id, the book file and the waiting rule for a command already sorted, and WaitingEntry makes the
 * copy of an entry that is to wait.
 */
#include "game/cutscenes/commands/CutsceneDialogCommand.hpp"

#include "game/resources/cutscenes/AnimationExtractors.hpp"

namespace Quillmere::CutsceneDialogCommand {

namespace {
// Meanings of the command's second number when the first one is the number of a dialogue.
enum Mode { WaitAlways = 0, ByEntry = 1, Book = 2, ByEntryWithAnswers = 4, WaitPlainly = 5 };

bool IsLeftToEntry(int mode)
{
    return mode == ByEntry || mode == ByEntryWithAnswers;
}
} // namespace

Kind KindOf(const FrameCommands::DialogCommand& command)
{
    constexpr int clear = 255, lastBookStep = 20;
    const int id = command.Dialog16Id, mode = command.Arg2;
    if (id > 0)
        return mode == Book ? Kind::OpenBook : Kind::Display;
    if (id == -1)
        return Kind::DrawActor;
    if (id == 0 && mode == clear)
        return Kind::Clear;
    // With an id of 0, 255 has been taken above, 0 to 20 are steps of the book animation, and the
    // rest do nothing.
    return id == 0 && mode >= 0 && mode <= lastBookStep ? Kind::BookAnimation : Kind::None;
}

int DialogIdOf(const FrameCommands::DialogCommand& command)
{
    return TtmExtractor::DialogIdBase + command.Dialog16Id;
}

std::string BookOf(const FrameCommands::DialogCommand& command)
{
    // At least two digits: 3 gives C03.BOK.
    return fmt::format("C{}{}.BOK", command.Dialog16Id / 10, command.Dialog16Id % 10);
}

bool WaitsForInput(const FrameCommands::DialogCommand& command, const DialogEntry& entry)
{
    using enum DialogEntryFlags;
    const bool asksToWait =
        entry.Has(TextWithChoice) || (entry.Has(KeepAcceptingKeyboard) && !entry.Has(AutoAdvanceTimer));
    // With a second number of 1, an entry that has both KeepAcceptingKeyboard and AutoAdvanceTimer
    // doesn't wait, unless it has TextWithChoice.
    return command.Arg2 == WaitAlways || command.Arg2 == WaitPlainly || (IsLeftToEntry(command.Arg2) && asksToWait);
}

DialogEntry WaitingEntry(const FrameCommands::DialogCommand& command, const DialogEntry& entry)
{
    return IsLeftToEntry(command.Arg2) ? entry.WithText(entry.Text) : WaitingEntry(entry);
}

DialogEntry WaitingEntry(const DialogEntry& entry)
{
    using enum DialogEntryFlags;
    DialogEntry waiting = entry.WithText(entry.Text);
    waiting.Clear(ChapterScaledTimer | KeepAcceptingKeyboard | AutoAdvanceTimer | SkipWait);
    return waiting;
}

} // namespace Quillmere::CutsceneDialogCommand
