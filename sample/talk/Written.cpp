/*
 * Turns the lines of a story source into dialogue entries. `Read` takes one line at a time and
 * tries it as a way on, then as an action, then as text or a property of the current entry; a line
 * that fits nothing is thrown as an error. Ways become branches through `Written::Lead`, and
 * actions are added to the current entry. The order of lines matters, because text that follows
 * the branches of a textless entry starts a new step.
 */
#include "sample/talk/Written.hpp"

#include "engine/base/Text.hpp"
#include "game/resources/CanonicalSpace.hpp"
#include "game/resources/dialogue/DialogBranchFactory.hpp"
#include "sample/writer/StoryState.hpp"

namespace Quillmere::Sample {

namespace {

ConditionPtr Flag(int key, bool set)
{
    auto condition = std::make_shared<FlagCondition>();
    condition->Flag = key;
    condition->Set = set;
    return condition;
}

/// Names in the sources for what can replace "@0" to "@5" in a text.
constexpr std::pair<std::string_view, int> Fillings[] = {
    {"Sorrel", 3}, {"speaker", 7}, {"actor", 10},  {"other", 11},    {"anyone", 13},   {"creature", 17}, {"thing", 18},
    {"price", 19}, {"purse", 20},  {"number", 21}, {"global15", 22}, {"global18", 23}, {"skill", 29},    {"skills", 27},
};

void AddText(Written& written, const std::string& text)
{
    // An entry with branches but no text has only chosen a way so far. After `if 300 100012`, a
    // line of text gets a new entry, reached by a default branch when the flag isn't set. It takes
    // over the type, speaker and flags, so these need not be written again.
    if (written.Entry().Text.empty() && !written.Entry().Branches.empty()) {
        // The new step's index is the present size, so the link must be made before the push.
        written.LeadOn(written.steps.size() - 1, written.steps.size(), std::make_shared<DefaultBranch>());
        const DialogEntry& before = written.Entry();
        DialogEntry entry{.DialogType = before.DialogType, .ActorNumber = before.ActorNumber, .Flags = before.Flags};
        written.steps.push_back({std::move(entry), {}});
    }
    // The entry is asked for again, as a step may just have been added above.
    std::string& all = written.Entry().Text;
    // Lines are joined by a line break, with none before the first. "A", `blank` and "B" give "A\n
    // \nB"; the space that `blank` adds also makes the text count as not empty.
    all += (all.empty() ? "" : "\n") + text;
}

DialogActionPtr Does(EffectPtr effect)
{
    auto action = std::make_shared<GlobalEffectAction>();
    action->Effect = std::move(effect);
    return action;
}

/// Reads `set 300` or `set 30007 9`.
DialogActionPtr SetValue(int key, int value)
{
    // One range of keys serves two kinds of state. Below `VarRangeBase` the key is a flag, and any
    // value but 0 sets it. From there up it is a variable, stored by its distance from the base:
    // key `VarRangeBase` + 7 with value 9 puts 9 into variable 7.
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
    // The place in the source goes into the error, so that the writer can find the line.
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
    // Words come in pairs of field and value after the kind. The example above becomes "$type":
    // "HealAction", "Target": 0, "Amount": 10.
    for (std::size_t i = 1; i < line.words.size(); i += 2) {
        const std::string& value = line.Word(i + 1);
        // A value of digits and minus signs alone is read as a number; anything else stays text,
        // which is how named values get through.
        const bool isNumber = value.find_first_not_of("-0123456789") == value.npos;
        document.Set(line.Word(i), isNumber ? Json(ParseInt(value)) : Json(value));
    }
    try {
        // Unknown members are refused, so a misspelt field stops the reading instead of being
        // dropped unnoticed.
        return FromJson<DialogActionPtr>(document, {.refuseUnknownMembers = true});
    } catch (const Errors::Serialization& error) {
        throw Errors::InvalidData(fmt::format("{}: {}", line.place, error.what()));
    }
}

/// `chapters 1 2 goto 100012`: the last word is the target.
void ReadChapters(const Field& line, Written& written)
{
    auto chapters = std::make_shared<InChapters>();
    std::size_t i = 0;
    // Stops at the word `goto`, leaving `i` on it. In the example that is 2, so the chapters are
    // words 0 and 1 and the target is word 3.
    for (; line.Word(i) != "goto"; i++)
        chapters->Chapters.push_back(line.Number(i));
    auto all = std::make_shared<AllOf>();
    all->Conditions = {chapters};
    written.Lead(line.Number(i + 1), all);
}

/// `has 84 1 100126`: an item, how many of them, and the target.
void ReadGoods(const Field& line, Written& written)
{
    auto item = std::make_shared<HasItemCondition>();
    item->Item = line.Number(0);
    item->AtLeast = line.Number(1);
    written.Lead(line.Number(2), item);
}

void ReadTopic(const Field& line, Written& written)
{
    // The flag makes the entry a list of topics, which `Ending` accepts as an end whatever its
    // branches lead to.
    written.Entry().Set(DialogEntryFlags::ChoiceMenu);
    auto topic = std::make_shared<KeywordChoiceBranch>();
    topic->Keyword = line.Number(0);
    written.Lead(line.Number(1), std::move(topic));
}

DialogEntryFlags FlagNamed(const std::string& name, const Field& line)
{
    try {
        return FromJson<DialogEntryFlags>(name);
    } catch (const Errors::Serialization& error) {
        throw Errors::InvalidData(fmt::format("{}: {}", line.place, error.what()));
    }
}

DialogActionPtr Later(int dialogue)
{
    auto push = std::make_shared<PushDialogEntryAction>();
    // The offset field carries a dialogue's number here, and `IdBit` marks it as such.
    push->Offset = static_cast<std::int32_t>(DialogBranchFactory::IdBit | static_cast<unsigned>(dialogue));
    return push;
}

// Adds a branch if the line is a way on. Otherwise it returns false and leaves `written` as it
// was, so `Read` can try the line as something else.
bool ReadWay(const Field& line, Written& written)
{
    if (line.name == "goto")
        written.Lead(line.Number(0), std::make_shared<DefaultBranch>());
    else if (line.name == "if" || line.name == "unless")
        written.Lead(line.Number(1), Flag(line.Number(0), line.name == "if"));
    else if (line.name == "chapters")
        ReadChapters(line, written);
    else if (line.name == "value")
        written.Lead(line.Number(3), ReadValue(line)); // `value 0 3..5 goto 100012`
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
    // Must come before the plain `set`, which has the same name. In `set 300 for 1800` the word
    // `for` counts too, so the ticks are word 2.
    if (line.name == "set" && line.words.size() == 3)
        actions.push_back(SetFlagFor(line.Number(0), line.Number(2)));
    else if (line.name == "set")
        actions.push_back(SetValue(line.Number(0), line.words.size() > 1 ? line.Number(1) : 1));
    else if (line.name == "clear")
        actions.push_back(SetValue(line.Number(0), 0));
    else if (line.name == "fills")
        actions.push_back(Filling(line));
    else if (line.name == "resize")
        actions.push_back(Resized(line.Number(0), line.Number(1), line.Number(2), line.Number(3)));
    else if (line.name == "later")
        actions.push_back(Later(line.Number(0)));
    else if (line.name == "does")
        actions.push_back(ActionOf(line));
    else
        return false;
    return true;
}

} // namespace

DialogActionPtr Resized(int left, int top, int width, int height)
{
    const auto pixels = [](int count) { return LayoutLength::Px(static_cast<float>(count)); };
    auto action = std::make_shared<ResizeDialogAction>();
    action->Left = pixels(left);
    action->Top = pixels(top);
    action->Width = pixels(width);
    action->Height = pixels(height);
    // Comes last, because it works on the four lengths set above.
    CanonicalSpace::Apply(*action);
    return action;
}

void AddAnswer(Written& written, int keyword, int target)
{
    // Unlike a topic, an answer keeps the entry's text beside the choices. Its branch is taken
    // when the flag with the keyword's number is set.
    written.Entry().Set(DialogEntryFlags::TextWithChoice);
    written.Lead(target, Flag(keyword, true));
}

void Read(const Field& line, Written& written)
{
    DialogEntry& entry = written.Entry();
    if (ReadWay(line, written) || ReadAction(line, entry.Actions))
        return;
    // A line without a name is spoken text.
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
            entry.Set(FlagNamed(flag, line));
    } else if (line.name == "learn") {
        // Short for one `set` with value 1 for each key on the line.
        for (std::size_t i = 0; i < line.words.size(); i++)
            entry.Actions.push_back(SetValue(line.Number(i), 1));
    } else if (line.name == "at") {
        written.at = line.Number(0);
    } else {
        throw line.Unknown();
    }
}

} // namespace Quillmere::Sample
