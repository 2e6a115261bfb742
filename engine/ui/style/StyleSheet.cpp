/*
 * Turns the text of a sheet into rules with a recursive descent parser that moves one position,
 * _at, through its own copy of the text. Comments are blanked first; then each rule is read as
 * selectors and a block of declarations, whose values go to ReadStyle. The first error ends the
 * parse with an InvalidData that names the sheet and the line.
 */
#include "engine/ui/style/StyleSheet.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/ui/style/Suggestion.hpp"

namespace Quillmere::Ui {

namespace {

constexpr std::string_view Blanks = " \t\r\n";

class Parser {
public:
    Parser(std::string_view text, std::string_view name) : _text(text), _name(name) { BlankComments(); }

    std::vector<StyleRule> Rules()
    {
        std::vector<StyleRule> rules;
        while (Next())
            rules.push_back(Rule());
        return rules;
    }

private:
    [[noreturn]] void Throw(std::string_view what, std::size_t at) const
    {
        const auto line = 1 + std::count(_text.begin(), _text.begin() + static_cast<std::ptrdiff_t>(at), '\n');
        throw Errors::InvalidData(fmt::format("{}:{}: {}", _name, line, what));
    }

    // Comments are overwritten, not cut out, and keep their line breaks, so that Throw still
    // counts the right line.
    void BlankComments()
    {
        for (std::size_t start; (start = _text.find("/*", _at)) != _text.npos;) {
            _at = _text.find("*/", start + 2);
            if (_at == _text.npos)
                Throw("the comment doesn't end", start);
            _at += 2;
            for (std::size_t i = start; i < _at; ++i)
                _text[i] = _text[i] == '\n' ? '\n' : ' ';
        }
        _at = 0;
    }

    /// Goes to the next character that is no blank. 0 at the end.
    char Next()
    {
        // At the end _at is the size of the text, and reading a std::string there gives 0. The
        // loops here rely on that instead of checking bounds.
        _at = std::min(_text.find_first_not_of(Blanks, _at), _text.size());
        return _text[_at];
    }

    /// The text at this place, for errors.
    std::string Found() const
    {
        const std::string_view rest = std::string_view(_text).substr(_at);
        return rest.empty() ? "the sheet ends"
                            : fmt::format("found \"{}\"", rest.substr(0, rest.find_first_of(Blanks)).substr(0, 20));
    }

    void Take(char expected)
    {
        if (Next() != expected)
            Throw(fmt::format("expected \"{}\", {}", expected, Found()), _at);
        ++_at;
    }

    // Doesn't skip blanks and may give an empty word, which the callers turn into an error. The
    // view points into _text, which mustn't change from here on.
    std::string_view Word()
    {
        const std::size_t start = _at;
        while (std::isalnum(static_cast<unsigned char>(_text[_at])) || _text[_at] == '-' || _text[_at] == '_')
            ++_at;
        return std::string_view(_text).substr(start, _at - start);
    }

    State ReadState()
    {
        static constexpr std::string_view words[] = {"hover", "pressed", "focus", "disabled"};
        const std::string_view word = Word();
        const auto found = std::find(std::begin(words), std::end(words), word);
        if (found == std::end(words))
            Throw(fmt::format("unknown state \":{}\"{}", word, Suggestion(word, words)), _at);
        // The words stand in the order of State, which has None first: "focus" is at index 2 and
        // becomes 3, State::Focus.
        return static_cast<State>(found - std::begin(words) + 1);
    }

    Ui::Named Named()
    {
        Ui::Named named;
        if (const char first = Next(); first == '.' || first == '#')
            named.word = _text[_at++];
        const std::string_view word = Word();
        if (word.empty())
            Throw(fmt::format("expected a kind, .class or #name, {}", Found()), _at);
        named.word += word;
        // The colon must follow the word directly, and there is room for one state only.
        if (_text[_at] == ':') {
            ++_at;
            named.state = ReadState();
        }
        return named;
    }

    Ui::Selector Selector()
    {
        Ui::Selector selector{Named(), {}};
        const auto goesOn = [this] { return Next() != ',' && _text[_at] != '{'; };
        // The blank has to be tested before goesOn, because Next skips it. In `.row .price` the
        // first name moves to the parent's part and the second becomes the thing itself;
        // `Label.row` has no blank and ends in the error below.
        if (Blanks.find(_text[_at]) != Blanks.npos && goesOn())
            selector = {Named(), std::move(selector.what)};
        if (goesOn())
            Throw(fmt::format("a selector names one thing, or one in another, {}", Found()), _at);
        return selector;
    }

    /// Sets a property. Twice is an error, except for a side after its shorthand, such as padding-top after padding.
    void Set(StyleRule& rule, std::vector<Property>& alone, const StyleValues& values, std::string_view name)
    {
        for (const auto& [property, value] : values) {
            const auto old = std::find_if(rule.values.begin(), rule.values.end(),
                                          [&](const auto& one) { return one.first == property; });
            const bool wasAlone = std::find(alone.begin(), alone.end(), property) != alone.end();
            // `padding-top: 0` after `padding: 5px` replaces one side. A second `padding-top`
            // fails because the first stands in alone, and `padding` after `padding-top` fails
            // because it brings four values.
            if (old != rule.values.end() && (wasAlone || values.size() > 1))
                Throw(fmt::format("\"{}\" is set twice", name), _at);
            if (old != rule.values.end())
                old->second = value;
            else
                rule.values.emplace_back(property, value);
        }
        if (values.size() == 1)
            alone.push_back(values[0].first);
    }

    StyleRule Rule()
    {
        StyleRule rule;
        // Selector returns only in front of a comma or an opening brace, so the step in the
        // condition also takes the brace.
        do
            rule.selectors.push_back(Selector());
        while (_text[_at++] == ',');

        std::vector<Property> alone;
        // If the sheet ends inside a block, Next gives 0, the word is empty and the error below is
        // thrown, so the loop can't run on.
        while (Next() != '}') {
            const std::size_t start = _at;
            const std::string_view name = Word();
            if (name.empty())
                Throw(fmt::format("expected a property, {}", Found()), _at);
            Take(':');
            // The closing brace ends a value, too, so the last declaration needs no semicolon.
            const std::size_t end = std::min(_text.find_first_of(";{}", _at), _text.size());
            StyleValues values;
            try {
                values = ReadStyle(name, std::string_view(_text).substr(_at, end - _at));
            } catch (const Errors::InvalidData& error) {
                // ReadStyle knows no lines, so its message is thrown again with the place where
                // the declaration starts.
                Throw(error.what(), start);
            }
            Set(rule, alone, values, name);
            _at = end;
            if (_text[_at] != '}')
                Take(';');
        }
        ++_at;
        return rule;
    }

    std::string _text; // the sheet, with blanks in place of comments
    std::string _name;
    std::size_t _at = 0;
};

} // namespace

std::shared_ptr<const StyleSheet> StyleSheet::Parse(std::string_view text, std::string_view name)
{
    // Filled here while it can still be changed, then handed out as const.
    auto sheet = std::make_shared<StyleSheet>();
    sheet->_rules = Parser(text, name).Rules();
    return sheet;
}

std::shared_ptr<const StyleSheet> StyleSheet::Load(std::string_view name)
{
    const auto text = FindEmbedded(fmt::format("styles/{}", name));
    if (!text)
        throw Errors::NotFound(fmt::format("There is no style sheet \"{}\".", name));
    return Parse(*text, name);
}

} // namespace Quillmere::Ui
