/*
 * Plays a dialogue from its first entry to its answer, one page at a time. The public calls
 * resolve an id through the executor, which carries out the entries' actions on the way, and then
 * loop: show a page, note the pick, ask the executor for the next play. A Talk shared by the steps
 * of one dialogue holds the picks and tells after each wait whether to go on. Playing wraps the
 * calls that have a Talk, so that the count of running dialogues, the music and the world anchor
 * are put right at the end. Picks are also written to the story as flags, so building and
 * answering a page both change the session.
 */
#include "game/dialogue/DialogManager.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/core/session/ThisGame.hpp"
#include "game/dialogue/rules/DialogChoiceMenu.hpp"
#include "game/dialogue/rules/DialogKeywords.hpp"
#include "game/dialogue/rules/DialogSlotPopulator.hpp"
#include "game/dialogue/rules/DialogSpeakerNamePill.hpp"
#include "game/dialogue/rules/DialogTypeResolver.hpp"
#include "game/dialogue/rules/KeywordMenu.hpp"
#include "game/dialogue/rules/PartyMemberPicker.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

using enum DialogEntryFlags;

namespace {

// Also the value of a menu's farewell, so saying goodbye and picking nothing look the same to
// TurnPagesAsync.
constexpr int NoPick = -1;
// Lies far from branch indices and from NoPick, so a caller can tell a missing dialogue from a
// pick.
constexpr int NoSuchDialog = std::numeric_limits<int>::min();

// Branches alone don't count: an entry with branches but neither flag is a plain page, and
// NextLine goes on from it.
bool HasAnswers(const DialogEntry& entry)
{
    return entry.Has(ChoiceMenu) || entry.Has(TextWithChoice);
}

std::string NumberOf(const DialogEntryPtr& entry)
{
    return entry && entry->Id ? std::to_string(*entry->Id) : "";
}

// Only the low byte of ActorNumber names a speaker here: 0x100 & 0xFF is 0, so an entry with that
// number and no text is still silent.
bool IsSilent(const DialogEntry& entry)
{
    constexpr int speakerBits = 0xFF;
    return entry.Text.empty() && (entry.ActorNumber & speakerBits) == 0 && !entry.Has(ChoiceMenu);
}

/// Whether a menu's own words stand where its topics do. What nobody says stands on a panel above them.
bool TopicsCoverWords(const DialogEntry& entry)
{
    constexpr int above = 2;
    const bool hasWords = entry.Text.find_first_not_of(" \t\r\n") != std::string::npos;
    return entry.Has(ChoiceMenu) && hasWords &&
           (entry.TryGetResizeAction() ||
            DialogTypeResolver::ResolveEffectiveStyleId(DialogContext::None(), entry) != above);
}

} // namespace

/// A dialogue that runs. It breaks off when its token is cancelled, or when another game has been loaded.
struct DialogManager::Talk {
    Talk(GameSession& session, CancelToken token, bool leavesLastPage = false)
        : Game(session), Token(std::move(token)), LeavesLastPage(leavesLastPage)
    {
    }

    /// Ask this after each wait.
    bool GoesOn() const { return !Game.IsOver() && !Token.IsCancelled(); }
    // What the dialogue itself answers, or else the player's first or last pick
    DialogAnswer FirstAnswer() const { return {OwnAnswer.value_or(FirstPick.value_or(0)), FirstPick.has_value()}; }
    // An answer from the dialogue outranks the picks. Without either it is 0.
    int LastAnswer() const { return OwnAnswer.value_or(LastPick); }

    const ThisGame Game;
    const CancelToken Token;
    const bool LeavesLastPage;
    // Compared by pointer: a menu counts as seen only when the same entry object comes back.
    std::set<DialogEntryPtr> Menus; // that were shown
    bool HasSpoken = false;
    std::optional<int> OwnAnswer;
    // Stays empty until a page with answers was shown or the dialogue broke off. A farewell fills
    // it too, with -1.
    std::optional<int> FirstPick;
    int LastPick = 0;
};

// The executor is built from the members, not from the parameters, which have been moved from by
// then. So _session, _resources and _music must stay declared before _executor.
DialogManager::DialogManager(std::shared_ptr<GameSession> session, std::shared_ptr<IResourceProviderService> resources,
                             std::shared_ptr<IDialogPages> pages, Surroundings around)
    : _session(std::move(session)), _pages(std::move(pages)),
      _resources(std::make_shared<DialogResourceLoader>(std::move(resources))),
      _music(std::make_shared<DialogMusic>(std::move(around.Sounds), std::move(around.Songs))),
      _executor(_session, _resources, _music, std::move(around.Encounters))
{
}

