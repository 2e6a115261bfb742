/*
 * Compares the texts in an executable with those of the embedded list uistrings.json, and hands
 * them out by key. The list is sorted once into tables, whose entries lie a fixed stride apart,
 * and singles, which are searched for one by one. Extract ends with an exception at the first
 * difference, whereas Problems runs the same reads, gathers the messages and adds what stands
 * where a single is missing. The order of the list matters: it sets the index in a table, the
 * occurrence of a repeated text and the neighbours between which InPlaceOf searches.
 */
#include "game/text/ExeStringManifest.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Json.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view KeyStart = "base:uistring:";

struct Declarations {
    // 23 and 15 are the strides, in bytes from the start of one entry to the next. The constructor
    // adds the entries.
    std::vector<ExeStringTable> tables{{"condition", 23, {}}, {"attribute", 15, {}}};
    std::vector<ExeStringSingle> singles;
    std::map<std::string, int> counts; // how often each of the singles occurs

    Declarations()
    {
        // Sizes belong to tables by index, so a new table needs its size here, too.
        constexpr std::size_t sizes[] = {7, 16}; // entries of the tables; later words with the same prefix are singles
        const Json words = Json::Parse(FindEmbedded("uistrings.json").value());
        for (const Json::Member& word : words.Members()) {
            const std::string& text = word.Value.AsString();
            bool isInTable = false;
            for (std::size_t i = 0; i < tables.size() && !isInTable; i++) {
                // The first 7 words whose keys begin with "base:uistring:condition." fill that
                // table; an eighth becomes a single.
                isInTable = tables[i].Entries.size() < sizes[i] &&
                            word.Name.starts_with(fmt::format("{}{}.", KeyStart, tables[i].KeyPrefix));
                if (isInTable)
                    tables[i].Entries.emplace_back(word.Name, text);
            }
            // The count so far is the occurrence, from 0: three singles with the same text get 0,
            // 1 and 2, and leave a count of 3.
            if (!isInTable)
                singles.push_back({word.Name, text, counts[text]++});
        }
    }
};

const Declarations& All()
{
    // Built at the first call. The references that Tables and Singles return point into it and
    // hold until the program ends.
    static const Declarations all;
    return all;
}

// A view of the same bytes, not a copy, so it lasts no longer than they do.
std::string_view AsText(std::span<const std::byte> exe)
{
    return {reinterpret_cast<const char*>(exe.data()), exe.size()};
}

/// Where the whole text stands, with a zero byte on both sides.
std::vector<std::size_t> PlacesOf(std::string_view image, std::string_view text)
{
    // The zero byte behind keeps "Sword" from matching "Swords"; the test of the byte in front
    // keeps "sword" from matching the end of "Broadsword".
    const std::string whole = std::string(text) + '\0';
    std::vector<std::size_t> places;
    for (std::size_t at = image.find(whole); at != image.npos; at = image.find(whole, at + 1)) {
        if (at == 0 || image[at - 1] == '\0')
            places.push_back(at);
    }
    return places;
}

/// Reads the texts of a table, and throws when one differs from ours.
std::vector<std::string> Read(std::span<const std::byte> exe, const ExeStringTable& table)
{
    // The table is found by the text of its first entry, so it needs at least one.
    const std::string& anchor = table.Entries.front().second;
    auto values = ExeStringReader::ReadTable(exe, anchor, table.Stride, static_cast<int>(table.Entries.size()));
    for (std::size_t i = 0; i < values.size(); i++) {
        const auto& [key, text] = table.Entries[i];
        if (values[i] != text)
            throw Errors::InvalidData(
                fmt::format("EXE string table '{}' (anchor '{}', stride {}) index {} ('{}'): declared \"{}\", found "
                            "\"{}\". The executable is not the expected build, or the declaration is wrong.",
                            table.KeyPrefix, anchor, table.Stride, i, key, text, values[i]));
    }
    return values;
}

std::string Read(std::span<const std::byte> exe, const ExeStringSingle& single)
{
    return ExeStringReader::ReadSingle(exe, single.Text, single.Occurrence, All().counts.at(single.Text));
}

/// What the program has in place of a text of ours. `places` has those of all texts, npos for a missing one. The
/// program holds them in our order, so a missing one stands between the nearest that are there.
std::string InPlaceOf(std::string_view image, const std::vector<std::size_t>& places, std::size_t missing)
{
    constexpr std::size_t most = 12;
    const auto isThere = [&](std::size_t place) { return place != image.npos; };
    const auto here = places.begin() + static_cast<std::ptrdiff_t>(missing);
    // `before` points just behind the nearest earlier text that was found, and `next` to the
    // nearest later one. The range between them is the run of missing texts around `missing`.
    const auto before = std::find_if(std::reverse_iterator(here), places.rend(), isThere).base(); // after it
    const auto next = std::find_if(here, places.end(), isThere);
    const std::size_t end = next == places.end() ? image.size() : *next;
    std::vector<std::string> texts;
    // Starts at the zero byte that ends the earlier text, so that this text isn't listed itself.
    // PlacesOf matched that byte, so there is one.
    std::size_t at = before == places.begin() ? 0 : image.find('\0', *std::prev(before));
    while (at < end && texts.size() < most) {
        const std::string_view text = image.substr(at, image.find('\0', at) - at);
        if (!text.empty() && std::ranges::all_of(text, [](char letter) { return letter >= ' ' && letter <= '~'; }))
            texts.push_back(fmt::format("\"{}\"", text));
        at += text.size() + 1;
    }
    // If there are as many texts as missing ones, they are matched by position: with places {100,
    // npos, npos, 160} and `missing` 2, the second text in between is the answer. Otherwise those
    // gathered are all listed, at most 12.
    return std::ssize(texts) == next - before ? texts[static_cast<std::size_t>(here - before)]
                                              : fmt::format("{}", fmt::join(texts, ", "));
}

} // namespace

