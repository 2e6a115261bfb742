/*
 * Compares two saves in two passes and collects lines of text. The first decodes both into fields,
 * turns these into JSON and walks the two trees side by side. The second takes the runs of body
 * bytes that differ and decodes the old save again with one run swapped in, to find those that no
 * field shows. Both passes need files of the same layout, so WithHeader runs before them.
 */
#include "game/core/saves/SaveDiff.hpp"

#include "engine/base/Errors.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/state/GlobalFlagLayout.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"

namespace Quillmere {

namespace {

constexpr std::size_t HeaderSize = SaveGameOffsets::HeaderSize;
constexpr std::size_t BodySize = SaveGameOffsets::BodySize;

/// The numbers of the story's flags that are set.
std::map<int, bool> FlagsOf(const SaveGameStateData& state)
{
    std::map<int, bool> flags;
    for (int flag = 0; flag < GlobalFlagLayout::LowLimit; flag++) {
        // A flag that can't be read counts as not set.
        if (SaveGameStateData::TryReadFlag(state.GlobalFlags, flag).value_or(false))
            flags[flag] = true;
    }
    for (int flag = GlobalFlagLayout::HighBase; GlobalFlagLayout::IsHighFlag(flag); flag++) {
        if (GlobalFlagLayout::ReadHigh(state.GlobalFlags2, flag).value_or(false))
            flags[flag] = true;
    }
    return flags;
}

/// All fields of a save, without the blocks of bytes that they were read from.
SaveGame FieldsOf(std::span<const std::byte> file)
{
    Stream stream = Stream::Over(file);
    SaveGame save = SaveGameExtractor::Extract("", stream);
    // The raw blocks go, or a changed byte in them would count as a changed field and
    // FindUnknownBytes would not report it.
    save.TempGameData.clear();
    if (!save.Data)
        throw Errors::InvalidData(fmt::format("A save has {} bytes, not {}.", HeaderSize + BodySize, file.size()));
    for (Data* raw : {&save.Data->WorldData, &save.Data->ActorData, &save.Data->CombatData,
                      &save.Data->ZoneContainerData, &save.Data->StateData.PartyActorData})
        raw->clear();
    return save;
}

// Works on its own copy, since Compare goes on using `fields`, with its flag bytes, in the second
// pass.
Json InWords(SaveGame save)
{
    SaveGameStateData& state = save.Data->StateData;
    const std::map<int, bool> flags = FlagsOf(state);
    state.GlobalFlags.clear();
    state.GlobalFlags2.clear();
    Json fields = ToJson(save);
    fields.Members().push_back({"Flags", ToJson(flags)});
    return fields;
}

void CompareValues(std::vector<std::string>& lines, const std::string& field, const Json& before, const Json& after)
{
    if (before == after)
        return;
    if (before.Is() == Json::Kind::Object && after.Is() == Json::Kind::Object) {
        // Names leave out the root and "Data": the path runs from "" over "Data" to "StateData"
        // and then "StateData.PartyGold".
        for (const Json::Member& member : before.Members()) {
            if (const Json* other = after.Find(member.Name))
                CompareValues(lines, field.empty() || field == "Data" ? member.Name : field + "." + member.Name,
                              member.Value, *other);
            else
                lines.push_back(fmt::format("{}.{}: no longer there", field, member.Name));
        }
        for (const Json::Member& member : after.Members()) {
            if (!before.Find(member.Name))
                lines.push_back(fmt::format("{}.{}: new, {}", field, member.Name, member.Value.Write(false)));
        }
    } else if (before.Is() == Json::Kind::Array && after.Is() == Json::Kind::Array &&
               before.Items().size() == after.Items().size()) {
        // Only arrays of the same length are compared item by item; otherwise both are written out
        // whole on one line.
        for (std::size_t i = 0; i < before.Items().size(); i++)
            CompareValues(lines, fmt::format("{}[{}]", field, i), before.Items()[i], after.Items()[i]);
    } else {
        lines.push_back(fmt::format("{}: {}, then {}", field, before.Write(false), after.Write(false)));
    }
}

/// Tries each run of changed bytes alone in the old save, and adds a line for those that change no field.
void FindUnknownBytes(std::vector<std::string>& lines, std::span<const std::byte> before,
                      std::span<const std::byte> after, const SaveGame& fields)
{
    // `before` must have at least BodySize bytes, or this subtraction wraps, and `after` must be
    // no shorter than `before`.
    const std::size_t header = before.size() - BodySize;
    Data changed(before.begin(), before.end());
    for (std::size_t start = header; start < before.size();) {
        if (before[start] == after[start]) {
            start++;
            continue;
        }
        // `end` is the first byte after the run. If body bytes 10, 11 and 12 differ, `end` -
        // `header` is 13 and the line says 10 to 12.
        std::size_t end = start;
        while (end < before.size() && before[end] != after[end])
            end++;
        std::copy(after.begin() + start, after.begin() + end, changed.begin() + start);
        bool isKnown = true;
        try {
            // A run is judged as a whole, so one byte that belongs to a field keeps the others
            // beside it out of the list.
            isKnown = FieldsOf(changed) != fields;
        } catch (const Error&) { // the decoder stumbles over these bytes, so it knows them
        }
        if (!isKnown)
            lines.push_back(
                fmt::format("Bytes {} to {} of the body are in no field", start - header, end - header - 1));
        // Puts the old bytes back, so that the next run is tried alone.
        std::copy(before.begin() + start, before.begin() + end, changed.begin() + start);
        start = end;
    }
}

/// Adds an empty header to a body without one, and cuts off surplus bytes.
Data WithHeader(std::span<const std::byte> file)
{
    Data whole(file.size() == BodySize ? HeaderSize : 0);
    whole.insert(whole.end(), file.begin(), file.end());
    // This only ever shortens; a file that is too short stays so.
    whole.resize(std::min(whole.size(), HeaderSize + BodySize));
    return whole;
}

} // namespace

std::vector<std::string> SaveDiff::Compare(std::span<const std::byte> before, std::span<const std::byte> after)
{
    const Data first = WithHeader(before);
    const Data second = WithHeader(after);
    const SaveGame fields = FieldsOf(first);
    std::vector<std::string> lines;
    CompareValues(lines, "", InWords(fields), InWords(FieldsOf(second)));
    FindUnknownBytes(lines, first, second, fields);
    return lines;
}

} // namespace Quillmere