Task<int> DialogManager::ShowById(int id, CancelToken token)
{
    // Made at the call itself, so the dialogue is bound to the game that is loaded now.
    const auto talk = std::make_shared<Talk>(*_session, token);
    return Playing<int>(fmt::format("ShowById {}", id), talk, [=, this] { return AnswerAsync(talk, id); });
}

// Runs like ShowById. The extra flag only ends up in DialogPage::StaysDrawn of each page.
Task<int> DialogManager::ShowByIdLeavingLastPage(int id, CancelToken token)
{
    const auto talk = std::make_shared<Talk>(*_session, token, true);
    return Playing<int>(fmt::format("ShowByIdLeavingLastPage {}", id), talk,
                        [=, this] { return AnswerAsync(talk, id); });
}

Task<bool> DialogManager::ShowConfirmById(int id, std::string ownWords, CancelToken token)
{
    const auto talk = std::make_shared<Talk>(*_session, token);
    return Playing<bool>(fmt::format("ShowConfirmById {}", id), talk, [=, this]() -> Task<bool> {
        const DialogPlayPtr play = ResolveById(id);
        if (!play)
            co_return false;
        // The player's page gets ownWords through a copy, so the resolved play stays as it was.
        const auto asked = std::make_shared<DialogPlay>(*play);
        asked->OwnWords = ownWords;
        co_await TurnPagesAsync(talk, asked);
        // If the opening page asks, its pick counts and later ones don't: picks of 1 and then 0
        // mean no. If it doesn't ask, the last pick counts, and a dialogue without any pick or
        // answer of its own gives 0, a yes.
        const int answer = HasAnswers(*play->Entry) ? talk->FirstAnswer().Value : talk->LastAnswer();
        // A cancelled dialogue also leaves 0 behind, so GoesOn must be asked as well, or breaking
        // off would count as a yes.
        co_return answer == 0 && talk->GoesOn();
    });
}

Task<int> DialogManager::ShowChoiceIndexById(int id, CancelToken token)
{
    const auto talk = std::make_shared<Talk>(*_session, token);
    return Playing<int>(fmt::format("ShowChoiceIndexById {}", id), talk,
                        [=, this]() -> Task<int> { co_return (co_await ChoiceIndexAsync(talk, id)).Value; });
}

Task<DialogAnswer> DialogManager::AskByIdLeavingLastPage(int id, CancelToken token)
{
    const auto talk = std::make_shared<Talk>(*_session, token, true);
    return Playing<DialogAnswer>(fmt::format("AskByIdLeavingLastPage {}", id), talk,
                                 [=, this] { return ChoiceIndexAsync(talk, id); });
}

// Shows one page and follows no branches. It has no Talk and doesn't go through Playing, so it
// isn't counted as a running dialogue and no song is restored after it.
Task<bool> DialogManager::ShowAcceptOrCancelById(int id, std::string ownWords, CancelToken token)
{
    const DialogPlayPtr play = ResolveById(id);
    if (!play)
        co_return false;
    DialogPage page = PageOf(*play, false);
    page.WaitForInput = false;
    page.IsKnownByHeart = ownWords.empty();
    // The words go on a line of their own: "Buy it?" and "5 gold" become "Buy it?\n5 gold".
    if (!page.IsKnownByHeart)
        page.Entry = std::make_shared<DialogEntry>(page.Entry->WithText(page.Entry->Text + "\n" + ownWords));
    co_return co_await _pages->AcceptOrCancelAsync(std::move(page), token);
}

DialogPlayPtr DialogManager::ResolveById(int id, bool isSilent)
{
    // Must come before the pages are built, because ResolveSpeaker works on from the state that is
    // set here.
    _speakers.Begin(_session->Story.GetGlobalValue(GlobalKeys::ChapterSpeaker).value_or(0));
    // Held in a local variable so that the muting lasts through ResolvePlay and ends on return.
    const Connection mute = isSilent ? _music->Mute() : Connection();
    return _executor.ResolvePlay(id);
}

