/*
 * Turns a dialogue into its file: a count and a table of the numbered entries with their offsets,
 * then the entries, each a header, its branches, its actions and its text. The offsets are taken
 * from the entries as they stand, so a caller has to set them before EncodeDialog runs, and can
 * work them out with SizeOf. That function counts ten bytes for each branch and action, so it has
 * to change along with the writers here.
 */
#include "sample/writer/Dialogs.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/dialogue/DialogActionFields.hpp"
#include "game/resources/dialogue/DialogBranchFactory.hpp"
#include "sample/writer/StoryState.hpp"

namespace Quillmere::Sample {

using namespace DialogBranchFactory;

namespace {

// DialogActionFields::Of drives this through the fields of one action. It remembers whose turn it
// is in Pixels, so each action needs a fresh one.
class FieldWriter {
public:
    explicit FieldWriter(ByteWriter& to) : _to(to) {}

    FieldWriter& U8(auto field) { return _to.U8(static_cast<int>(field)), *this; }
    FieldWriter& U16(auto field) { return _to.U16(static_cast<int>(field)), *this; }
    FieldWriter& I16(int field) { return _to.U16(field), *this; }
    FieldWriter& U32(std::int64_t field) { return _to.U32(field), *this; }
    // Stored in units of two seconds: 7 seconds become 3, and the odd one is lost.
    FieldWriter& TwoSeconds(std::uint32_t seconds) { return _to.U32(seconds / 2), *this; }

    // Writes left, top, width and height in turn.
    FieldWriter& Pixels(const LayoutLength& length)
    {
        // Only the turn of the call decides on the axis: the first and third take the scale for X,
        // the second and fourth that for Y.
        const int scale = _isVertical ? AspectCorrection::VgaScaleY : AspectCorrection::VgaScaleX;
        _isVertical = !_isVertical;
        return U16(RoundEven(length.Value) / scale);
    }

