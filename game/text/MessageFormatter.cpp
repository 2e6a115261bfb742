/*
 * Fills patterns such as "{n, plural, one {# day} other {# days}}" with arguments. The parser
 * turns a pattern into a tree of pieces and branches, which is kept in a cache that all threads
 * share. The writer then walks the tree, chooses a branch at each plural or select, and appends
 * the text in the manner of the given culture. Faulty patterns and missing arguments end in
 * exceptions.
 */
#include "game/text/MessageFormatter.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

#include <mutex>
#include <shared_mutex>

namespace Quillmere {

namespace {

// These limits are there because patterns also come from mods.
constexpr int DeepestLevel = 32;
constexpr std::size_t MostBytes = 64 << 10; // parsed, a pattern takes many times as much
constexpr std::size_t MostKept = 4096;

constexpr std::string_view Other = "other";

// Pieces and branches contain each other, so `Piece` holds a vector of a type that is completed
// further down.
struct Branch;

struct Piece {
    enum class Kind { Text, Argument, Number, Plural, Select };

    Kind Is = Kind::Text;
    std::string Text;             // plain text, or the argument's name
    std::vector<Branch> Branches; // of a plural or a select
};
using Message = std::vector<Piece>;

struct Branch {
    std::string Key; // "one", "=3" or a word; "other" for the rest
    Message Says;
};

[[noreturn]] void Fail(std::string_view what)
{
    throw Errors::Format(fmt::format("The pattern has {}.", what));
}

// A recursive parser that takes letters off the front of `_rest`. That is only a view, so the
// pattern must outlive the parser.
class PatternParser {
public:
    explicit PatternParser(std::string_view pattern) : _rest(pattern)
    {
        if (pattern.size() > MostBytes)
            Fail("too many letters");
    }

    Message Parse()
    {
        Message whole = ReadMessage(0, false);
        // The outermost message also stops at a closing brace, but there is no branch that it
        // could close.
        if (!_rest.empty())
            Fail("a closing brace too many");
        return whole;
    }

private:
    /// Reads up to the closing brace of the branch, or to the end.
    Message ReadMessage(int level, bool inPlural)
    {
        if (level > DeepestLevel)
            Fail("too many levels");
        Message message;
        std::string text;
        // Puts the collected plain text in front of the new piece, so that the pieces keep the
        // pattern's order.
        const auto add = [&](Piece piece) {
            if (!text.empty())
                message.push_back({Piece::Kind::Text, std::exchange(text, {}), {}});
            message.push_back(std::move(piece));
        };
        while (!_rest.empty() && _rest.front() != '}') {
            if (Take('\''))
                text += ReadQuoted();
            else if (Take('{'))
                add(ReadArgument(level, inPlural));
            else if (inPlural && Take('#'))
                add({Piece::Kind::Number, {}, {}});
            else
                text += Next();
        }
        if (!text.empty())
            message.push_back({Piece::Kind::Text, std::move(text), {}});
        return message;
    }

    /// Reads what follows a single quote, and returns the letter that both stand for.
    char ReadQuoted()
    {
        // A quote frees one letter only, and may be followed by a second quote: "'{'name'}'"
        // writes "{name}". Two quotes in a row write one, and before an ordinary letter a quote is
        // just itself.
        if (Take('\'') || _rest.empty() || std::string_view("{}#").find(_rest.front()) == std::string_view::npos ||
            IsBeforeArgument())
            return '\'';
        const char literal = Next();
        Take('\'');
        return literal;
    }

    /// As in "l'{name}", where the quote is an apostrophe.
    bool IsBeforeArgument() const
    {
        // In "{name}" the search ends at place 5, a closing brace, so an argument follows. In "{'"
        // it ends at place 1, so the brace is a literal one.
        const std::size_t end = _rest.find_first_of("{},'", 1);
        return _rest.starts_with('{') && end != _rest.npos && end > 1 && (_rest[end] == '}' || _rest[end] == ',');
    }

    // Starts behind the opening brace. When the pattern ends too early, the next word is empty or
    // a brace is missing, so the loop over the branches fails instead of running on.
    Piece ReadArgument(int level, bool inPlural)
    {
        Piece piece{Piece::Kind::Argument, ReadWord(), {}};
        if (piece.Text.empty())
            Fail("an argument without a name");
        if (Take('}'))
            return piece;

        Expect(',');
        const std::string kind = ReadWord();
        if (kind != "plural" && kind != "select")
            Fail(fmt::format("an argument of the unknown kind \"{}\"", kind));
        piece.Is = kind == "plural" ? Piece::Kind::Plural : Piece::Kind::Select;
        Expect(',');
        while (!Take('}')) {
            std::string key = ReadWord();
            if (key.empty())
                Fail("a branch without a key");
            Expect('{');
            // The flag goes down through a select, so "#" still writes the number in a select
            // within a plural.
            Message says = ReadMessage(level + 1, inPlural || piece.Is == Piece::Kind::Plural);
            Expect('}');
            piece.Branches.push_back({std::move(key), std::move(says)});
            SkipBlanks();
        }
        const auto isOther = [](const Branch& branch) { return branch.Key == Other; };
        // A plural without "other" fails here already; a select may lack it, and fails only when
        // no branch fits.
        if (piece.Is == Piece::Kind::Plural && std::none_of(piece.Branches.begin(), piece.Branches.end(), isOther))
            Fail(fmt::format("no branch for the rest of \"{}\"", piece.Text));
        return piece;
    }