// A null play is allowed: the label then has no number and TurnPagesAsync has nothing to do.
// Speakers aren't begun anew here, but carry on from the state that earlier calls left.
Task<> DialogManager::ShowEntry(DialogPlayPtr play, CancelToken token)
{
    const auto talk = std::make_shared<Talk>(*_session, token);
    return Playing<void>("ShowEntry " + NumberOf(play ? play->Entry : nullptr), talk,
                         [=, this] { return TurnPagesAsync(talk, play); });
}

Task<> DialogManager::ShowEntry(DialogEntryPtr entry, DecoratePanel decorate, CancelToken token)
{
    const std::string label = (decorate ? "ShowEntry(decorated) " : "ShowEntry ") + NumberOf(entry);
    const auto talk = std::make_shared<Talk>(*_session, token);
    return Playing<void>(label, talk, [=, this]() -> Task<> {
        if (!entry) {
            _logger.LogWarning("ShowEntry called with null entry — skipping");
            co_return;
        }
        // A decorated page offers answers as soon as it has branches, a plain one only with
        // TextWithChoice. The pick is not returned, but Pick still records it in the story.
        const bool withAnswers = decorate ? !entry->Branches.empty() : entry->Has(TextWithChoice);
        co_await ShowPageAsync(talk, _executor.PlayOf(entry), withAnswers, decorate);
    });
}

Task<> DialogManager::DisplayEntry(DialogPlayPtr play)
{
    if (!play || !play->Entry) {
        _logger.LogWarning("DisplayEntry called with null entry — skipping");
        co_return;
    }
    DialogPage page = PageOf(*play, false);
    page.WaitForInput = false;
    co_await _pages->ShowEntryCore(std::move(page), {});
}

Task<> DialogManager::DisplayEntry(DialogEntryPtr entry)
{
    return DisplayEntry(entry ? _executor.PlayOf(entry) : nullptr);
}

template <class T>
Task<T> DialogManager::Playing(std::string label, TalkPtr talk, std::function<Task<T>()> work)
{
    Connection playing = _session->Talk.DialogsPlaying.Begin();
    // Numbers aren't reused, so dialogues that overlap each erase their own line, even when their
    // labels are equal.
    const int number = ++_playsBegun;
    _openPlays[number] = fmt::format("{} @{}", label, FrameLoop::Current().Now().frame);
    if (_openPlays.size() > 1)
        _logger.LogDebug("Dialogues play at the same time: {Plays}", OpenPlaysDescription());
    // Read before the work starts, because the dialogue's own actions may change the song.
    const int music = _music->MusicAtOpen();
    co_return co_await Finally(std::move(work), [&] {
        _openPlays.erase(number);
        if (!talk->Game.IsOver()) // another game has its own song
            _music->RestoreMusic(music);
        // Otherwise the next dialogue would inherit this one's place in the world.
        _pages->SetWorldAnchor({});
        playing.End();
    });
}

// The map is sorted by number, so the dialogue that began first comes first.
std::string DialogManager::OpenPlaysDescription() const
{
    return fmt::format("{}", fmt::join(_openPlays | std::views::values, "; "));
}

Task<int> DialogManager::AnswerAsync(TalkPtr talk, int id)
{
    const DialogPlayPtr play = ResolveById(id);
    if (!play)
        co_return 0;
    // No page is needed here: ResolvePlay has already carried out the actions, and only the
    // entry's return value is left to hand on.
    if (IsSilent(*play->Entry))
        co_return play->EntryReturnValue.value_or(0);
    co_await TurnPagesAsync(talk, play);
    co_return talk->LastAnswer();
}

// Unlike AnswerAsync, reports the first pick, and a missing dialogue as NoSuchDialog in place of
// 0.
Task<DialogAnswer> DialogManager::ChoiceIndexAsync(TalkPtr talk, int id)
{
    const DialogPlayPtr play = ResolveById(id);
    if (!play)
        co_return DialogAnswer{NoSuchDialog, false};
    if (!play->Entry->Branches.empty()) {
        co_await TurnPagesAsync(talk, play);
        co_return talk->FirstAnswer();
    }
    // Without branches this single page is all: neither NextLine nor the pushed entries are tried.
    co_await ShowPageAsync(talk, play);
    co_await PutAwayLastPageAsync(talk);
    co_return DialogAnswer{play->EntryReturnValue.value_or(0), false};
}

