#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/resources/CanonicalSpace.hpp"
#include "game/resources/DialogBranchFactory.hpp"
#include "sample/writer/Dialogs.hpp"
#include "sample/writer/GameFiles.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Dialogues, from single lines and whole talks.

namespace {

constexpr int DialogsPerFile = 100000;
constexpr int Yes = 260, No = 261; // keywords of answers

/// What a text's "@0" to "@5" stand for, by the names that the sources use.
constexpr std::pair<std::string_view, int> Fillings[] = {
    {"speaker", 7}, {"actor", 10},  {"other", 11},    {"anyone", 13},   {"creature", 17}, {"thing", 18},  {"price", 19},
    {"purse", 20},  {"number", 21}, {"global15", 22}, {"global18", 23}, {"skill", 29},    {"skills", 27},
};

constexpr int ItsText = -1; // in place of a dialogue's number

/// A dialogue as it was written. What is asked before its text makes an entry of its own.
struct Written {
    struct Way {
        std::shared_ptr<DialogBranchBase> branch; // still without a target
        int target;                               // a dialogue, ItsText, or 0 for nowhere
    };
    struct Step {
        DialogEntry entry;
        std::vector<Way> ways;
    };

    std::vector<Step> steps{1};
    std::string place;
    int at = 0; // where it must lie; 0: anywhere

    DialogEntry& Entry() { return steps.back().entry; }