const std::vector<ExeStringTable>& ExeStringManifest::Tables()
{
    return All().tables;
}

const std::vector<ExeStringSingle>& ExeStringManifest::Singles()
{
    return All().singles;
}

std::map<std::string, std::string> ExeStringManifest::Extract(std::span<const std::byte> exe)
{
    std::map<std::string, std::string> words;
    for (const ExeStringTable& table : Tables()) {
        const std::vector<std::string> values = Read(exe, table);
        for (std::size_t i = 0; i < values.size(); i++)
            words[table.Entries[i].first] = values[i];
    }
    for (const ExeStringSingle& single : Singles())
        words[single.Key] = Read(exe, single);
    return words;
}

std::vector<std::string> ExeStringManifest::Problems(std::span<const std::byte> exe)
{
    std::vector<std::string> problems;
    // The type of the declaration picks the Read overload. Exceptions other than InvalidData pass
    // through.
    const auto tryToRead = [&](const std::string& key, const auto& declared) {
        try {
            Read(exe, declared);
        } catch (const Errors::InvalidData& error) {
            problems.push_back(fmt::format("{}: {}", key, error.what()));
        }
    };
    for (const ExeStringTable& table : Tables())
        tryToRead(table.KeyPrefix, table);

    const std::string_view image = AsText(exe);
    // The places must be complete before the next loop, since InPlaceOf looks at later neighbours
    // too.
    std::vector<std::size_t> places;
    for (const ExeStringSingle& single : Singles()) {
        const auto found = PlacesOf(image, single.Text);
        const auto occurrence = static_cast<std::size_t>(single.Occurrence);
        places.push_back(occurrence < found.size() ? found[occurrence] : image.npos);
    }
    for (std::size_t i = 0; i < places.size(); i++) {
        tryToRead(Singles()[i].Key, Singles()[i]);
        // The last problem is the one of this single: its place is npos when its occurrence wasn't
        // found, and in that case ReadSingle has just thrown.
        if (places[i] == image.npos)
            problems.back() += " In its place: " + InPlaceOf(image, places, i);
    }
    return problems;
}

std::vector<std::string> ExeStringReader::ReadTable(std::span<const std::byte> exe, std::string_view anchor, int stride,
                                                    int count)
{
    // Checked before the casts to size_t, which would turn a negative number into a huge one.
    if (stride < 1 || count < 0)
        throw Errors::InvalidData(fmt::format(
            "EXE string table '{}': stride must be > 0 (got {}), count must be >= 0 (got {}).", anchor, stride, count));
    const std::string_view image = AsText(exe);
    std::size_t at = image.find(std::string(anchor) + '\0');
    if (at == image.npos)
        throw Errors::InvalidData(
            fmt::format("EXE string table anchor '{}' not found. The executable is not the expected build.", anchor));
    // The last entry needs its full stride, too: 7 entries of 23 bytes take 161 bytes from the
    // anchor on.
    const auto room = static_cast<std::size_t>(stride);
    if (image.size() - at < room * static_cast<std::size_t>(count))
        throw Errors::InvalidData(fmt::format("EXE string table '{}' (stride {} x {}) runs past the end of the image.",
                                              anchor, stride, count));
    std::vector<std::string> values;
    for (int i = 0; i < count; i++, at += room) {
        const std::string_view entry = image.substr(at, room);
        // An entry that fills its stride has no zero byte and is taken whole.
        values.emplace_back(entry.substr(0, entry.find('\0')));
        // Where char is signed, bytes above 127 are negative; they become "?".
        std::ranges::replace_if(values.back(), [](char letter) { return letter < 0; }, '?');
    }
    return values;
}

std::string ExeStringReader::ReadSingle(std::span<const std::byte> exe, std::string_view text, int occurrence,
                                        int expectedCount)
{
    const int count = static_cast<int>(PlacesOf(AsText(exe), text).size());
    // Too many places fail for every occurrence of the text, too few only for those that are
    // missing: with 3 declared and 2 found, 0 and 1 pass and 2 throws.
    if (count > expectedCount)
        throw Errors::InvalidData(fmt::format(
            "EXE string '{}' found {} times but only {} declaration(s) claim it. Every occurrence is a separate call "
            "site and needs its own key.",
            text, count, expectedCount));
    if (occurrence < 0 || occurrence >= count)
        throw Errors::InvalidData(
            fmt::format("EXE string '{}' occurrence {} not found (found {}).", text, occurrence, count));
    return std::string(text);
}

} // namespace Quillmere
