#include "game/text/ExeStringManifest.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Json.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view KeyStart = "base:uistring:";

struct Declarations {
    std::vector<ExeStringTable> tables{{"condition", 23, {}}, {"attribute", 15, {}}};
    std::vector<ExeStringSingle> singles;
    std::map<std::string, int> counts; // how often each of the singles occurs

    Declarations()
    {
        constexpr std::size_t sizes[] = {7, 16}; // entries of the tables; later words with the same prefix are singles
        const Json words = Json::Parse(FindEmbedded("uistrings.json").value());
        for (const Json::Member& word : words.Members()) {
            const std::string& text = word.Value.AsString();
            bool isInTable = false;
            for (std::size_t i = 0; i < tables.size() && !isInTable; i++) {
                isInTable = tables[i].Entries.size() < sizes[i] &&
                            word.Name.starts_with(fmt::format("{}{}.", KeyStart, tables[i].KeyPrefix));
                if (isInTable)
                    tables[i].Entries.emplace_back(word.Name, text);
            }
            if (!isInTable)
                singles.push_back({word.Name, text, counts[text]++});
        }
    }
};

const Declarations& All()
{
    static const Declarations all;
    return all;
}

std::string_view AsText(std::span<const std::byte> exe)
{
    return {reinterpret_cast<const char*>(exe.data()), exe.size()};
}

/// Reads the texts of a table, and throws when one differs from ours.
std::vector<std::string> Read(std::span<const std::byte> exe, const ExeStringTable& table)
{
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
    const auto tryToRead = [&](const std::string& key, const auto& declared) {
        try {
            Read(exe, declared);
        } catch (const Errors::InvalidData& error) {
            problems.push_back(fmt::format("{}: {}", key, error.what()));
        }
    };
    for (const ExeStringTable& table : Tables())
        tryToRead(table.KeyPrefix, table);
    for (const ExeStringSingle& single : Singles())
        tryToRead(single.Key, single);
    return problems;
}

std::vector<std::string> ExeStringReader::ReadTable(std::span<const std::byte> exe, std::string_view anchor, int stride,
                                                    int count)
{
    if (stride < 1 || count < 0)
        throw Errors::InvalidData(fmt::format(
            "EXE string table '{}': stride must be > 0 (got {}), count must be >= 0 (got {}).", anchor, stride, count));
    const std::string_view image = AsText(exe);
    std::size_t at = image.find(std::string(anchor) + '\0');
    if (at == image.npos)
        throw Errors::InvalidData(
            fmt::format("EXE string table anchor '{}' not found. The executable is not the expected build.", anchor));
    const auto room = static_cast<std::size_t>(stride);
    if (image.size() - at < room * static_cast<std::size_t>(count))
        throw Errors::InvalidData(fmt::format("EXE string table '{}' (stride {} x {}) runs past the end of the image.",
                                              anchor, stride, count));
    std::vector<std::string> values;
    for (int i = 0; i < count; i++, at += room) {
        const std::string_view entry = image.substr(at, room);
        values.emplace_back(entry.substr(0, entry.find('\0')));
        std::ranges::replace_if(values.back(), [](char letter) { return letter < 0; }, '?');
    }
    return values;
}

std::string ExeStringReader::ReadSingle(std::span<const std::byte> exe, std::string_view text, int occurrence,
                                        int expectedCount)
{
    const std::string_view image = AsText(exe);
    const std::string whole = std::string(text) + '\0';
    int count = 0;
    for (std::size_t at = image.find(whole); at != image.npos; at = image.find(whole, at + 1))
        count += at == 0 || image[at - 1] == '\0';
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
