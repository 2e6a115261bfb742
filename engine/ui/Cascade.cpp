/*
 * Works out an element's style from the style sheets. Add files each rule under the words of its
 * selectors; Find gathers the rules whose word and state fit an element, applies them from weakest
 * to strongest and keeps the result for elements that match alike. Under combines that result with
 * the parent's style and puts the inline values on top, and StyleDifference tells what a new style
 * changes.
 */
#include "engine/ui/Cascade.hpp"

namespace Quillmere::Ui {

namespace {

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
#include "engine/ui/StyleProperties.def"
    }
}

int Strength(const Selector& selector)
{
    // `#ok` counts 100, `.big` 10 and a kind 1; a state adds as much as a class. So `.big` with
    // hover has 20 and still loses to `#ok`.
    const int word = selector.word[0] == '#' ? 100 : selector.word[0] == '.' ? 10 : 1;
    return word + (selector.state == State::None ? 0 : 10);
}

bool Holds(State state, States now)
{
    switch (state) {
    case State::None:
        return true;
    case State::Hover:
        return now.hover;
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
    // Records that a sheet set the property, even to its initial value, so that Under doesn't
    // replace it with the parent's.
    set.set(static_cast<std::size_t>(property));
}

ResolvedStyle SheetStyle::Under(const ResolvedStyle& parent, const StyleValues& inlineValues) const
{
    enum { Own, Inherited };
    ResolvedStyle style = values;
#define PROPERTY(Accessor, field, name, Type, initial, inherited, ...)                                                 \
    if (inherited == Inherited && !set[static_cast<std::size_t>(Property::Accessor)])                                  \
        style.field = parent.field;
#include "engine/ui/StyleProperties.def"
    for (const auto& [property, value] : inlineValues)
        Ui::Apply(style, property, value);
    // Comes after the inline values, as one of them may set the font size. Children then inherit
    // the computed size and don't apply a relative one again.
    style.fontSize = Px(style.fontSize.Of(parent.fontSize.value));
    return style;
}

StyleDifference::StyleDifference(const ResolvedStyle& a, const ResolvedStyle& b)
{
    enum { Own, Inherited };
    enum { Layout, Paint };
// The parameter is called `inheritance` here because one called `inherited` would also replace the
// member's name in the body.
#define PROPERTY(Accessor, field, name, Type, initial, inheritance, needs, ...)                                        \
    if (!(a.field == b.field)) {                                                                                       \
        any = true;                                                                                                    \
        layout |= needs == Layout;                                                                                     \
        inherited |= inheritance == Inherited;                                                                         \
    }
#include "engine/ui/StyleProperties.def"
}

void Cascade::Add(std::shared_ptr<const StyleSheet> sheet)
{
    for (const StyleRule& rule : sheet->Rules()) {
        for (const Selector& selector : rule.selectors) {
            const auto id = static_cast<char32_t>(_words.size() + 1);
            Word& word = _words.try_emplace(selector.word, Word{id, {}}).first->second;
            word.entries.push_back({&rule, selector.state, Strength(selector), _ruleCount});
        }
        // Counts through all sheets, so of two equally strong rules the later one wins, even from
        // another sheet.
        ++_ruleCount;
    }
    _sheets.push_back(std::move(sheet));
    // Earlier results may lack the new rules. References that Find returned end here, so their
    // holders must ask again.
    _found.clear();
}

void Cascade::Note(std::string_view prefix, std::string_view word)
{
    _word.assign(prefix).append(word);
    if (const auto found = _words.find(_word); found != _words.end()) {
        _matching.push_back(&found->second);
        // Words that no selector uses leave the key alone, so elements that differ only in them
        // share one result.
        _key += found->second.id;
    }
}

const SheetStyle& Cascade::Find(std::string_view kind, const std::vector<std::string>& classes, std::string_view name,
                                States states)
{
    _matching.clear();
    // The states lead the key, since they decide which entries hold: hover and disabled give 1 | 4
    // = 5.
    _key.assign(1, static_cast<char32_t>(states.hover | states.focus << 1 | states.disabled << 2));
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
    for (const Word* word : _matching)
        std::copy_if(word->entries.begin(), word->entries.end(), std::back_inserter(entries),
                     [&](const Entry& entry) { return Holds(entry.state, states); });
    // Weakest first, since later values overwrite earlier ones. Only entries of the same rule can
    // tie, and their order makes no difference.
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
        return std::tie(a.strength, a.order) < std::tie(b.strength, b.order);
    });
    for (const Entry& entry : entries)
        for (const auto& [property, value] : entry.rule->values)
            style.Apply(property, value);
    return style;
}

} // namespace Quillmere::Ui
