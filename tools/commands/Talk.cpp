/*
 * Plays a dialogue in a new game on the console, with answers from the command line, or hands the
 * work to TalkInPictures when a picture folder is given. DialogManager drives the pages and calls
 * Terminal, which prints each one and picks a choice. Terminal keeps a snapshot of the session
 * made by Look, and prints what differs from it after each page and after each round. The session
 * lives on between rounds, so a repeated dialogue meets the changes of the earlier ones.
 */
#include "engine/base/Text.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/core/saves/GameStateLoader.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/DialogManager.hpp"
#include "game/dialogue/rules/KeywordPrompt.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/GameAssets.hpp"
#include "tools/dev/TalkInPictures.hpp"

using namespace Quillmere;

namespace {

/// The values that dialogues can change, by name.
std::map<std::string, std::string> Look(GameSession& session)
{
    // The keys are the names that get printed, and snapshots are compared by them. A key that is
    // missing from one snapshot means that the value appeared or went away, so values that are not
    // worth telling are simply left out.
    std::map<std::string, std::string> seen{
        {"purse", MoneyFormatter::Format(session.Progress.PartyGold, CurrencyStyle::CrownsAndGroats)},
        {"time", fmt::format("{}:{:02} of day {}", session.Clock.HourOfDay(), session.Clock.MinuteOfHour(),
                             session.Clock.Day())},
        {"party", fmt::format("{}", fmt::join(session.Party.ActivePartyMemberNames(), ", "))},
        {"timers", fmt::format("{}", session.Clock.PendingTimers().size())},
    };
    if (const auto place = session.Teleport.QueuedId())
        seen["way to place"] = fmt::format("{}", *place);
    // A flag at 0 gets no key, so one that falls from 1 to 0 is told as "1 -> nothing".
    for (const auto& [key, value] : session.Story.DirtyGlobalFlags()) {
        if (value != 0)
            seen[fmt::format("flag {}", key)] = fmt::format("{}", value);
    }

    // Items are gathered by the name of their kind, so two items of one name with Variable 5 and 3
    // share a line that reads "5 3". Each number is added with a space before it, and substr(1)
    // drops the first. A null container counts as empty.
    const auto addGoods = [&](const std::string& owner, const RuntimeContainerPtr& goods) {
        std::map<std::string, std::string> counts;
        for (const RuntimeItemPtr& item : goods ? goods->Items : std::vector<RuntimeItemPtr>())
            counts[session.Containers.ObjectInfo()->KindOf(item->ObjectId).Name] += fmt::format(" {}", item->Variable);
        for (const auto& [name, count] : counts)
            seen[fmt::format("{}: {}", owner, name)] = count.substr(1);
    };
    addGoods("keys", session.Containers.SharedKeysInventory());
    for (int character = 0; character < session.Party.Count(); character++) {
        const std::string name = session.Party.NameOf(character);
        addGoods(name, session.Containers.GetActorInventory(character));
        const ActorStats& stats = *session.Party.StatsOf(character);
        // The position in All is taken as the ActorAttribute, so both must keep the same order or
        // the names go to the wrong values.
        for (int i = 0; const ActorStat& stat : stats.All)
            seen[fmt::format("{}: {}", name, ToText(static_cast<ActorAttribute>(i++)))] = std::to_string(stat.Base);
        for (const ActorCondition condition : AllActorConditions)
            seen[fmt::format("{}: {}", name, ToText(condition))] =
                std::to_string(session.Party.RankOf(character, condition));
        for (int spell = 0; spell <= SpellBook::MaxSpellId; spell++) {
            if (SpellBook::IsKnown(*session.Party.KnownSpellsOf(character), spell))
                seen[fmt::format("{}: spell {}", name, spell)] = "known";
        }
    }
    return seen;
}

/// Prints a dialogue, and after each page what has changed. Picks the given answers, then always the last one.
class Terminal final : public IDialogPages, public OwnsFlows {
public:
    // Members are initialised in the order they are declared, so _session is filled before Look
    // reads it for _before. Whatever happened in the session before this point is not told as a
    // change.
    Terminal(std::shared_ptr<GameSession> session, std::deque<std::string> answers)
        : answers(std::move(answers)), _session(std::move(session)), _before(Look(*_session))
    {
    }

    Task<int> ShowEntryCore(DialogPage page, CancelToken) override
    {
        Print(page);
        // Pick can't work with an empty list, so a page without choices answers -1 instead.
        co_return page.Choices.empty() ? -1 : Pick(page.Choices);
    }

    Task<bool> AcceptOrCancelAsync(DialogPage page, CancelToken) override
    {
        Print(page);
        // "no" stands last, so it is what gets picked once the given answers have run out.
        co_return Pick({{1, "yes"}, {0, "no"}}) == 1;
    }

    // Replaces the old snapshot at the end, so each change is told once. The first pass finds new
    // and altered values, the second finds those that are gone and that the first can't see.
    void PrintChanges()
    {
        auto now = Look(*_session);
        for (const auto& [name, value] : now) {
            if (const auto before = _before.find(name); before == _before.end())
                fmt::print("    * {}: {}\n", name, value);
            else if (before->second != value)
                fmt::print("    * {}: {} -> {}\n", name, before->second, value);
        }
        for (const auto& [name, value] : _before) {
            if (!now.contains(name))
                fmt::print("    * {}: {} -> nothing\n", name, value);
        }
        _before = std::move(now);
    }

