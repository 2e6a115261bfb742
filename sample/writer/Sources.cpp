/*
 * Parses the text sources into blocks and finds them again by kind and number. FromFolder hands
 * each file to Read, which splits a line into words and text; a line that starts without a blank
 * opens a block, and indented lines become fields of it. Each block and field keeps its file and
 * line, so that errors found later can still name the place. Of and Find return pointers into the
 * map, which are good only as long as the Sources object lives.
 */
#include "sample/writer/Sources.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"

namespace Quillmere::Sample {

namespace {

constexpr std::uint64_t LargestSource = 4 << 20;

bool IsDigit(char c)
{
    return c >= '0' && c <= '9';
}

// Replaces the error of ParseInt by one that names the place in the sources.
int NumberIn(const std::string& word, const std::string& place)
{
    try {
        return ParseInt(word);
    } catch (const Error&) {
        throw Errors::InvalidData(fmt::format("{}: \"{}\" is no number", place, word));
    }
}

struct Word {
    std::string text;
    bool quoted = false;
};

struct Line {
    std::vector<Word> words;
    std::string text; // after "|"
};

/// Words stand between blanks; "two of them" in quotes are one.
Line Split(std::string_view line, const std::string& place)
{
    Line split;
    // Only blanks part words, so a tab belongs to a word. The line `by 8 | Hello` gives the words
    // "by" and "8" and the text "Hello".
    for (std::size_t at = 0; (at = line.find_first_not_of(' ', at)) != std::string_view::npos;) {
        if (line[at] == '|') {
            // Skips the bar and the one character behind it; further blanks stay in the text. The
            // limit keeps a bar at the very end from reaching past the line, and its text is then
            // empty.
            split.text = line.substr(std::min(at + 2, line.size()));
            break;
        }
        const bool quoted = line[at] == '"';
        const std::size_t begin = at + quoted;
        // Inside quotes only the closing quote ends a word, so blanks and bars may stand there. A
        // bar in the middle of an unquoted word also stays part of it.
        std::size_t end = line.find(quoted ? '"' : ' ', begin);
        if (quoted && end == std::string_view::npos)
            throw Errors::InvalidData(place + ": a quote isn't closed");
        end = std::min(end, line.size());
        split.words.push_back({std::string(line.substr(begin, end - begin)), quoted});
        at = end + quoted;
    }
    return split;
}

Block HeadOf(const Line& line, const std::string& place)
{
    if (line.words.empty())
        throw Errors::InvalidData(place + ": a block begins with a word");
    Block block{.kind = line.words.front().text, .place = place};
    // Unquoted words are joined with a blank to form the number: `a 1 2 "b c"` has the number "1
    // 2" and the title "b c". Of several quoted words the last one wins.
    for (const Word& word : std::span(line.words).subspan(1)) {
        if (word.quoted)
            block.title = word.text;
        else
            block.number += (block.number.empty() ? "" : " ") + word.text;
    }
    return block;
}

Field FieldOf(const Line& line, const std::string& place)
{
    Field field{.text = line.text, .place = place};
    for (const Word& word : line.words) {
        // The address tells the first word from a later one with the same text. A line of text
        // alone has no words, so its name stays empty.
        if (&word == line.words.data())
            field.name = word.text;
        else
            field.words.push_back(word.text);
    }
    return field;
}

} // namespace

const std::string& Field::Word(std::size_t index) const
{
    if (index >= words.size())
        throw Errors::InvalidData(fmt::format("{}: \"{}\" needs {} words", place, name, index + 1));
    return words[index];
}

int Field::Number(std::size_t index) const
{
    return NumberIn(Word(index), place);
}

Errors::InvalidData Field::Unknown() const
{
    return Errors::InvalidData(fmt::format("{}: \"{}\" means nothing here", place, name));
}

int Block::Number() const
{
    return NumberIn(number, place);
}

// Compares piece by piece: runs of digits as whole numbers, anything else one character at a time.
// "1/9" comes before "1/10", because after the equal "1/" a run of one digit meets a run of two.
// The map relies on this as a strict order, so equal texts must give false.
bool Sources::Before::operator()(std::string_view a, std::string_view b) const
{
    while (!a.empty() && !b.empty()) {
        const std::size_t digitsA = std::find_if_not(a.begin(), a.end(), IsDigit) - a.begin();
        const std::size_t digitsB = std::find_if_not(b.begin(), b.end(), IsDigit) - b.begin();
        // A longer run of digits counts as the larger number, so leading zeros matter: "02" comes
        // after "2". If only one side has a digit here, the first characters differ and decide.
        if (digitsA != digitsB)
            return digitsA > 0 && digitsB > 0 ? digitsA < digitsB : a.front() < b.front();
        const std::size_t length = std::max<std::size_t>(digitsA, 1);
        // Runs of the same length sort as text just as they do by value.
        if (const int order = a.substr(0, length).compare(b.substr(0, length)))
            return order < 0;
        a.remove_prefix(length);
        b.remove_prefix(length);
    }
    // One text is used up, so the one with nothing left comes first.
    return a.size() < b.size();
}

Sources Sources::FromFolder(const Path& folder)
{
    std::vector<Path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (const Path type = entry.path().extension();
            (type == ".txt" && entry.path().filename() != "CMakeLists.txt") || type == ".map")
            files.push_back(entry.path());
    std::sort(files.begin(), files.end()); // so that of several errors the same one is always reported
    Sources sources;
    for (const Path& file : files)
        sources.Read(ReadText(file, LargestSource), file.lexically_relative(folder).generic_string());
    return sources;
}

void Sources::Read(std::string_view text, std::string_view name)
{
    // Starts empty for each text, so a block can't run on from one file into the next.
    Block* block = nullptr;
    int number = 0;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t end = std::min(text.find('\n', at), text.size());
        std::string_view written = text.substr(at, end - at);
        at = end + 1;
        // Blank lines are counted too, or the places in errors would be wrong.
        number++;
        if (written.ends_with('\r'))
            written.remove_suffix(1);
        if (written.find_first_not_of(' ') == std::string_view::npos)
            continue;
        const std::string place = fmt::format("{}:{}", name, number);
        const Line line = Split(written, place);
        // An unindented line that starts with a bar also lands here, and HeadOf rejects it because
        // it has no word.
        if (written.front() != ' ') {
            Block head = HeadOf(line, place);
            // An existing block isn't overwritten, so on a duplicate its place is still that of
            // the first one. The pointer to the block stays good while others are added, since a
            // map doesn't move its entries.
            const auto [added, isNew] = _blocks[head.kind].try_emplace(head.number, head);
            block = &added->second;
            if (!isNew)
                throw Errors::DuplicateKey(
                    fmt::format("{} {} stands in {} and in {}", head.kind, head.number, block->place, place));
        } else if (block) {
            block->fields.push_back(FieldOf(line, place));
        } else {
            throw Errors::InvalidData(place + ": this line belongs to no block");
        }
    }
}

// A kind that no block has gives an empty list, not an error.
std::vector<const Block*> Sources::Of(std::string_view kind) const
{
    std::vector<const Block*> found;
    if (const auto blocks = _blocks.find(kind); blocks != _blocks.end())
        for (const auto& [number, block] : blocks->second)
            found.push_back(&block);
    return found;
}

const Block* Sources::Find(std::string_view kind, std::string_view number) const
{
    const auto blocks = _blocks.find(kind);
    if (blocks == _blocks.end())
        return nullptr;
    const auto block = blocks->second.find(number);
    return block == blocks->second.end() ? nullptr : &block->second;
}

std::vector<std::string> Sources::Kinds() const
{
    std::vector<std::string> kinds;
    for (const auto& [kind, blocks] : _blocks)
        kinds.push_back(kind);
    return kinds;
}

} // namespace Quillmere::Sample