    void Lead(int target, std::shared_ptr<DialogBranchBase> branch)
    {
        Entry().Branches.push_back(branch);
        steps.back().ways.push_back({std::move(branch), target});
    }
    void Lead(int target, ConditionPtr condition)
    {
        auto branch = std::make_shared<ConditionalBranch>();
        branch->Condition = std::move(condition);
        Lead(target, std::move(branch));
    }
};

void Add(DialogEntryFlags& flags, DialogEntryFlags more)
{
    flags = static_cast<DialogEntryFlags>(static_cast<int>(flags) | static_cast<int>(more));
}

ConditionPtr Flag(int key, bool set)
{
    auto condition = std::make_shared<FlagCondition>();
    condition->Flag = key;
    condition->Set = set;
    return condition;
}

void AddAnswer(Written& written, int keyword, int target)
{
    Add(written.Entry().Flags, DialogEntryFlags::TextWithChoice);
    written.Lead(target, Flag(keyword, true));
}

void AddText(Written& written, const std::string& text)
{
    if (written.Entry().Text.empty() && !written.Entry().Branches.empty()) {
        written.Lead(ItsText, std::make_shared<DefaultBranch>());
        const DialogEntry& before = written.Entry();
        DialogEntry entry{.DialogType = before.DialogType, .ActorNumber = before.ActorNumber, .Flags = before.Flags};
        written.steps.push_back({std::move(entry), {}});
    }
    std::string& all = written.Entry().Text;
    all += (all.empty() ? "" : "\n") + text;
}

DialogActionPtr Does(EffectPtr effect)
{
    auto action = std::make_shared<GlobalEffectAction>();
    action->Effect = std::move(effect);
    return action;
}

/// `set 300`, `set 30007 9`.
DialogActionPtr SetValue(int key, int value)
{
    if (key < SetVarEffect::VarRangeBase) {
        auto flag = std::make_shared<SetFlagEffect>();
        flag->Flag = key;
        flag->Set = value != 0;
        return Does(flag);
    }
    auto var = std::make_shared<SetVarEffect>();
    var->Var = key - SetVarEffect::VarRangeBase;
    var->Value = value;
    return Does(var);
}

/// `set 300 for 1800`.
DialogActionPtr SetFlagFor(int key, int ticks)
{
    auto flag = std::make_shared<SetFlagEffect>();
    flag->Flag = key;
    flag->Set = true;
    flag->ForTicks = static_cast<std::uint32_t>(ticks);
    return Does(flag);
}

/// `fills 0 price`.
DialogActionPtr Filling(const Field& line)
{
    const auto* filling = std::ranges::find(Fillings, line.Word(1), &std::pair<std::string_view, int>::first);
    if (filling == std::end(Fillings))
        throw Errors::InvalidData(fmt::format("{}: nothing is called \"{}\" here", line.place, line.Word(1)));
    auto action = std::make_shared<SetTextVariableAction>();
    action->Slot = line.Number(0);
    action->Source = filling->second;
    return action;
}

/// `does Heal Target 0 Amount 10`: an action by its name, with its fields. Named values are allowed.
DialogActionPtr ActionOf(const Field& line)
{
    Json document = Json::Object();
    const std::string& kind = line.Word(0);
    document.Set("$type", kind.ends_with("Action") ? kind : kind + "Action");
    for (std::size_t i = 1; i < line.words.size(); i += 2) {
        const std::string& value = line.Word(i + 1);
        const bool isNumber = value.find_first_not_of("-0123456789") == value.npos;
        document.Set(line.Word(i), isNumber ? Json(ParseInt(value)) : Json(value));
    }
    try {
        return FromJson<DialogActionPtr>(document, {.refuseUnknownMembers = true});
    } catch (const Errors::Serialization& error) {
        throw Errors::InvalidData(fmt::format("{}: {}", line.place, error.what()));
    }
}

/// `resize 13 11 294 101`, in old pixels.
DialogActionPtr Resizing(const Field& line)
{
    const auto pixels = [&](std::size_t i) { return LayoutLength::Px(static_cast<float>(line.Number(i))); };
    auto action = std::make_shared<ResizeDialogAction>();
    action->Left = pixels(0);
    action->Top = pixels(1);
    action->Width = pixels(2);
    action->Height = pixels(3);
    CanonicalSpace::Apply(*action);
    return action;
}

/// `chapters 1 2 goto 100012`: the last word is the target.
void ReadChapters(const Field& line, Written& written)
{
    auto chapters = std::make_shared<InChapters>();
    std::size_t i = 0;
    for (; line.Word(i) != "goto"; i++)
        chapters->Chapters.push_back(line.Number(i));
    auto all = std::make_shared<AllOf>();
    all->Conditions = {chapters};
    written.Lead(line.Number(i + 1), all);
}

/// `value 0 3..5 goto 100012`, of the event's values from 30000 on.
void ReadValue(const Field& line, Written& written)
{
    auto value = std::make_shared<VarCondition>();
    value->Var = line.Number(0);
    const std::string& range = line.Word(1);
    const std::size_t dots = range.find("..");
    value->Min = ParseInt(range.substr(0, dots));
    value->Max = dots == range.npos ? value->Min : ParseInt(range.substr(dots + 2));
    written.Lead(line.Number(3), value);
}

/// `has 84 1 100126`: a thing, how many of them, and the target.
void ReadGoods(const Field& line, Written& written)
{
    auto item = std::make_shared<HasItemCondition>();
    item->Item = line.Number(0);
    item->AtLeast = line.Number(1);
    written.Lead(line.Number(2), item);
}

void ReadTopic(const Field& line, Written& written)
{
    Add(written.Entry().Flags, DialogEntryFlags::ChoiceMenu);
    auto topic = std::make_shared<KeywordChoiceBranch>();
    topic->Keyword = line.Number(0);
    written.Lead(line.Number(1), std::move(topic));
}

DialogActionPtr Later(int dialogue)
{
    auto push = std::make_shared<PushDialogEntryAction>();
    push->Offset = static_cast<std::int32_t>(DialogBranchFactory::IdBit | static_cast<unsigned>(dialogue));
    return push;
}

bool ReadWay(const Field& line, Written& written)
{
    if (line.name == "goto")
        written.Lead(line.Number(0), std::make_shared<DefaultBranch>());
    else if (line.name == "if" || line.name == "unless")
        written.Lead(line.Number(1), Flag(line.Number(0), line.name == "if"));
    else if (line.name == "chapters")
        ReadChapters(line, written);
    else if (line.name == "value")
        ReadValue(line, written);
    else if (line.name == "has")
        ReadGoods(line, written);
    else if (line.name == "topic")
        ReadTopic(line, written);
    else if (line.name == "answer")
        AddAnswer(written, line.Number(0), line.words.size() > 1 ? line.Number(1) : 0);
    else
        return false;
    return true;
}

bool ReadAction(const Field& line, std::vector<DialogActionPtr>& actions)
{
    if (line.name == "set" && line.words.size() == 3)
        actions.push_back(SetFlagFor(line.Number(0), line.Number(2)));
    else if (line.name == "set")
        actions.push_back(SetValue(line.Number(0), line.words.size() > 1 ? line.Number(1) : 1));
    else if (line.name == "clear")
        actions.push_back(SetValue(line.Number(0), 0));
    else if (line.name == "fills")
        actions.push_back(Filling(line));
    else if (line.name == "resize")
        actions.push_back(Resizing(line));
    else if (line.name == "later")
        actions.push_back(Later(line.Number(0)));
    else if (line.name == "does")
        actions.push_back(ActionOf(line));
    else
        return false;
    return true;
}

void Read(const Field& line, Written& written)
{
    DialogEntry& entry = written.Entry();
    if (ReadWay(line, written) || ReadAction(line, entry.Actions))
        return;
    if (line.name.empty()) {
        AddText(written, line.text);
    } else if (line.name == "blank") {
        AddText(written, " ");
    } else if (line.name == "by") {
        entry.ActorNumber = line.Number(0);
    } else if (line.name == "style") {
        entry.DialogType = static_cast<DialogType>(line.Number(0));
    } else if (line.name == "is") {
        for (const std::string& flag : line.words)
            Add(entry.Flags, FromJson<DialogEntryFlags>(flag));
    } else if (line.name == "learn") {
        for (std::size_t i = 0; i < line.words.size(); i++)
            entry.Actions.push_back(SetValue(line.Number(i), 1));
    } else if (line.name == "at") {
        written.at = line.Number(0);
    } else {
        throw line.Unknown();
    }
}

using Dialogs = std::map<int, Written>;

void Put(Dialogs& dialogs, int number, Written written)
{
    written.steps.front().entry.Id = static_cast<std::uint32_t>(number);
    const std::string place = written.place;
    if (const auto [there, isNew] = dialogs.try_emplace(number, std::move(written)); !isNew)
        throw Errors::DuplicateKey(
            fmt::format("dialogue {} stands in {} and in {}", number, there->second.place, place));
}

/// What fills a slot that the text doesn't name is left out.
void DropIdleFillings(DialogEntry& entry)
{
    std::erase_if(entry.Actions, [&](const DialogActionPtr& action) {
        const auto* filling = dynamic_cast<const SetTextVariableAction*>(action.get());
        return filling && entry.Text.find(fmt::format("@{}", filling->Slot)) == entry.Text.npos;
    });
}

/// Dialogues that are hardly more than their number and their text: `110 quit | Leave the Larder?`. Who speaks and what
/// fills the text is said once, above them.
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

Dialogs ReadAll(const Sources& sources)
{
    Dialogs dialogs;
    for (const Block* block : sources.Of("lines"))
        ReadLines(*block, false, dialogs);
    for (const Block* block : sources.Of("questions"))
        ReadLines(*block, true, dialogs);
    for (const Block* block : sources.Of("dialogue")) {
        Written written{.place = block->place};
        for (const Field& line : block->fields)
            Read(line, written);
        Put(dialogs, block->Number(), std::move(written));
    }
    return dialogs;
}

/// Fills the place before an entry that must lie at a given one. Nothing leads there.
DialogEntry Gap(int offset, const Written& written)
{
    DialogEntry gap{.Offset = offset};
    const int letters = written.at - offset - SizeOf(gap) - 1;
    if (letters <= 0)
        throw Errors::InvalidData(fmt::format("{}: byte {} is taken", written.place, written.at));
    gap.Text.assign(static_cast<std::size_t>(letters), '.');
    return gap;
}

/// Dialogues of one file, which share the first digits of their numbers.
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
        _places[number] = _offset;
        for (const Written::Step& step : written.steps) {
            _dialog.Entries.push_back(step.entry);
            _dialog.Entries.back().Offset = _offset;
            _offset += SizeOf(step.entry);
        }
    }

    /// Within the file, branches lead to places.
    void Lead(int number, const Written& written) const
    {
        for (const Written::Step& step : written.steps) {
            for (const Written::Way& way : step.ways) {
                if (way.target != ItsText && way.target != 0 && !_all.contains(way.target))
                    throw Errors::InvalidData(fmt::format("{}: there is no dialogue {}", written.place, way.target));
                if (way.target == ItsText)
                    way.branch->TargetOffset = _places.at(number) + SizeOf(step.entry);
                else if (way.target == 0)
                    way.branch->TargetOffset = 0;
                else if (const auto place = _places.find(way.target); place != _places.end())
                    way.branch->TargetOffset = place->second;
                else
                    way.branch->TargetId = way.target;
            }
        }
    }

    const Dialogs& _all;
    Dialog _dialog;
    std::map<int, int> _places;
    int _offset = 0;
};

} // namespace

MAKES(Dialogs, "lines", "questions", "dialogue")
{
    const Dialogs dialogs = ReadAll(sources);
    for (auto first = dialogs.begin(); first != dialogs.end();) {
        const int number = first->first / DialogsPerFile;
        const auto end = dialogs.lower_bound((number + 1) * DialogsPerFile);
        files.Archive(fmt::format("DIAL_Z{:02}.DDX", number), FileWriter(dialogs, first, end).Write());
        first = end;
    }
}
