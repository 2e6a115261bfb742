/*
 * Reads a dialogue file: first an index of dialogue numbers by offset, then the entries one after
 * another up to the end. An entry is identified by the offset at which it begins, which gives it
 * its key and, through the index, its number. The targets of branches and of actions that push an
 * entry get their keys from the same key maker, so links and entries match. Values are traced as
 * they are read.
 */
#include "game/resources/dialogue/DdxExtractor.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/content/names/ContentKey.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/ExtractorTrace.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/dialogue/DialogActionFactory.hpp"
#include "game/resources/dialogue/DialogBranchFactory.hpp"

namespace Quillmere {

using DialogBranchFactory::IdBit;

namespace {

/// Makes the keys by which other files and mods refer to dialogue entries.
class EntryKeys {
public:
    explicit EntryKeys(std::string_view id) : _catalogue("ddx:" + Lower(Path(id).stem().string())) {}

    std::string At(int offset) const { return ContentKey::ForBase(_catalogue, offset); }

    /// The key of a branch's or an action's target. Empty for none.
    std::string ForTarget(std::uint32_t rawTarget) const
    {
        // With the bit set, the remaining bits are a dialogue number, which can lead to another
        // file. Otherwise the target is an offset in this file, and 0 means that there is none.
        if (rawTarget & IdBit)
            return ContentKey::ForBase("dialog", static_cast<int>(rawTarget & ~IdBit));
        return rawTarget == 0 ? std::string() : At(static_cast<int>(rawTarget));
    }

private:
    std::string _catalogue;
};

using Index = std::map<std::int64_t, std::uint32_t>; // dialogue numbers by offset in the file

Index ReadIndex(std::string_view file, BinaryReader& reader)
{
    Index index;
    for (int count = reader.U16(); count > 0; count--) {
        const std::uint32_t id = reader.U32();
        const std::int32_t offset = reader.I32();
        // The first number for an offset stays and a later one is only logged. The lookup in the
        // message therefore finds an existing number and adds nothing.
        if (!index.emplace(offset, id).second)
            LeaveOut(file, fmt::format("dialogue {}", id),
                     fmt::format("Dialogue {} begins there, too.", index[offset]));
    }
    return index;
}

/// Traces a value and its place in the file, and returns it. Without `digits` the number is decimal.
template <class T>
T Seen(BinaryReader& reader, std::string_view what, T value, int digits = 0)
{
    // The value was read before the call, so this is the position just after it.
    const std::int64_t position = reader.Source().Position();
    if (digits == 0)
        Trace("[{:08X}] {}: {}", position, what, value);
    else
        Trace("[{:08X}] {}: {:0{}X}", position, what, static_cast<std::make_unsigned_t<T>>(value), digits);
    return value;
}

DialogBranchPtr ReadBranch(BinaryReader& reader, bool isChoiceMenu, const EntryKeys& keys)
{
    // Each field is read in its own statement, because C++ doesn't fix the order in which the
    // arguments of one call are evaluated.
    const int globalKey = Seen(reader, "GlobalKey", reader.U16(), 4);
    const int value = Seen(reader, "Unknown3", reader.U16(), 4);
    const int bounds = Seen(reader, "Unknown4", reader.U16(), 4);
    const std::uint32_t rawTarget = Seen(reader, "Offset", reader.U32(), 8);
    auto branch = DialogBranchFactory::Build(isChoiceMenu, globalKey, value, bounds, rawTarget);
    branch->TargetKey = keys.ForTarget(rawTarget);
    return branch;
}

DialogActionPtr ReadAction(BinaryReader& reader, const EntryKeys& keys)
{
    const int type = reader.U16();
    Trace("[{:08X}] ActionType: {}", reader.Source().Position(), type);
    auto action = DialogActionFactory::Build(type, reader);
    // The action is seen as const here, so the key is set on a copy, which is returned in its
    // place. Other actions are passed on unchanged.
    if (const auto* pushed = dynamic_cast<const PushDialogEntryAction*>(action.get())) {
        auto named = std::make_shared<PushDialogEntryAction>(*pushed);
        named->TargetKey = keys.ForTarget(static_cast<std::uint32_t>(named->Offset));
        return named;
    }
    return action;
}

/// `length` includes a zero at the end.
std::string ReadText(BinaryReader& reader, int length)
{
    // The bytes are taken before the length is tested, so that a text of just the closing zero is
    // still passed over.
    Data text = reader.Bytes(static_cast<std::uint64_t>(length));
    if (length <= 1)
        return {};
    text.pop_back();
    const std::string decoded = Cp437Encoding::Decode(text);
    Trace("[{:08X}] Text: '{}'", reader.Source().Position(), decoded);
    return DialogTextRuns::FromCp437(decoded);
}

DialogEntry ReadEntry(BinaryReader& reader, const Index& index, const EntryKeys& keys)
{
    DialogEntry entry;
    // Must be taken before the first field is read, as the index and the targets refer to the
    // start of the entry.
    entry.Offset = static_cast<int>(reader.Source().Position());
    entry.Key = keys.At(entry.Offset);
    // An entry that the index doesn't list keeps its default Id and is known by its key alone.
    if (const auto named = index.find(entry.Offset); named != index.end())
        entry.Id = named->second;

    entry.DialogType = static_cast<DialogType>(Seen(reader, "dialogType", reader.U8(), 2));
    entry.ActorNumber = Seen(reader, "actorNumber", reader.I16(), 4);
    entry.Flags = static_cast<DialogEntryFlags>(Seen(reader, "dialogEntryFlags", reader.U16(), 4));
    // The three sizes come first, and their contents follow in the same order: branches, actions,
    // text.
    const int branches = Seen(reader, "BranchCount", reader.U8());
    const int actions = Seen(reader, "DialogActionCount", reader.U8());
    const int textLength = Seen(reader, "StringLength", reader.U16());

    for (int i = 0; i < branches; i++) {
        Trace("[{:08X}] Branch {}:", reader.Source().Position(), i);
        // The flags decide how a branch is built, so they must have been read by now.
        entry.Branches.push_back(ReadBranch(reader, entry.Has(DialogEntryFlags::ChoiceMenu), keys));
    }
    Trace("[{:08X}] Reading {} data items", reader.Source().Position(), actions);
    for (int i = 0; i < actions; i++)
        entry.Actions.push_back(ReadAction(reader, keys));
    entry.Text = ReadText(reader, textLength);
    return entry;
}

} // namespace

Dialog DdxExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    Trace("Extracting {}", id);
    BinaryReader reader(resourceStream);
    const EntryKeys keys(id);
    // This leaves the reader at the first entry, so it has to come before the loop.
    const Index index = ReadIndex(id, reader);
    Dialog dialog{.Id = std::string(id)};
    ReadOrLeaveOut(id, "its last entry", [&] {
        // An entry is added only once it is complete, so one that breaks off leaves the earlier
        // ones intact.
        while (!reader.AtEnd())
            dialog.Entries.push_back(ReadEntry(reader, index, keys));
    });
    return dialog;
}

} // namespace Quillmere
