/*
 * Turns the text of a PO catalogue into a language pack, or picks a single field out of its
 * header. CatalogueParser goes through the lines once and gathers entries of context, source text
 * and translation. PoLanguagePack::Read then files the translations under their contexts, takes
 * the drop capitals from the header entry, and notes letters that the English lacks. A parser
 * keeps state between lines and gives its entries away at the end, so each catalogue needs a new
 * one.
 */
#include "game/text/PoLanguagePack.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view Blanks = " \t\r\n\f\v";

// For a text of nothing but blanks, first is the size and npos + 1 is 0. The length wraps to a
// huge number, which substr cuts to nothing.
std::string_view Trimmed(std::string_view text)
{
    const std::size_t first = std::min(text.find_first_not_of(Blanks), text.size());
    return text.substr(first, text.find_last_not_of(Blanks) + 1 - first);
}

/// Some tools write a byte as up to three digits: "\303\266" is "ö".
std::string_view OctalDigits(std::string_view text)
{
    constexpr std::size_t most = 3;
    return text.substr(0, std::min(text.find_first_not_of("01234567"), most));
}

struct Entry {
    std::optional<std::string> Context, Id, Text;
    bool IsFuzzy = false;
};

/// Reads line by line. An entry ends where the next one begins.
class CatalogueParser {
public:
    std::vector<Entry> Parse(std::string_view text)
    {
        for (std::size_t from = 0; from < text.size(); _line++) {
            const std::size_t to = std::min(text.find('\n', from), text.size());
            Read(Trimmed(text.substr(from, to - from)));
            from = to + 1;
        }
        EndEntry();
        return std::move(_entries);
    }

private:
    void Read(std::string_view line)
    {
        if (line.empty())
            return;
        if (line.starts_with('#')) {
            // A remark after a finished text belongs to the next entry. Without this, its fuzzy
            // mark would go to the entry before it.
            if (_entry.Text)
                EndEntry();
            _entry.IsFuzzy |= line.starts_with("#,") && line.find("fuzzy") != line.npos;
            return;
        }
        if (line.starts_with('"')) {
            if (!_open)
                Fail("a text without a word before it");
            *_open += Unquoted(line);
            return;
        }
        const std::size_t end = std::min(line.find_first_of(" \t\""), line.size());
        Open(line.substr(0, end));
        *_open += Unquoted(Trimmed(line.substr(end)));
    }

    void Open(std::string_view word)
    {
        // A msgid begins an entry unless a context before it still waits for its Id. In msgctxt,
        // msgid, msgstr, msgid, only the last msgid ends what came before. Remarks alone set
        // neither Id nor Text, so a fuzzy mark read earlier survives the first word.
        const bool isFirstWord = word == "msgctxt" || (word == "msgid" && !(_entry.Context && !_entry.Id));
        if (isFirstWord && (_entry.Text || _entry.Id))
            EndEntry();
        // Takes msgid_plural and the plural forms after the first: their texts are still checked,
        // but reach no entry.
        std::optional<std::string>* field = &_ignored;
        if (word == "msgctxt")
            field = &_entry.Context;
        else if (word == "msgid")
            field = &_entry.Id;
        else if (word == "msgstr" || word == "msgstr[0]")
            field = &_entry.Text;
        else if (word != "msgid_plural" && !word.starts_with("msgstr["))
            Fail(fmt::format("\"{}\" means nothing", word));
        _open = &field->emplace();
    }

    std::string Unquoted(std::string_view text) const
    {
        if (text.size() < 2 || !text.starts_with('"') || !text.ends_with('"'))
            Fail("a text without its quotation marks");
        constexpr std::string_view codes = "ntrabvf\\\"", letters = "\n\t\r\a\b\v\f\\\"";
        std::string plain;
        for (std::size_t i = 1; i + 1 < text.size(); i++) {
            if (text[i] != '\\') {
                plain += text[i];
                continue;
            }
            if (const std::string_view digits = OctalDigits(text.substr(i + 1)); !digits.empty()) {
                plain += static_cast<char>(std::stoi(std::string(digits), nullptr, 8));
                i += digits.size();
                continue;
            }
            // A letter's place in codes is also its place in letters. A backslash right before the
            // closing mark takes that mark for its letter, which the second test turns into an
            // error.
            const std::size_t code = codes.find(text[++i]);
            if (code == codes.npos || i + 1 >= text.size())
                Fail("an unknown letter behind \\");
            plain += letters[code];
        }
        return plain;
    }