    FieldWriter& TimerKey(const SetTimerAction& timer)
    {
        const auto* flag = dynamic_cast<const SetFlagEffect*>(timer.OnExpiry.get());
        return U16(flag ? flag->Flag : timer.TimerTarget.value_or(0));
    }

private:
    ByteWriter& _to;
    bool _isVertical = false;
};

// Tries the types of the family in turn. The exact type has to match, so a derived action isn't
// written as its base, and types without a Number are passed over.
template <class... Actions>
void WriteKnown(ByteWriter& to, const DialogActionBase& action, Family<DialogActionBase, Actions...>)
{
    const auto write = [&]<class Action>(std::type_identity<Action>) {
        if constexpr (requires { Action::Number; }) {
            if (typeid(action) == typeid(Action)) {
                Action known = static_cast<const Action&>(action);
                FieldWriter fields(to.U16(static_cast<int>(Action::Number)));
                DialogActionFields::Of(fields, known);
            }
        }
    };
    (write(std::type_identity<Actions>()), ...);
}

/// Writes flags that share a byte. Those that aren't named stay as they are in the game.
void WriteFlags(ByteWriter& to, const SetFlagsEffect& effect)
{
    // The flags have to belong to the same byte, since one key is written for them all. With first
    // + 1 cleared and first + 3 set, kept is 0xFA and set is 0x04.
    int kept = 0xFF;
    int set = 0;
    int first = 0;
    for (const FlagState& state : effect.Flags) {
        first = state.Flag - (state.Flag - FlagBase) % FlagStride;
        const int bit = 1 << (state.Flag - first - 1);
        kept &= ~bit;
        set |= state.Set ? bit : 0;
    }
    to.U16(first).U8(kept).U8(set);
}

void WriteEffect(ByteWriter& to, const Effect& effect)
{
    const auto plain = [&](int key, int value) { to.U16(key).U32(0).U16(value); };
    // This has to come before the plain flag below, which would match as well and drop the ticks.
    if (const auto* flag = dynamic_cast<const SetFlagEffect*>(&effect); flag && flag->ForTicks) {
        to.U16(static_cast<int>(DialogActionType::SetTemporaryFlag)).U32(flag->Flag).U32(*flag->ForTicks);
        return;
    }
    to.U16(static_cast<int>(DialogActionType::SetGlobalValue));
    if (const auto* flag = dynamic_cast<const SetFlagEffect*>(&effect))
        plain(flag->Flag, flag->Set);
    else if (const auto* var = dynamic_cast<const SetVarEffect*>(&effect))
        plain(var->GlobalKey(), var->Value);
    else if (const auto* raw = dynamic_cast<const RawGlobalWriteEffect*>(&effect))
        plain(raw->Key, raw->Value);
    else if (const auto* flags = dynamic_cast<const SetFlagsEffect*>(&effect))
        WriteFlags(to, *flags);
    else
        throw Errors::InvalidData("Dialogues have no such effect.");
}

void Write(ByteWriter& to, const DialogActionBase& action)
{
    // The end is fixed before writing, so that short actions can be filled up with zeros. None may
    // write more than Size bytes after its number: the difference is unsigned and would wrap
    // around.
    const std::size_t end = to.Size() + sizeof(std::uint16_t) + DialogActionFields::Size;
    if (const auto* global = dynamic_cast<const GlobalEffectAction*>(&action))
        WriteEffect(to, *global->Effect);
    else
        WriteKnown(to, action, FamilyOf<DialogActionBase>());
    to.Zeros(end - to.Size());
}

/// Writes conditions that share a key: chapters, or up to eight flags of one byte. The branch factory reads them.
void WriteGroup(ByteWriter& to, const std::vector<ConditionPtr>& conditions, bool mustAllHold)
{
    // Without chapters among the conditions their mask stays 0xFF; chapters 1 and 3 make 0x05. If
    // first + 1 has to be set and first + 2 clear, tested is 0x03 and clear is 0x02, written as
    // 0x0302.
    int first = FlagBase;
    int tested = 0;
    int clear = 0;
    int chapters = 0xFF;
    for (const ConditionPtr& condition : conditions) {
        if (const auto* in = dynamic_cast<const InChapters*>(condition.get())) {
            chapters = 0;
            for (const int chapter : in->Chapters)
                chapters |= 1 << (chapter - 1);
        } else if (const auto* flag = dynamic_cast<const FlagCondition*>(condition.get())) {
            first = flag->Flag - (flag->Flag - FlagBase) % FlagStride;
            const int bit = 1 << (flag->Flag - first - 1);
            tested |= bit;
            clear |= flag->Set ? 0 : bit;
        }
    }
    to.U16(first).U16(tested << 8 | clear).U16(chapters << 8 | mustAllHold);
}

void WriteCondition(ByteWriter& to, const Condition& condition)
{
    if (const auto* all = dynamic_cast<const AllOf*>(&condition))
        return WriteGroup(to, all->Conditions, true);
    if (const auto* any = dynamic_cast<const AnyOf*>(&condition))
        return WriteGroup(to, any->Conditions, false);
    // A lone condition becomes a key with a range of values, in six bytes like a group.
    const StateRange range = RangeOf(condition);
    to.U16(range.key).U16(range.min).U16(range.max.value_or(NoUpperBound));
}

void Write(ByteWriter& to, const DialogBranchBase& branch)
{
    if (const auto* choice = dynamic_cast<const KeywordChoiceBranch*>(&branch))
        to.U16(choice->Keyword).U32(0);
    else if (const auto* conditional = dynamic_cast<const ConditionalBranch*>(&branch))
        WriteCondition(to, *conditional->Condition);
    else
        to.Zeros(6);
    // A number goes before an offset, and IdBit marks it as one. Without either the target is 0.
    to.U32(branch.TargetId ? IdBit | static_cast<std::uint32_t>(*branch.TargetId)
                           : static_cast<std::uint32_t>(branch.TargetOffset.value_or(0)));
}

/// The text in old bytes, some of which stand for emphasis.
std::string OldText(std::string_view markup)
{
    constexpr int firstCode = 0xE0;
    std::string text;
    for (const char32_t letter : CodePoints(DialogTextRuns::FromMarkup(markup))) {
        if (DialogTextRuns::IsControlCode(letter)) {
            text += static_cast<char>(firstCode + static_cast<int>(letter - DialogTextRuns::Reset));
            continue;
        }
        text += Cp437Encoding::Encode(Utf8(std::u32string(1, letter)));
        // Bytes from 0xE0 on are kept for emphasis, so a real letter there would be taken for a
        // code. In code page 437 that goes for ß, which is 0xE1.
        if (static_cast<unsigned char>(text.back()) >= firstCode)
            throw Errors::InvalidData(fmt::format("Old texts have no such letter as in \"{}\".", markup));
    }
    return text;
}

// Includes the zero at the end. An empty text has no such zero, and EncodeDialog writes nothing
// for it.
int TextSize(const DialogEntry& entry)
{
    return entry.Text.empty() ? 0 : static_cast<int>(OldText(entry.Text).size()) + 1;
}

} // namespace

int SizeOf(const DialogEntry& entry)
{
    // The header has 1 + 2 + 2 + 1 + 1 + 2 bytes. Two branches, one action and a text of five
    // letters make 9 + 30 + 6 = 45.
    constexpr int header = 9;
    constexpr int item = 10;
    return header + item * static_cast<int>(entry.Branches.size() + entry.Actions.size()) + TextSize(entry);
}

Data EncodeDialog(const Dialog& dialog)
{
    const auto hasNumber = [](const DialogEntry& entry) { return entry.Id.has_value(); };
    ByteWriter to;
    // Entries without a number are left out of the table, though they are written below. The table
    // takes 2 bytes and 8 more for each number, and the first entry follows it.
    to.U16(std::ranges::count_if(dialog.Entries, hasNumber));
    for (const DialogEntry& entry : dialog.Entries) {
        if (entry.Id)
            to.U32(*entry.Id).U32(entry.Offset);
    }
    for (const DialogEntry& entry : dialog.Entries) {
        to.U8(static_cast<int>(entry.DialogType)).U16(entry.ActorNumber).U16(static_cast<int>(entry.Flags));
        to.U8(static_cast<int>(entry.Branches.size())).U8(static_cast<int>(entry.Actions.size()));
        to.U16(TextSize(entry));
        for (const DialogBranchPtr& branch : entry.Branches)
            Write(to, *branch);
        for (const DialogActionPtr& action : entry.Actions)
            Write(to, *action);
        if (!entry.Text.empty())
            to.TextAndZero(OldText(entry.Text));
    }
    return to.Take();
}

} // namespace Quillmere::Sample