// Each round deals with one entry: show its page if it has one, take its answer, then find the
// next play. A null play ends the loop.
Task<> DialogManager::TurnPagesAsync(TalkPtr talk, DialogPlayPtr play)
{
    constexpr int emptyTopicFallbackId = 2000027; // says that there is nothing to ask
    // Counts entries in a row. Each page sets the count back to 0, so a long dialogue with pages
    // never reaches the limit.
    constexpr int mostEntriesWithoutPage = 100;
    for (int withoutPage = 0; play; withoutPage++) {
        if (withoutPage == mostEntriesWithoutPage) {
            _logger.LogWarning("Dialog ends at {Key}: it goes round in a circle without a page.", play->Entry->Key);
            break;
        }
        const DialogEntryPtr entry = play->Entry;
        if (entry->Has(ChoiceMenu) && !AnyTopicAvailable(*entry)) {
            // The fallback is only for a dialogue that hasn't shown a menu yet. If the topics ran
            // out after one was shown, the player needs no such notice, and the last pushed entry
            // follows, or the end.
            play =
                _executor.ResumePushed(*play, talk->Menus.empty() ? std::optional(emptyTopicFallbackId) : std::nullopt);
            continue;
        }

        int pick = NoPick;
        // A silent entry with TextWithChoice still needs its page, since the player has to pick a
        // branch.
        if (!IsSilent(*entry) || entry->Has(TextWithChoice)) {
            withoutPage = 0;
            // The exchange gives the old value: false at the first page, when there is nothing to
            // put away, and true from the second on.
            if (std::exchange(talk->HasSpoken, true))
                co_await _pages->PutAwayLastPageAsync(talk->Token); // if nobody has waited for it yet
            if (talk->GoesOn())
                pick = co_await ShowPageAsync(talk, play, entry->Has(TextWithChoice));
            if (!talk->GoesOn()) {
                talk->FirstPick = talk->Token.IsCancelled() ? 0 : NoPick; // 0 would be a yes, in another game
                talk->LastPick = 0;
                co_return;
            }
            // Farewell's -1 is stored as well and then blocks later picks, because the optional is
            // no longer empty.
            if (HasAnswers(*entry) && !talk->FirstPick)
                talk->FirstPick = pick;
            // A farewell doesn't overwrite the last real pick: topic 2 and then goodbye leaves
            // LastPick at 2.
            if (HasAnswers(*entry) && pick != NoPick)
                talk->LastPick = pick;
        }
        // Silent entries can answer too. An answer ends the dialogue at once, even if entries are
        // still pushed.
        talk->OwnAnswer = play->EntryReturnValue;
        if (talk->OwnAnswer)
            break;

        // A question that was left without a pick has no next entry, so the dialogue falls back to
        // what was pushed.
        const DialogPlayPtr next = !HasAnswers(*entry) ? _executor.NextLine(*play)
                                   : pick != NoPick    ? _executor.FollowChoice(*play, pick)
                                                       : nullptr;
        play = next ? next : _executor.ResumePushed(*play);
    }
    co_await PutAwayLastPageAsync(talk);
}

Task<> DialogManager::PutAwayLastPageAsync(TalkPtr talk)
{
    // Marks the session for as long as this wait lasts, and ends when the function does.
    const Connection reading = _session->Talk.LastWords.Begin();
    if (talk->GoesOn())
        co_await _pages->PutAwayLastPageAsync(talk->Token);
}