    // Remarks without a msgid are dropped, so each entry that Parse returns has an Id, and callers
    // read it without asking. Clearing _open makes a quoted line need a new word before it.
    void EndEntry()
    {
        if (_entry.Id)
            _entries.push_back(std::move(_entry));
        _entry = {};
        _open = nullptr;
    }

    [[noreturn]] void Fail(std::string_view what) const
    {
        throw Errors::InvalidData(fmt::format("Not a readable PO file: line {}: {}", _line, what));
    }

    int _line = 1;
    Entry _entry;
    std::optional<std::string> _ignored;
    std::string* _open = nullptr; // the text that the next lines continue
    std::vector<Entry> _entries;
};

std::optional<std::string> FieldOf(std::string_view header, std::string_view name)
{
    for (std::size_t from = 0; from < header.size();) {
        const std::size_t to = std::min(header.find('\n', from), header.size());
        const std::string_view line = header.substr(from, to - from);
        const std::size_t colon = line.find(':');
        if (colon != line.npos && colon > 0 && SameIgnoringCase(Trimmed(line.substr(0, colon)), name))
            return std::string(Trimmed(line.substr(colon + 1)));
        from = to + 1;
    }
    return {};
}

/// "A=0, B=1"
std::map<char32_t, int> Capitals(std::string_view field)
{
    std::map<char32_t, int> capitals;
    for (std::size_t from = 0; from < field.size();) {
        const std::size_t to = std::min(field.find(',', from), field.size());
        const std::string_view pair = field.substr(from, to - from);
        const std::size_t equals = std::min(pair.find('='), pair.size());
        const std::u32string letter = CodePoints(Trimmed(pair.substr(0, equals)));
        try {
            // Since C++17 the right side is worked out first, so a number that ParseInt refuses
            // leaves no letter with 0 behind.
            if (letter.size() == 1 && equals < pair.size())
                capitals[letter[0]] = ParseInt(pair.substr(equals + 1));
        } catch (const Error&) { // no pair
        }
        from = to + 1;
    }
    return capitals;
}

} // namespace

std::shared_ptr<const LanguagePack> PoLanguagePack::Read(std::string_view catalogue, std::string locale)
{
    LanguagePack::Texts texts;
    std::map<char32_t, int> capitals;
    std::set<char32_t> added;
    for (const Entry& entry : CatalogueParser().Parse(catalogue)) {
        const std::string text = Composed(entry.Text.value_or("")); // some systems write an accent behind its letter
        // Stands before the test for fuzzy entries, so a header marked as fuzzy still gives its
        // capitals.
        if (entry.Id->empty() && !entry.Context)
            capitals = Capitals(FieldOf(text, "X-Drop-Caps").value_or(""));
        if (entry.Context.value_or("").empty() || entry.IsFuzzy || text.empty())
            continue;
        texts[*entry.Context] = text;
        const std::u32string english = CodePoints(*entry.Id);
        // Compares with this entry's own English: "Tür" for "Door" adds T and ü, but not r.
        for (const char32_t letter : CodePoints(text)) {
            if (english.find(letter) == english.npos)
                added.insert(letter);
        }
    }
    return std::make_shared<const LanguagePack>(std::move(locale), std::move(texts), std::move(capitals),
                                                std::move(added));
}

std::optional<std::string> PoLanguagePack::HeaderField(std::string_view catalogue, std::string_view name)
{
    const std::size_t text = std::min(catalogue.find("msgstr"), catalogue.size());    // remarks may stand above it
    // Cuts at the first empty line after the first msgstr, so faulty entries further down can't
    // make this throw.
    const std::size_t end = std::min(catalogue.find("\n\n", text), catalogue.size()); // the rest may be long
    const auto entries = CatalogueParser().Parse(catalogue.substr(0, end));
    return entries.empty() ? std::nullopt : FieldOf(entries.front().Text.value_or(""), name);
}

} // namespace Quillmere
