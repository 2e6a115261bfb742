#include "engine/base/Text.hpp"
#include "sample/talk/Written.hpp"
#include "sample/writer/Dialogs.hpp"
#include "sample/writer/GameFiles.hpp"

#include <sstream>

using namespace Quillmere;
using namespace Quillmere::Sample;

// Makes the dialogues, from single lines and whole talks.

namespace {

constexpr int DialogsPerFile = 100000;
constexpr int Yes = 260, No = 261; // keywords of answers

using Dialogs = std::map<int, Written>;

void Put(Dialogs& dialogs, int number, Written written)
{
    written.steps.front().entry.Id = static_cast<std::uint32_t>(number);
    const std::string place = written.place;
    if (const auto [there, isNew] = dialogs.try_emplace(number, std::move(written)); !isNew)
        throw Errors::DuplicateKey(
            fmt::format("dialogue {} stands in {} and in {}", number, there->second.place, place));
}

/// Removes fillings for slots that the text doesn't have.
void DropIdleFillings(DialogEntry& entry)
{
    std::erase_if(entry.Actions, [&](const DialogActionPtr& action) {
        const auto* filling = dynamic_cast<const SetTextVariableAction*>(action.get());
        return filling && entry.Text.find(fmt::format("@{}", filling->Slot)) == entry.Text.npos;
    });
}

/// Reads short dialogues, one a line: `110 quit | Leave the Larder?`. Lines above say who speaks and what fills texts.
void ReadLines(const Block& block, bool areQuestions, Dialogs& dialogs)
{
    Written common;
    for (const Field& line : block.fields) {
        if (line.name.find_first_not_of("0123456789") != line.name.npos) {
            Read(line, common);
            continue;
        }
        Written written = common;
        written.place = line.place;
        written.Entry().Text = line.text;
        DropIdleFillings(written.Entry());
        if (areQuestions) {
            AddAnswer(written, Yes, 0);
            AddAnswer(written, No, 0);
        }
        Put(dialogs, ParseInt(line.name), std::move(written));
    }
}

/// Blocks of these kinds can bring a text of their own: `says 100155 | The Copper Pot.`
constexpr std::string_view PlacesWithWords[] = {"thing", "record", "encounter", "trap"};

void PutWords(const Field& line, Dialogs& dialogs)
{
    Written written{.place = line.place};
    written.Entry().Text = line.text;
    Put(dialogs, line.Number(0), std::move(written));
}

/// Makes a text for each value of something that the game asks about, and one for all other values. The lines above
/// them hold for each:
///
///     variants 1800043 "a lock judged"
///       fills 0 thing
///       0 easy | The lock looks friendly.
///       else | @0.
///
/// `each item` adds the texts of all items' blocks, by their numbers. `each item | @0.` says so for those without one.
class Variants {
public:
    Variants(const Sources& sources, const Block& block)
    {
        _written.place = block.place;
        for (const Field& line : block.fields) {
            if (line.name == "each") {
                for (const Block* thing : sources.Of(line.Word(0)))
                    AddOwnWords(*thing, line.text);
            } else if (line.name == "else") {
                Add(line.text, std::make_shared<DefaultBranch>());
            } else if (line.name.find_first_not_of("0123456789") == line.name.npos) {
                Add(line.text, When(ParseInt(line.name)));
            } else {
                Read(line, _common);
            }
        }
    }

    Written Take() { return std::move(_written); }

private:
    static std::shared_ptr<DialogBranchBase> When(int value)
    {
        auto asked = std::make_shared<VarCondition>();
        asked->Min = value;
        asked->Max = value;
        auto branch = std::make_shared<ConditionalBranch>();
        branch->Condition = std::move(asked);
        return branch;
    }

    void AddOwnWords(const Block& thing, const std::string& usual)
    {
        std::string text;
        for (const Field& line : thing.fields)
            if (line.name.empty())
                text += (text.empty() ? "" : "\n") + line.text;
        if (text.empty())
            text = usual;
        if (!text.empty())
            Add(std::move(text), When(thing.Number()));
    }

    void Add(std::string text, std::shared_ptr<DialogBranchBase> branch)
    {
        _written.LeadOn(0, _written.steps.size(), std::move(branch));
        DialogEntry entry = _common.Entry();
        entry.Text = std::move(text);
        DropIdleFillings(entry);
        _written.steps.push_back({std::move(entry), _common.steps.back().ways});
    }