Task<int> DialogManager::ShowPageAsync(TalkPtr talk, DialogPlayPtr play, bool withAnswers, DecoratePanel decorate)
{
    const bool isMenu = play->Entry->Has(ChoiceMenu);
    // The insert reports false in `second` when the menu was already in the set, which it also
    // enters on its first visit.
    const bool isBackInMenu = isMenu && !talk->Menus.insert(play->Entry).second; // its own text was read before
    const bool isQuestion = isMenu || withAnswers;
    DialogPage page = PageOf(*play, isQuestion);
    page.Decorate = std::move(decorate);
    if (isQuestion && page.Choices.empty())
        co_return NoPick; // no topics are left
    if (TopicsCoverWords(*page.Entry)) {
        if (!isBackInMenu) {
            // The words get a page of their own first, and it must be put away before the topics
            // take the same place.
            DialogPage words = page;
            words.Choices.clear();
            co_await _pages->ShowEntryCore(std::move(words), talk->Token);
            co_await _pages->PutAwayLastPageAsync(talk->Token);
        }
        if (!talk->GoesOn())
            co_return NoPick;
        page.Entry = std::make_shared<DialogEntry>(page.Entry->WithText(""));
    }
    page.StaysDrawn = talk->LeavesLastPage;
    // Passed as a copy, not moved, because the last choice is still compared with the answer
    // below.
    const int value = co_await _pages->ShowEntryCore(page, talk->Token);
    if (!talk->GoesOn())
        co_return NoPick;
    // The last choice is told apart because the party picker keeps its cancel there. A menu's
    // farewell never gets to Pick, as its value is NoPick.
    if (isQuestion && value != NoPick)
        co_return Pick(*play, value, value == page.Choices.back().Value);
    if (!isQuestion)
        _music->PlayEntryAudio(*play->Entry, PlayAudioTiming::AfterActions);
    co_return NoPick;
}

DialogPage DialogManager::PageOf(const DialogPlay& play, bool isQuestion)
{
    const DialogEntry& entry = *play.Entry;
    // Call this once per page: resolving a speaker can also change the event actor.
    DialogPage page{.Speaker = ResolveSpeaker(play)};
    const bool isOfParty = DialogSpeakerNamePill::IsPartySpeaker(page.Speaker);
    std::shared_ptr<const KeywordList> keywords;
    // The keyword list is fetched only for captions or for a named speaker outside the party.
    // Otherwise the pointer stays null.
    if (isQuestion || (page.Speaker > 0 && !isOfParty))
        keywords = _resources->GetKeywords();
    // Party speakers count from 1 and members from 0: speaker 1 is member 0.
    page.SpeakerName = isOfParty ? _session->Party.NameOf(page.Speaker - 1)
                                 : DialogKeywords::SpeakerName(keywords.get(), page.Speaker);
    page.Entry = std::make_shared<DialogEntry>(entry.WithText(play.Words()));
    if (isQuestion)
        page.Choices = ChoicesOf(entry, keywords.get());
    return page;
}

int DialogManager::ResolveSpeaker(const DialogPlay& play)
{
    const int speaker =
        _speakers.Resolve(play.Entry->ActorNumber,
                          _session->Story.GetGlobalValue(GlobalKeys::ChapterSpeaker).value_or(0), play.Slots->Kinds);
    // The play's context and the session must agree on the actor, so both are set together.
    if (_speakers.NewPrimaryActor)
        play.Context->PrimaryActorId = _session->Marching.EventActor = *_speakers.NewPrimaryActor;
    return speaker;
}

// Builds one of three lists: a menu's topics, the party's members, or the labels of the branches.
// The last of these also clears story flags, so this isn't a mere query.
std::vector<DialogChoice> DialogManager::ChoicesOf(const DialogEntry& entry, const KeywordList* keywords)
{
    StoryValues& story = _session->Story;
    std::vector<DialogChoice> choices;
    const auto& party = _session->Marching.ActivePartyIndices;
    if (entry.Has(ChoiceMenu)) {
        // Counts skipped branches too, because the value must stay an index into entry.Branches:
        // if branch 1 of 0, 1 and 2 is unavailable, the values are 0 and 2.
        for (int i = 0; const DialogBranchPtr& branch : entry.Branches) {
            const auto keyword = DialogKeywords::KeywordKeyOf(*branch);
            if (keyword && TopicIsAvailable(*keyword))
                choices.push_back(
                    {i, DialogKeywords::Topic(keywords, *keyword),
                     KeywordMenu::AlreadyAsked(story.GetGlobalValue(KeywordMenu::AskedFlag(*keyword)).value_or(0))});
            i++;
        }
        const int topics = static_cast<int>(choices.size());
        if (!KeywordMenu::Opens(topics))
            return {};
        const auto room = static_cast<std::size_t>(KeywordMenu::FarewellSlot(topics));
        // Topics that don't fit before the farewell are dropped. The minimum keeps resize from
        // adding blank ones: with room for 5, 3 topics stay 3 and 8 become 5.
        choices.resize(std::min(choices.size(), room));
        choices.push_back({NoPick, KeywordMenu::FarewellLabel()});
        return choices;
    }
    if (entry.Has(PartyMemberSelection) && !party.empty()) {
        // The value is the place in the marching party, not the character's number: a party of 4
        // and 1 gives 0 and 1. Pick turns it back.
        for (const int character : party)
            choices.push_back({static_cast<int>(choices.size()), _session->Party.NameOf(character)});
        const int members = static_cast<int>(party.size());
        choices.push_back({PartyMemberPicker::CancelIndex(members), PartyMemberPicker::CancelLabel()});
        return choices;
    }
    if (entry.Has(PartyMemberSelection))
        _logger.LogWarning("Party-member selection asked for with no party loaded; showing the branch labels.");
    for (const DialogBranchPtr& branch : entry.Branches) {
        const int index = static_cast<int>(choices.size());
        const auto keyword = DialogKeywords::KeywordKeyOf(*branch);
        // Clears what an earlier question left, so that after Pick only the answer given now is
        // set among these keywords.
        if (keyword)
            story.SetGlobalFlag(*keyword, false);
        choices.push_back({.Value = index,
                           .Caption = keyword ? DialogKeywords::Topic(keywords, *keyword) : std::to_string(index + 1),
                           .SaysNo = keyword == DialogKeywords::No});
    }
    // A question without branches still needs something to pick. Its value 0 has no branch, so
    // Pick sets no flag.
    if (choices.empty())
        choices.push_back({0, UiTemplates::Format(UiTemplates::Ok)});
    return choices;
}