    // The command reads how many are left to decide whether to play another round.
    std::deque<std::string> answers;

private:
    void Print(const DialogPage& page)
    {
        if (page.Entry->Has(DialogEntryFlags::ChoiceMenu))
            fmt::print("{}\n", KeywordPrompt::PromptFor(page.SpeakerName));
        else if (!page.SpeakerName.empty())
            fmt::print("{}: ", page.SpeakerName);
        if (!page.Entry->Text.empty())
            fmt::print("{}\n", DialogTextRuns::Plain(page.Entry->Text));
        // Runs before a choice is picked, so what an answer brings about is told with the next
        // page, or by the command after the last one.
        PrintChanges();
    }

    // Takes the next given answer and looks for its caption, ignoring case; without one the last
    // choice stands. An answer that doesn't fit throws and lists the captions, so a script of
    // answers never drifts on unnoticed. The choices must not be empty, as back() is read first.
    int Pick(const std::vector<DialogChoice>& choices)
    {
        std::vector<std::string> captions;
        for (const DialogChoice& choice : choices)
            captions.push_back(fmt::format("{}{}", choice.Caption, choice.WasAsked ? " (asked)" : ""));
        const DialogChoice* picked = &choices.back();
        if (!answers.empty()) {
            const std::string answer = answers.front();
            answers.pop_front();
            const auto named = std::ranges::find_if(
                choices, [&](const DialogChoice& choice) { return SameIgnoringCase(choice.Caption, answer); });
            if (named == choices.end())
                throw Errors::NotFound(
                    fmt::format("There is no answer \"{}\" among: {}", answer, fmt::join(captions, ", ")));
            picked = &*named;
        }
        fmt::print("  [{}]\n> {}\n", fmt::join(captions, "] ["), picked->Caption);
        return picked->Value;
    }

    std::shared_ptr<GameSession> _session;
    std::map<std::string, std::string> _before;
};

} // namespace

/// Removes options such as "--size 800x600" from the arguments. None when no pictures are wanted.
static std::optional<Tools::PicturesWanted> TakePictureOptions(std::vector<std::string>& words)
{
    Tools::PicturesWanted wanted;
    // The loop head doesn't advance, because erase already returns the word after the removed ones
    // and a further step would skip it. Words that aren't options keep their order.
    for (auto word = words.begin(); word != words.end();) {
        const bool hasValue = *word == "--pictures" || *word == "--size";
        if (!hasValue && *word != "--drawn") {
            ++word;
            continue;
        }
        // The branches below read word[1], so an option with a value can't be the last word.
        if (hasValue && word + 1 == words.end())
            throw Tools::WrongUse();
        if (*word == "--drawn") {
            wanted.InDrawnLetters = true;
        } else if (*word == "--pictures") {
            wanted.Folder = word[1];
        } else {
            // In "800x600" the x is at 3, which gives 800 and 600.
            const std::string& size = word[1];
            const std::size_t cross = size.find('x');
            if (cross == std::string::npos)
                throw Tools::WrongUse();
            wanted.Width = ParseInt(size.substr(0, cross));
            wanted.Height = ParseInt(size.substr(cross + 1));
        }
        word = words.erase(word, word + (hasValue ? 2 : 1));
    }
    // The folder alone decides: --size or --drawn without --pictures is removed from the words and
    // has no effect.
    return wanted.Folder.empty() ? std::nullopt : std::optional(wanted);
}

COMMAND(Talk, "talk", "FOLDER DIALOGUE [--pictures OUT [--size 1920x1080] [--drawn]] [ANSWER...]",
        "plays a dialogue in a new game, again while answers are left, and says what it changes or shows its pages")
{
    std::vector<std::string> words(arguments.begin(), arguments.end());
    // Has to come before words are counted or read by position, so that folder, dialogue and
    // answers are found wherever the options stood.
    const auto pictures = TakePictureOptions(words);
    if (words.size() < 2)
        throw Tools::WrongUse();
    // Warnings and worse go to stderr, apart from the dialogue on stdout; lesser messages are
    // dropped.
    SetLogSink([](LogLevel level, std::string_view, std::string_view message, const std::exception_ptr&) {
        if (level >= LogLevel::Warning)
            fmt::print(stderr, "{}\n", message);
    });
    const int id = ParseInt(words[1]);
    const std::deque<std::string> answers(words.begin() + 2, words.end());
    if (pictures)
        return Tools::TalkInPictures(words[0], id, answers, *pictures) ? 0 : 1;

    const Tools::GameAssets assets(words[0]);
    const auto resources = std::make_shared<AddressableResourceProviderService>(assets);
    const auto session = std::make_shared<GameSession>();
    // The loader's dialogue manager is given no pages. The one that prints is made after the new
    // game has loaded, because Terminal takes its first snapshot when it is built and would
    // otherwise tell the whole setup as changes.
    const auto loader = std::make_shared<GameStateLoader>(resources, session,
                                                          std::make_shared<DialogManager>(session, resources, nullptr));
    if (!loader->LoadNewGame())
        return 1;

    const auto terminal = std::make_shared<Terminal>(session, answers);
    const auto dialogs = std::make_shared<DialogManager>(session, resources, terminal);
    std::size_t left = 0;
    // A round that used no answer ends the loop, since the next could go on the same way forever.
    // With three answers and a dialogue that asks once, left is 3, 2 and 1, which makes three
    // rounds.
    do {
        left = terminal->answers.size();
        const int answer = FrameLoop::Current().Finish(dialogs->ShowById(id, {}));
        // Tells what happened after the last page was printed, before the next round begins.
        terminal->PrintChanges();
        fmt::print("(answers {})\n\n", answer);
    } while (!terminal->answers.empty() && terminal->answers.size() < left);
    return 0;
}
