#pragma once

#include "engine/base/Errors.hpp"
#include "engine/base/Stream.hpp"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Quillmere::Sample {

/// A line of a block: a name, words after it, and text after "|". A line of text alone has no name.
struct Field {
    std::string name;
    std::vector<std::string> words;
    std::string text;
    std::string place; // "talk/caraway.txt:12"

    // These throw an error with the place when the word isn't there or is no number.
    const std::string& Word(std::size_t index) const;
    int Number(std::size_t index) const;

    /// An error to throw for a name that the block's reader doesn't know.
    Errors::InvalidData Unknown() const;
};

/// A thing of the made-up game, as the sources write it:
///
///     dialogue 100012 "Caraway about the lamp"
///       by 8
///       | It had never gone out. Not once.
struct Block {
    std::string kind;   // "dialogue"
    std::string number; // "100012"; in other kinds a name such as "GAME", or a place "1/10,16:14,14"
    std::string title;
    std::vector<Field> fields;
    std::string place;

    /// Throws when `number` isn't a number.
    int Number() const;
};

/// All blocks of the text sources, sorted by kind and number: their files don't matter.
class Sources {
public:
    /// Reads every .txt and .map file below a folder.
    static Sources FromFolder(const Path&);
    /// Reads one text; `name` stands in errors.
    void Read(std::string_view text, std::string_view name);

    /// All blocks of a kind, in ascending order of their numbers.
    std::vector<const Block*> Of(std::string_view kind) const;
    /// Null when there is none.
    const Block* Find(std::string_view kind, std::string_view number) const;
    std::vector<std::string> Kinds() const;

private:
    /// Sorts numbers within a name by value: 2 comes before 10.
    struct Before {
        using is_transparent = void;
        bool operator()(std::string_view, std::string_view) const;
    };

    std::map<std::string, std::map<std::string, Block, Before>, std::less<>> _blocks;
};

} // namespace Quillmere::Sample
