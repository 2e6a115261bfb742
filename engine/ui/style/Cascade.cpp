/*
 * Works out which rules apply to an element and merges them into one style. Add files every
 * selector under the word for the element itself, so Find looks only at rules for its kind,
 * classes and name. The outer word of a selector becomes a mark, which matching elements carry and
 * their descendants look for in `around`. Under then fills in what comes from the parent and puts
 * inline values on top.
 */
#include "engine/ui/style/Cascade.hpp"

namespace Quillmere::Ui {

namespace {

// Enumerations are stored as a plain std::uint8_t and cast back here; other types are stored as
// themselves.
template <class T>
T ValueOf(const StyleValue& value)
{
    if constexpr (std::is_enum_v<T>)
        return static_cast<T>(std::get<std::uint8_t>(value));
    else
        return std::get<T>(value);
}

void Apply(ResolvedStyle& style, Property property, const StyleValue& value)
{
    switch (property) {
#define PROPERTY(Accessor, field, name, Type, ...)                                                                     \
    case Property::Accessor:                                                                                           \
        style.field = ValueOf<Type>(value);                                                                            \
        break;
#include "engine/ui/style/StyleProperties.def"
    }
}

// A name counts 100, a class 10, a kind 1, and a state adds 10. Add sums both words of a selector:
// `.row .price` has 10 + 10 = 20, more than a lone `.price`, but less than a lone name.
int Strength(const Named& named)
{
    const int word = named.word[0] == '#' ? 100 : named.word[0] == '.' ? 10 : 1;
    return word + (named.state == State::None ? 0 : 10);
}

bool Holds(State state, States now)
{
    switch (state) {
    case State::None:
        return true;
    case State::Hover:
        return now.hover;
    case State::Pressed:
        return now.pressed;
    case State::Focus:
        return now.focus;
    case State::Disabled:
        return now.disabled;
    }
    return false;
}

} // namespace

void SheetStyle::Apply(Property property, const StyleValue& value)
{
    Ui::Apply(values, property, value);
    // Notes that a sheet gave the value, even if it equals the initial one. Without this, Under
    // would replace an inherited property by the parent's.
    set.set(static_cast<std::size_t>(property));
}

ResolvedStyle SheetStyle::Under(const ResolvedStyle& parent, const StyleValues& inlineValues) const
{
    enum { Own, Inherited };
    ResolvedStyle style = values;
#define PROPERTY(Accessor, field, name, Type, initial, inherited, ...)                                                 \
    if (inherited == Inherited && !set[static_cast<std::size_t>(Property::Accessor)])                                  \
        style.field = parent.field;
#include "engine/ui/style/StyleProperties.def"
    // Comes after inheritance, so that an inline value wins over both the sheets and the parent.
    for (const auto& [property, value] : inlineValues)
        Ui::Apply(style, property, value);
    // The parent's size is read as a plain number, so the parent must have been through this step.
    // The result is Px, ready for the element's own children.
    style.fontSize = Px(style.fontSize.Of(parent.fontSize.value));
    return style;
}

StyleDifference::StyleDifference(const ResolvedStyle& a, const ResolvedStyle& b)
{
    enum { Own, Inherited };
    enum { Layout, Paint };
// The parameter is called `inheritance` because the macro would otherwise replace the member
// `inherited` that it sets.
#define PROPERTY(Accessor, field, name, Type, initial, inheritance, needs, ...)                                        \
    if (!(a.field == b.field)) {                                                                                       \
        any = true;                                                                                                    \
        layout |= needs == Layout;                                                                                     \
        inherited |= inheritance == Inherited;                                                                         \
    }
#include "engine/ui/style/StyleProperties.def"
}

void Cascade::Add(std::shared_ptr<const StyleSheet> sheet)
{
    for (const StyleRule& rule : sheet->Rules()) {
        for (const auto& [what, in] : rule.selectors) {
            const char32_t around = in ? MarkOf(*in) : 0;
            const int strength = Strength(what) + (in ? Strength(*in) : 0);
            // The selectors of one rule share its number. It counts on across sheets, so at equal
            // strength the later sheet wins.
            Know(what.word).entries.push_back({&rule, what.state, around, strength, _ruleCount});
        }
        ++_ruleCount;
    }
    // The entries point at rules of this sheet, so it has to be kept as long as they are.
    _sheets.push_back(std::move(sheet));
    // Earlier results lack the new rules, and their keys lack words that were unknown until now.
    // References that Find gave out end here.
    _found.clear();
}

Cascade::Word& Cascade::Know(const std::string& word)
{
    const auto id = static_cast<char32_t>(_words.size() + 1);
    return _words.try_emplace(word, Word{id, {}, {}}).first->second;
}

char32_t Cascade::MarkOf(const Named& named)
{
    auto& marks = Know(named.word).marks;
    // A word has one mark for each state, however many selectors use it. Marks start at 1, since 0
    // in an entry means that any parents will do.
    const auto found = std::ranges::find(marks, named.state, &std::pair<State, char32_t>::first);
    return found != marks.end() ? found->second : marks.emplace_back(named.state, ++_lastMark).second;
}

void Cascade::Note(std::string_view prefix, std::string_view word)
{
    _word.assign(prefix).append(word);
    // A word that no selector uses can't change the result. It stays out of the key, so elements
    // that differ only in such words share one style.
    if (const auto found = _words.find(_word); found != _words.end()) {
        _matching.push_back(&found->second);
        _key += found->second.id;
    }
}

const SheetStyle& Cascade::Find(std::string_view kind, const std::vector<std::string>& classes, std::string_view name,
                                States states, std::u32string_view around)
{
    _matching.clear();
    // The first letter packs the states and the number of marks: hover with two marks is 1 + (2 <<
    // 4) = 33. Marks and word ids are both small numbers, and without the count, marks 5, 7 with
    // word 9 would look like mark 5 with words 7, 9.
    _key.assign(1, static_cast<char32_t>(states.hover | states.focus << 1 | states.disabled << 2 | states.pressed << 3 |
                                         around.size() << 4));
    _key += around;
    Note("", kind);
    for (const std::string& one : classes)
        Note(".", one);
    if (!name.empty())
        Note("#", name);

    const auto [place, isNew] = _found.try_emplace(_key);
    SheetStyle& style = place->second;
    if (!isNew)
        return style;

    std::vector<Entry> entries;
    for (const Word* word : _matching) {
        std::ranges::copy_if(word->entries, std::back_inserter(entries), [&](const Entry& entry) {
            return Holds(entry.state, states) && (entry.around == 0 || around.find(entry.around) != around.npos);
        });
        // These are for the elements inside this one. They depend on its states too, as a selector
        // may ask for a hovered parent.
        for (const auto& [state, mark] : word->marks) {
            if (Holds(state, states))
                style.marks += mark;
        }
    }
    // The weakest come first, so that stronger and later rules overwrite them. Entries equal in
    // both belong to the same rule, so their order doesn't matter.
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
        return std::tie(a.strength, a.order) < std::tie(b.strength, b.order);
    });
    for (const Entry& entry : entries)
        for (const auto& [property, value] : entry.rule->values)
            style.Apply(property, value);
    return style;
}

} // namespace Quillmere::Ui
