#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

namespace Quillmere {

/// A text in the old game's program. Several places may have the same text.
struct ExeStringSingle {
    std::string Key;
    std::string Text;
    int Occurrence = 0; // which of the equal texts, from 0
};

/// Texts that follow each other in the program. Each takes `Stride` bytes.
struct ExeStringTable {
    std::string KeyPrefix;
    int Stride = 0;
    std::vector<std::pair<std::string, std::string>> Entries; // key and text
};

/// The texts in the old game's program, and our keys for them, in the order of data/texts/uistrings.json.
namespace ExeStringManifest {

const std::vector<ExeStringTable>& Tables();
const std::vector<ExeStringSingle>& Singles();

/// All texts by their keys. Throws InvalidData for the first that isn't in the program. Unused.
std::map<std::string, std::string> Extract(std::span<const std::byte> exe);
/// An error message for each text that isn't in the program, with what stands in its place there.
std::vector<std::string> Problems(std::span<const std::byte> exe);

} // namespace ExeStringManifest

/// Finds texts in a program, where each ends with a zero byte. Throws InvalidData when one is missing.
namespace ExeStringReader {

std::vector<std::string> ReadTable(std::span<const std::byte> exe, std::string_view anchor, int stride, int count);
/// Finds a text that also has a zero byte before it. Throws when the program has it more than `expectedCount` times.
std::string ReadSingle(std::span<const std::byte> exe, std::string_view text, int occurrence, int expectedCount);

} // namespace ExeStringReader

} // namespace Quillmere
