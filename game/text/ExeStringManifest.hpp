#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

namespace Quillmere {

/// A word that the old game's program holds: the n-th of all equal ones.
struct ExeStringSingle {
    std::string Key;
    std::string Text;
    int Occurrence = 0; // from 0
};

/// Words that stand in the program one behind the other, each in the same room.
struct ExeStringTable {
    std::string KeyPrefix;
    int Stride = 0;
    std::vector<std::pair<std::string, std::string>> Entries; // key and text
};

/// Which words the old game's own program holds, and under which keys they are ours. It follows the order of
/// data/texts/uistrings.json.
namespace ExeStringManifest {

const std::vector<ExeStringTable>& Tables();
const std::vector<ExeStringSingle>& Singles();

/// All words by their keys. Throws InvalidData for the first that isn't where it should be.
std::map<std::string, std::string> Extract(std::span<const std::byte> exe);
/// A sentence for each word that isn't where it should be.
std::vector<std::string> Problems(std::span<const std::byte> exe);

} // namespace ExeStringManifest

/// Finds words in a program. Each ends with a zero. What isn't there throws InvalidData.
namespace ExeStringReader {

std::vector<std::string> ReadTable(std::span<const std::byte> exe, std::string_view anchor, int stride, int count);
/// A whole word, with a zero before it too. `expectedCount`: how often it should be there.
std::string ReadSingle(std::span<const std::byte> exe, std::string_view text, int occurrence, int expectedCount);

} // namespace ExeStringReader

} // namespace Quillmere