    /// Reads up to a blank, a comma or a brace, and skips the blanks around the word.
    std::string ReadWord()
    {
        SkipBlanks();
        const std::string_view word = _rest.substr(0, _rest.find_first_of(" \t\r\n,{}"));
        _rest.remove_prefix(word.size());
        SkipBlanks();
        return std::string(word);
    }

    // When only blanks are left, the search gives npos, which `std::min` turns into the whole
    // rest.
    void SkipBlanks() { _rest.remove_prefix(std::min(_rest.find_first_not_of(" \t\r\n"), _rest.size())); }

    char Next()
    {
        // `_rest` must not be empty here; the callers check that first.
        const char next = _rest.front();
        _rest.remove_prefix(1);
        return next;
    }

    bool Take(char wanted)
    {
        const bool here = _rest.starts_with(wanted);
        _rest.remove_prefix(here);
        return here;
    }

    void Expect(char wanted)
    {
        constexpr std::size_t shown = 20;
        // A code point takes at most 4 bytes in UTF-8, so 80 bytes are enough for the 20 that are
        // shown, and one that is cut at the end falls away.
        if (!Take(wanted))
            Fail(fmt::format("no '{}' before \"{}\"", wanted,
                             Utf8(CodePoints(_rest.substr(0, 4 * shown)).substr(0, shown))));
    }

    std::string_view _rest;
};

std::shared_ptr<const Message> Parsed(std::string_view pattern)
{
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    static std::shared_mutex guard;
    static std::unordered_map<std::string, std::shared_ptr<const Message>, Hash, std::equal_to<>> messages;
    {
        const std::shared_lock lock(guard);
        if (const auto known = messages.find(pattern); known != messages.end())
            return known->second;
    }
    // Parsing runs without the lock, so two threads may parse the same pattern; the later result
    // replaces an equal one. A pattern that fails isn't kept, and throws again on the next call.
    auto message = std::make_shared<const Message>(PatternParser(pattern).Parse());
    const std::unique_lock lock(guard);
    // At 4096 patterns the cache starts afresh; messages still in use live on through their shared
    // pointers.
    if (messages.size() >= MostKept)
        messages.clear();
    messages.insert_or_assign(std::string(pattern), message);
    return message;
}

class Writer {
public:
    Writer(const TextArguments& arguments, const Culture& culture) : _arguments(arguments), _culture(culture) {}

    /// `number` is what "#" writes.
    void Write(std::string& to, const Message& message, const TextValue& number = {}) const
    {
        for (const Piece& piece : message) {
            switch (piece.Is) {
            case Piece::Kind::Text:
                to += piece.Text;
                break;
            case Piece::Kind::Argument:
                to += _culture.Write(Find(piece.Text));
                break;
            case Piece::Kind::Number:
                to += _culture.Write(number);
                break;
            case Piece::Kind::Plural: {
                const TextValue& counted = Find(piece.Text);
                const std::string exact = "=" + Culture::Invariant().Write(counted);
                // Both keys rank equally, and the order of the branches decides: where 1 counts as
                // "one", a branch "one" written before "=1" wins.
                Write(to, Choose(piece, {_culture.PluralCategory(NumberOf(counted)), exact}), counted);
                break;
            }
            case Piece::Kind::Select:
                Write(to, Choose(piece, {_culture.Write(Find(piece.Text))}), number);
                break;
            }
        }
    }

private:
    const TextValue& Find(std::string_view name) const
    {
        // Searched from the back, so the last of several arguments with the same name counts.
        const auto found = std::find_if(_arguments.rbegin(), _arguments.rend(),
                                        [&](const TextArgument& argument) { return argument.Name == name; });
        if (found == _arguments.rend())
            throw Errors::MissingKey(fmt::format("The pattern needs an argument \"{}\".", name));
        return found->Value;
    }

    static double NumberOf(const TextValue& value)
    {
        if (const int* whole = std::get_if<int>(&value))
            return *whole;
        if (const double* number = std::get_if<double>(&value))
            return *number;
        if (const std::string* text = std::get_if<std::string>(&value))
            return ParseInt(*text); // "05"
        throw Errors::Format("The pattern counts what isn't there.");
    }

    /// The first branch that has one of the keys, else the one for the rest.
    static const Message& Choose(const Piece& piece, std::initializer_list<std::string_view> keys)
    {
        const auto with = [&](std::initializer_list<std::string_view> wanted) {
            return std::find_if(piece.Branches.begin(), piece.Branches.end(), [&](const Branch& branch) {
                return std::find(wanted.begin(), wanted.end(), branch.Key) != wanted.end();
            });
        };
        auto chosen = with(keys);
        if (chosen == piece.Branches.end())
            chosen = with({Other});
        // Only a select gets here, since the parser refuses a plural without "other".
        if (chosen == piece.Branches.end())
            Fail(fmt::format("no branch for the rest of \"{}\"", piece.Text));
        return chosen->Says;
    }

    const TextArguments& _arguments;
    const Culture& _culture;
};

} // namespace

std::string FormatMessage(std::string_view pattern, const TextArguments& arguments, const Culture& culture)
{
    std::string text;
    // The pointer that `Parsed` returns lives until the statement ends, so the message stays while
    // it is written, even if another thread empties the cache.
    Writer(arguments, culture).Write(text, *Parsed(pattern));
    return text;
}

} // namespace Quillmere
