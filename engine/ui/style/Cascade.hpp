#pragma once

#include "engine/ui/style/StyleSheet.hpp"

#include <bitset>
#include <unordered_map>

/// Works out an element's style from sheets and inline values. For the panel and its elements alone.
namespace Quillmere::Ui {

inline constexpr std::size_t PropertyCount = 0
#define PROPERTY(...) +1
#include "engine/ui/style/StyleProperties.def"
    ;

/// What all sheets together say about an element.
struct SheetStyle {
    ResolvedStyle values;
    std::bitset<PropertyCount> set; // the properties that sheets set
    /// These tell rules such as `.row .price` that this element is a `.row`. Each mark is one letter.
    std::u32string marks;

    void Apply(Property, const StyleValue&);
    /// The style of an element with these inline values.
    ResolvedStyle Under(const ResolvedStyle& parent, const StyleValues& inlineValues) const;
};

struct StyleDifference {
    bool layout = false, inherited = false, any = false;

    StyleDifference(const ResolvedStyle&, const ResolvedStyle&);
};

struct States {
    bool hover = false, pressed = false, focus = false, disabled = false;
};

/// The sheets of a panel. Elements that look alike to all rules share one result.
class Cascade {
public:
    void Add(std::shared_ptr<const StyleSheet>);
    /// `around` holds the marks of all parents.
    const SheetStyle& Find(std::string_view kind, const std::vector<std::string>& classes, std::string_view name,
                           States, std::u32string_view around);

private:
    struct Entry {
        const StyleRule* rule;
        State state;
        char32_t around; // the mark that a parent must have; 0 for any parents
        int strength;
        std::size_t order;
    };
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    /// A kind, class or name from the selectors, with the rules for such elements.
    struct Word {
        char32_t id;
        std::vector<Entry> entries;
        std::vector<std::pair<State, char32_t>> marks;
    };

    Word& Know(const std::string& word);
    char32_t MarkOf(const Named&);
    void Note(std::string_view prefix, std::string_view word);

    std::vector<std::shared_ptr<const StyleSheet>> _sheets;
    std::unordered_map<std::string, Word, Hash, std::equal_to<>> _words;
    std::size_t _ruleCount = 0;
    char32_t _lastMark = 0;
    std::unordered_map<std::u32string, SheetStyle> _found; // keys hold words, states and parents' marks
    std::vector<const Word*> _matching;                    // a member only to reuse its memory
    std::u32string _key;
    std::string _word;
};

} // namespace Quillmere::Ui
