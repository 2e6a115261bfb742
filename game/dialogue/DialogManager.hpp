#pragma once

#include "engine/base/Signal.hpp"
#include "game/dialogue/DialogExecutor.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/dialogue/rules/DialogSpeakerSentinel.hpp"
#include "game/dialogue/rules/KeywordAvailability.hpp"

namespace Quillmere {

/// Plays dialogues: decides which pages and answers the player gets. IDialogPages shows them.
class DialogManager final : public IDialogManager, public OwnsFlows {
public:
    /// Each of these services may be null.
    struct Surroundings {
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<IMidiPlaybackManager> Songs;
        DialogSubActions::FindEncounters Encounters;
    };
    DialogManager(std::shared_ptr<GameSession> session, std::shared_ptr<IResourceProviderService> resources,
                  std::shared_ptr<IDialogPages> pages, Surroundings around = {});

    Task<int> ShowById(int id, CancelToken token) override;
    Task<int> ShowByIdLeavingLastPage(int id, CancelToken token) override;
    Task<bool> ShowConfirmById(int id, std::string ownWords, CancelToken token) override;
    Task<bool> ShowAcceptOrCancelById(int id, std::string ownWords, CancelToken token) override;
    Task<int> ShowChoiceIndexById(int id, CancelToken token) override;
    Task<DialogAnswer> AskByIdLeavingLastPage(int id, CancelToken token) override;
    DialogPlayPtr ResolveById(int id, bool isSilent = false) override;
    Task<> ShowEntry(DialogPlayPtr play, CancelToken token) override;
    Task<> ShowEntry(DialogEntryPtr entry, DecoratePanel decorate, CancelToken token) override;
    Task<> DisplayEntry(DialogPlayPtr play) override;
    Task<> DisplayEntry(DialogEntryPtr entry) override;
    void RunChapterSetup(int chapter) override { return _executor.RunChapterSetup(chapter); }

    /// The dialogues that play now, each with the frame in which it began: "ShowById 105 @1234; ShowEntry  @1250".
    std::string OpenPlaysDescription() const;

    void ClearDialog() override { _pages->ClearDialog(); }
    bool ShowsPage() const override { return _pages->ShowsPage(); }
    bool PageOverTheWorld() const override { return _pages->PageOverTheWorld(); }
    void LetClicksThroughPanel() override { _pages->LetClicksThroughPanel(); }
    Task<bool> ReadOnAsync(CancelToken token) override { return _pages->ReadOnAsync(std::move(token)); }
    void SetWorldAnchor(std::optional<Vec2> place) override { _pages->SetWorldAnchor(place); }
    void SetActivePalette(std::vector<Rgba> pens) override { _pages->SetActivePalette(std::move(pens)); }
    std::vector<Rgba> ResolvePalette() override { return _pages->ResolvePalette(); }
    Ui::ElementPtr BuildStyledBox(DialogEntryPtr entry, Ui::ElementPtr host) override
    {
        return _pages->BuildStyledBox(std::move(entry), std::move(host));
    }
    void SetSceneSpeakerBackdrop(std::function<std::optional<SlotPicture>()> backdrop) override
    {
        _pages->SetSceneSpeakerBackdrop(std::move(backdrop));
    }

private:
    struct Talk;
    using TalkPtr = std::shared_ptr<Talk>;

    /// Runs `work`. Until it ends, the session counts a dialogue as playing; then the song from before comes back.
    template <class T>
    Task<T> Playing(std::string label, TalkPtr talk, std::function<Task<T>()> work);
    Task<int> AnswerAsync(TalkPtr talk, int id);
    Task<DialogAnswer> ChoiceIndexAsync(TalkPtr talk, int id);

    /// Shows this page and all that follow from it.
    Task<> TurnPagesAsync(TalkPtr talk, DialogPlayPtr play);
    /// Returns the value of the choice that the player picked; -1 for none.
    Task<int> ShowPageAsync(TalkPtr talk, DialogPlayPtr play, bool withAnswers = false, DecoratePanel decorate = {});
    Task<> PutAwayLastPageAsync(TalkPtr talk);
    DialogPage PageOf(const DialogPlay& play, bool isQuestion);
    int ResolveSpeaker(const DialogPlay& play);
    std::vector<DialogChoice> ChoicesOf(const DialogEntry& entry, const KeywordList* keywords);
    /// Remembers in the story what the player picked, and returns the dialogue's answer.
    int Pick(const DialogPlay& play, int value, bool isLast);

    bool TopicIsAvailable(int keyword);
    bool AnyTopicAvailable(const DialogEntry& entry);

    std::shared_ptr<GameSession> _session;
    std::shared_ptr<IDialogPages> _pages;
    std::shared_ptr<DialogResourceLoader> _resources;
    std::shared_ptr<DialogMusic> _music;
    DialogExecutor _executor;
    DialogSpeakerSentinel _speakers;
    std::map<int, std::string> _openPlays;
    int _playsBegun = 0;
    Logger _logger = Logger::For<DialogManager>();
};

} // namespace Quillmere