    Written _written, _common;
};

/// Puts a speaker's text on parchment, in ink, with his name above it, unless the dialogue has a box.
void AddParchment(DialogEntry& entry)
{
    constexpr auto box = static_cast<DialogType>(2);
    if (entry.ActorNumber == 0)
        return;
    if (entry.DialogType == DialogType::Normal)
        entry.DialogType = DialogType::PlainWithoutBox;
    entry.Set(DialogEntryFlags::PreserveKeyword);
    if (entry.DialogType != box && entry.DialogType != DialogType::NormalInGame)
        entry.Set(DialogEntryFlags::IsolatePalette);
}

/// Puts a text without a speaker into a box before the world, as high as the text needs.
void AddBox(DialogEntry& entry)
{
    constexpr int left = 32, width = 256, middle = 59, highest = 96; // old pixels
    constexpr int lettersInLine = 44, lineHeight = 9, edges = 14, title = 20, answers = 22;
    if (entry.ActorNumber != 0 || entry.DialogType != DialogType::Normal || entry.Text.empty() ||
        entry.Has(DialogEntryFlags::ChoiceMenu) || entry.TryGetResizeAction())
        return;
    int height =
        edges + (entry.Text.starts_with('#') ? title : 0) + (entry.Has(DialogEntryFlags::TextWithChoice) ? answers : 0);
    std::istringstream lines(entry.Text);
    for (std::string line; std::getline(lines, line);)
        height += lineHeight * (1 + static_cast<int>(line.size()) / lettersInLine);
    if (height <= highest)
        entry.Actions.push_back(Resized(left, middle - height / 2, width, height));
}

Dialogs ReadAll(const Sources& sources)
{
    Dialogs dialogs;
    for (const Block* block : sources.Of("variants"))
        Put(dialogs, block->Number(), Variants(sources, *block).Take());
    for (const Block* block : sources.Of("lines"))
        ReadLines(*block, false, dialogs);
    for (const Block* block : sources.Of("questions"))
        ReadLines(*block, true, dialogs);
    for (const std::string_view kind : PlacesWithWords)
        for (const Block* block : sources.Of(kind))
            for (const Field& line : block->fields)
                if (!line.text.empty() && (line.name == "says" || line.name == "spotted"))
                    PutWords(line, dialogs);
    for (const Block* block : sources.Of("dialogue")) {
        Written written{.place = block->place};
        for (const Field& line : block->fields)
            Read(line, written);
        Put(dialogs, block->Number(), std::move(written));
    }
    for (auto& [number, written] : dialogs) {
        for (Written::Step& step : written.steps) {
            AddParchment(step.entry);
            constexpr int temples = 13, goods = 18, skills = 21;
            const int file = number / DialogsPerFile;
            if (file < 3 || file == temples || file == goods || file == skills) // other files' texts have a place
                AddBox(step.entry);
        }
    }
    return dialogs;
}

/// Fills the file up to an entry that must lie at a given offset. No branch leads there.
DialogEntry Gap(int offset, const Written& written)
{
    DialogEntry gap{.Offset = offset};
    const int letters = written.at - offset - SizeOf(gap) - 1;
    if (letters <= 0)
        throw Errors::InvalidData(fmt::format("{}: byte {} is taken", written.place, written.at));
    gap.Text.assign(static_cast<std::size_t>(letters), '.');
    return gap;
}

/// Writes the dialogues of one file, which share the first digits of their numbers.
class FileWriter {
public:
    FileWriter(const Dialogs& all, Dialogs::const_iterator first, Dialogs::const_iterator end) : _all(all)
    {
        constexpr int indexRecord = 8;
        _offset = static_cast<int>(sizeof(std::uint16_t) + indexRecord * std::distance(first, end));
        for (auto written = first; written != end; ++written)
            Place(written->first, written->second);
        for (auto written = first; written != end; ++written)
            Lead(written->first, written->second);
    }

    Data Write() const { return EncodeDialog(_dialog); }

private:
    void Place(int number, const Written& written)
    {
        if (written.at != 0) {
            _dialog.Entries.push_back(Gap(_offset, written));
            _offset = written.at;
        }
        for (const Written::Step& step : written.steps) {
            _places[number].push_back(_offset);
            _dialog.Entries.push_back(step.entry);
            _dialog.Entries.back().Offset = _offset;
            _offset += SizeOf(step.entry);
        }
    }

    /// Sets the targets of branches: within the file they are offsets.
    void Lead(int number, const Written& written) const
    {
        for (const Written::Step& step : written.steps) {
            for (const Written::Way& way : step.ways) {
                if (way.target != 0 && !_all.contains(way.target))
                    throw Errors::InvalidData(fmt::format("{}: there is no dialogue {}", written.place, way.target));
                if (way.step > 0)
                    way.branch->TargetOffset = _places.at(number).at(way.step);
                else if (way.target == 0)
                    way.branch->TargetOffset = 0;
                else if (const auto place = _places.find(way.target); place != _places.end())
                    way.branch->TargetOffset = place->second.front();
                else
                    way.branch->TargetId = way.target;
            }
        }
    }

    const Dialogs& _all;
    Dialog _dialog;
    std::map<int, std::vector<int>> _places; // offsets of each dialogue's entries
    int _offset = 0;
};

} // namespace

MAKES(Dialogs, "lines", "questions", "variants", "dialogue", "thing", "record", "encounter", "trap", "item")
{
    const Dialogs dialogs = ReadAll(sources);
    for (auto first = dialogs.begin(); first != dialogs.end();) {
        const int number = first->first / DialogsPerFile;
        const auto end = dialogs.lower_bound((number + 1) * DialogsPerFile);
        files.Archive(fmt::format("DIAL_Z{:02}.DDX", number), FileWriter(dialogs, first, end).Write());
        first = end;
    }
}