int DialogManager::Pick(const DialogPlay& play, int value, bool isLast)
{
    const DialogEntry& entry = *play.Entry;
    const auto index = static_cast<std::size_t>(value);
    if (entry.Has(PartyMemberSelection) && !entry.Has(ChoiceMenu)) {
        const auto& party = _session->Marching.ActivePartyIndices;
        // Cancelling leaves the actors as they were. The size check also covers the case where
        // branch labels were shown because the party is empty.
        if (!isLast && index < party.size()) {
            play.Context->CurrentActorId = play.Context->PrimaryActorId = _session->Marching.EventActor = party[index];
            DialogSlotPopulator::Assign(*play.Slots, 0, DialogChoiceMenu::TextVariableForMember(party[index]), 0,
                                        *play.Context);
        }
        return DialogChoiceMenu::PartyPickerResult(isLast);
    }
    const auto keyword =
        index < entry.Branches.size() ? DialogKeywords::KeywordKeyOf(*entry.Branches[index]) : std::nullopt;
    // A topic is marked as asked, which ChoicesOf reads when the menu returns. Any other answer
    // sets the keyword's own flag, the one that ChoicesOf cleared.
    if (keyword)
        _session->Story.SetGlobalFlag(entry.Has(ChoiceMenu) ? KeywordMenu::AskedFlag(*keyword) : *keyword, true);
    return value;
}

bool DialogManager::TopicIsAvailable(int keyword)
{
    constexpr int spellsOf = 1; // this character's spells decide
    SessionContainers& containers = _session->Containers;
    const auto read = [this](int key) { return _session->Story.GetGlobalValue(key); };
    // The functions passed here refer to local variables, so they are valid only during this call.
    return KeywordAvailability::IsAvailable(
        keyword, {
                     .Read = read,
                     .Chapter = _session->Progress.Chapter,
                     .CarriesItem = [&](int object) { return read(GlobalKeys::Items + object).value_or(0) > 0; },
                     .SpellsKnownWord =
                         [&](std::size_t word) {
                             const KnownSpells* spells = _session->Party.KnownSpellsOf(spellsOf);
                             // A character without a spell record counts as knowing none.
                             return spells ? spells->at(word) : std::uint16_t(0);
                         },
                     .HasDamagedArmour =
                         [&] {
                             return InventoryQuery::CountNeedingRepair(containers.ActivePartyPacks(),
                                                                       *containers.ObjectInfo()) > 0;
                         },
                 });
}

// Uses the same test as the menu in ChoicesOf, and the two must agree. A branch without a keyword
// is no topic.
bool DialogManager::AnyTopicAvailable(const DialogEntry& entry)
{
    return std::ranges::any_of(entry.Branches, [this](const DialogBranchPtr& branch) {
        const auto keyword = DialogKeywords::KeywordKeyOf(*branch);
        return keyword && TopicIsAvailable(*keyword);
    });
}

} // namespace Quillmere
