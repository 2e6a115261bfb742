/*
 * Collects the English texts of the game's files and of the interface, and writes them as a PO
 * template. TextInventory makes the entries: OfGame walks the text slots of each file, OfGrammar
 * derives questions about names from entries already collected, and OfInterface adds embedded
 * strings and letter keys. PotTemplate::Write puts them behind a header, in the order given, with
 * notes from WriteComments. Key and text together must be unique over the whole list, so lists
 * that are joined must not overlap.
 */
#include "game/text/PotTemplate.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/IResourceProvider.hpp"
#include "game/resources/screens/ScreenFiles.hpp"
#include "game/text/LetterHotkeys.hpp"
#include "game/text/TextSlots.hpp"
#include "game/text/UiStringCatalog.hpp"
#include "game/text/UiTemplates.hpp"

#include <set>

namespace Quillmere {

namespace {

// OfGrammar begins its keys with this, and WriteComments knows by it which entries need the note
// on grammar.
constexpr std::string_view GrammarPrefix = "port:grammar:";

/// The files with texts: those of each pattern in alphabetical order, and then single ones.
std::vector<std::string> TextFiles(const IResourceProvider& provider)
{
    constexpr std::pair<std::string_view, std::string_view> patterns[] = {
        {"", ".DDX"}, {"", ".BOK"}, {"REQ_", ".DAT"}, {"IN_", ".DAT"}, {"LBL_", ".DAT"}};
    constexpr std::string_view tables[] = {"KEYWORD.DAT", "FMAP_TWN.DAT", "CRED.DAT",  "OBJINFO.DAT",
                                           "SPELLS.DAT",  "SPELLDOC.DAT", "MNAMES.DAT"};
    const auto index = provider.GetDictionary();
    std::vector<std::string> files;
    for (const auto& [start, end] : patterns) {
        // The upper-case name as the key sorts without regard to case, and of two names that
        // differ only in case it keeps the first. The name itself stays as the index spells it.
        std::map<std::string, std::string> found; // ignoring case
        for (const auto& [name, location] : index) {
            if (const std::string upper = Upper(name); upper.starts_with(start) && upper.ends_with(end))
                found.emplace(upper, name);
        }
        for (const auto& [upper, name] : found)
            files.push_back(name);
    }
    for (const auto& [screen, own] : FindScreenFiles(provider)) {
        // A screen's template may already be here through the "REQ_" pattern. A second listing
        // would bring its texts twice, and Write would throw.
        if (std::ranges::find(files, own.Template) == files.end())
            files.push_back(own.Template);
    }
    files.insert(files.end(), std::begin(tables), std::end(tables));
    return files;
}

/// Only templates of screens may have names of which nothing is known.
const TypeInfo& RecordOf(std::string_view textFile)
{
    const RecordType* const type = ExtractorFactory::FindByFile(textFile);
    return type ? type->Record : TypeOf<UserInterface>();
}

/// Whether a text has codes such as "%d".
bool HasConversion(std::string_view text)
{
    for (std::size_t at = text.find('%'); at != text.npos; at = text.find('%', at + 1)) {
        std::size_t next = at + 1;
        // Digits count only when a '$' follows: in "%1$s" next moves behind the '$' and finds 's'.
        // In "100% sure" a blank follows the '%', so it is no code.
        const std::size_t digits = text.find_first_not_of("0123456789", next);
        if (digits != text.npos && digits > next && text[digits] == '$')
            next = digits + 1;
        next = text.find_first_not_of("lFh", next);
        if (next != text.npos && std::string_view("dscu").find(text[next]) != std::string_view::npos)
            return true;
    }
    return false;
}

std::string PoString(std::string_view text)
{
    // The length is given because the list contains '\0', at which the view would otherwise end.
    // Both lists must keep the same order, since a place in one is looked up in the other.
    constexpr std::string_view letters("\\\"\n\t\0\a\b\v\f", 9), codes = "\\\"nt0abvf";
    std::string lines, line;
    bool isLong = false;
    const auto endLine = [&] {
        lines += fmt::format("\"{}\"\n", line);
        line.clear();
    };
    for (std::size_t i = 0; i < text.size(); i++) {
        const bool isReturn = text[i] == '\r';
        // "\r\n" counts as one line break, and a single '\r' as one too: "a\r\nb" becomes "a\n"
        // and "b" on lines of their own, below an empty "" that opens a text of several lines.
        i += isReturn && i + 1 < text.size() && text[i + 1] == '\n';
        const char letter = isReturn ? '\n' : text[i];
        const std::size_t code = letters.find(letter);
        line += code == letters.npos ? std::string(1, letter) : fmt::format("\\{}", codes[code]);
        if (letter == '\n') {
            isLong = true;
            // A break at the very end begins no further line, which would be an empty string.
            if (i + 1 < text.size())
                endLine();
        }
    }
    endLine();
    return (isLong ? "\"\"\n" : "") + lines;
}

void WriteComments(std::string& to, const TextEntry& entry, const std::function<int(const std::string&)>& measure)
{
    // Texts without a room are never measured, and a width below 1 gives no note, which also keeps
    // the division from 0. The estimate takes the average width of the English letters: 8 letters
    // in 40 px and a room of 60 px give 60 * 8 / 40 = 12.
    if (const int width = entry.Room && measure ? measure(entry.Text) : 0; width >= 1) {
        const auto letters = static_cast<int>(CodePoints(entry.Text).size());
        to += fmt::format("#. One line, {} px wide. The English takes {} px: about {} characters fit.\n", *entry.Room,
                          width, *entry.Room * letters / width);
    }
    if (entry.Key.starts_with(LetterHotkeys::Prefix))
        to += "#. The key that presses this letter's buttons: one letter from A to Z. Keys left empty stay English; a "
              "letter moved away stops working.\n";
    if (entry.Key.starts_with(GrammarPrefix))
        to += "#. Grammar of this creature's or item's name, for dialog codes like @d @1as. "
              "gender: m, f, n, pl (a plural noun) or name (no article: a person, \"Annas Buch\"). def: the form after "
              "der/die/das. acc, dat: the accusative and dative. pl: the plural. Leave empty where the name itself is "
              "right, or in a language without these codes.\n";
    // Blanks separate the references in a PO file, so a source with blanks goes in quotation
    // marks.
    const bool hasBlanks = entry.Source.find_first_of(" \t") != std::string::npos;
    to += fmt::format("#: {}\n", entry.Source.empty() ? "(unknown)"
                                 : hasBlanks          ? fmt::format("\"{}\"", entry.Source)
                                                      : entry.Source);
    // A template that also has a "%d" gets only the first mark.
    if (UiTemplates::IsTemplate(entry.Key))
        to += "#, icu-message-format\n";
    else if (HasConversion(entry.Text))
        to += "#, c-format\n";
}

} // namespace

std::vector<TextEntry> TextInventory::OfGame(const IResourceProvider& provider)
{
    std::vector<TextEntry> entries;
    for (const std::string& name : TextFiles(provider)) {
        const TypeInfo& record = RecordOf(name);
        if (!provider.CanProvideResource(name))
            continue;
        // The slots are only read here and never set, so the empty capitals make no difference.
        TextSlots::ForEach({record, provider.GetResource(record, name)}, name, {},
                           [&](const TextSlot& slot) { entries.push_back({slot.Key, slot.Text, name, slot.Room}); });
    }
    return entries;
}

std::vector<TextEntry> TextInventory::OfGrammar(const std::vector<TextEntry>& texts)
{
    constexpr std::string_view names[] = {"base:mnames:", "base:objinfo:"}, base = "base:", ending = ":name";
    std::vector<TextEntry> entries;
    for (const TextEntry& text : texts) {
        if (std::ranges::none_of(names, [&text](std::string_view start) { return text.Key.starts_with(start); }))
            continue;
        // "base:objinfo:7:name" becomes "objinfo:7" and gives "port:grammar:objinfo:7:gender" and
        // four more. Names of creatures have no ":name" to cut off.
        std::string noun = text.Key.substr(base.size());
        if (noun.ends_with(ending))
            noun.resize(noun.size() - ending.size());
        for (const std::string_view field : {"gender", "def", "acc", "dat", "pl"})
            entries.push_back({fmt::format("{}{}:{}", GrammarPrefix, noun, field), text.Text, text.Source, {}});
    }
    return entries;
}

std::vector<TextEntry> TextInventory::OfInterface(const IResourceProvider& provider)
{
    std::vector<TextEntry> entries;
    for (const auto& [key, text] : UiStringCatalog::Embedded()->Entries()) {
        if (!text.empty())
            entries.push_back({key, text, UiTemplates::IsTemplate(key) ? "templates" : "uistrings.json", {}});
    }
    std::vector<std::shared_ptr<const UserInterface>> screens;
    for (const std::string& name : TextFiles(provider)) {
        if (RecordOf(name) == TypeOf<UserInterface>() && provider.CanProvideResource(name))
            screens.push_back(provider.GetResource<UserInterface>(name));
    }
    for (const char32_t letter : LetterHotkeys::Used(screens))
        entries.push_back({LetterHotkeys::Key(letter), Utf8({&letter, 1}), "keys", {}});
    return entries;
}

std::string PotTemplate::Write(const std::vector<TextEntry>& entries,
                               const std::function<int(const std::string&)>& measure)
{
    std::string text = "msgid \"\"\nmsgstr " + PoString("Language: \nContent-Type: text/plain; charset=UTF-8\n"
                                                        "Content-Transfer-Encoding: 8bit\n");
    // The views point into entries, which stays unchanged meanwhile. The same key with another
    // text is allowed, since a PO entry is known by its context and msgid together.
    std::set<std::pair<std::string_view, std::string_view>> seen;
    for (const TextEntry& entry : entries) {
        if (!seen.emplace(entry.Key, entry.Text).second)
            throw Errors::Argument("entries", fmt::format("{} stands twice with the same text.", entry.Key));
        // The first of these empty lines ends the header, and PoLanguagePack::HeaderField stops
        // reading there.
        text += "\n";
        WriteComments(text, entry, measure);
        text += fmt::format("msgctxt {}msgid {}msgstr \"\"\n", PoString(entry.Key), PoString(entry.Text));
    }
    return text;
}

} // namespace Quillmere
