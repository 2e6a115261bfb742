#include "game/cutscenes/CutscenePlayer.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/SoundDriver.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/cutscenes/commands/CutsceneDialogCommand.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IPageCurl.hpp"
#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

CutscenePlayer::CutscenePlayer(Needs needs, Kind kind, std::shared_ptr<const AnimationResource> animation,
                               std::shared_ptr<CutsceneState> state)
    : _needs(std::move(needs)), _kind(kind), _state(std::move(state)),
      _frames(std::make_shared<CutsceneFrameProcessor>(std::move(animation), _state))
{
    const bool isWhole = kind == Kind::Whole;
    _keys = _needs.Layers->Push({
        .Id = "cutscene",
        .OnActivate = isWhole ? std::function<void()>() : [this] { GoOn(); },
        .OnCancel = [this] { Cancel(); },
        .AnyIntentActivates = kind == Kind::Attract,
        .SkipActivates = !isWhole,
        .EitherButtonSkips = !isWhole,
        .CancelSkipsAll = [this] { return _kind == Kind::Whole && !_followsWords; },
        .MustBeSeen = kind != Kind::Attract, // many skip the film before it, or click on a door, until this one shows
    });
    if (kind != Kind::Held) {
        _hiddenCursor = _needs.Cursor->Hide();
        return;
    }
    constexpr double longestUnseen = 0.5, longest = 3;
    const Time& now = FrameLoop::Current().Now();
    const auto watch = [this, &now, begun = now.realSeconds, isCovered = true]() mutable {
        const double passed = now.realSeconds - begun;
        if (passed >= longestUnseen && _state->HasShown() && std::exchange(isCovered, false) && !_hasSpoken)
            _needs.Fade->Uncover(); // only once: what it says may be a book, with fades of its own
        if (passed >= longest)
            GiveWay();
    };
    _patience = FrameLoop::Current().Each(FramePhase::Update, watch);
}

CutscenePlayer::~CutscenePlayer()
{
    TakeWordsBack();
    const auto next = Next.lock();
    for (const std::string& sound : _state->Loops) {
        if (!next || !next->_state->Loops.contains(sound))
            _needs.Music->StopSound(sound);
    }
}

void CutscenePlayer::Cancel()
{
    if (_hasGivenWay)
        return;
    if (_kind == Kind::Held)
        _state->IsHurried = true;
    else
        _leaving.Cancel(); // takes effect after a running fade
    _stopsForWords = false;
    _waits.Cancel();
}

void CutscenePlayer::GoOn()
{
    if (_state->IsHurried)
        return;
    Cancel();
    _stopsForWords = true;
}

void CutscenePlayer::SetHurried(bool isHurried)
{
    if (IsLeft())
        return;
    _state->IsHurried = isHurried;
    _stopsForWords = false;
    _waits = {};
}

void CutscenePlayer::GiveWay()
{
    if (_hasSpoken || std::exchange(_hasGivenWay, true))
        return;
    _patience.End();
    _keys.End();
    if (_tags.OnGivenWay && !IsLeft())
        _tags.OnGivenWay();
}

Task<> CutscenePlayer::Patiently(std::function<Task<>(CancelToken)> wait)
{
    if (!IsLeft() && !_state->IsHurried) {
        const Task<> run = wait(_waits.Token());
        co_await run.Ended();
        if (run.Status() != TaskStatus::Cancelled || !_state->IsHurried)
            co_await run;
    }
    _leaving.Token().ThrowIfCancelled();
}

Task<> CutscenePlayer::PlaySceneAsync(std::size_t first)
{
    co_await _frames->PreloadAsync(first, _leaving.Token());

    std::set<std::size_t> played;
    const auto isOver = [&](std::size_t frame) { return _kind == Kind::Held && !played.insert(frame).second; };
    _nextFrame = first;
    while (_nextFrame && !isOver(*_nextFrame))
        co_await PlayNextFrameAsync();
    TakeWordsBack();
}

Task<> CutscenePlayer::PlayNextFrameAsync()
{
    co_await _frames->DrawAsync(*_nextFrame, [this]() -> Task<> {
        _leaving.Token().ThrowIfCancelled();
        StartSounds();
        return _state->Requests.Dialogs.empty() ? Task<>() : AnswerAsync();
    });
    if (_isAlive)
        GiveWay();
    co_await Patiently([this](CancelToken token) { return _frames->HoldAsync(token); });
    _nextFrame = _frames->Next();
}

Task<> CutscenePlayer::PlayTagsAsync(CutsceneTags play, PlayScripts run)
{
    _tags = std::move(play);
    Connection leaving;
    if (_tags.HoldUntil)
        leaving = _tags.HoldUntil->OnCancelled([this] {
            _state->IsHurried = true;
            _leaving.Cancel();
            _waits.Cancel();
        });
    SetHurried(true);
    co_await run(_tags.Seen);
    SetHurried(false);
    co_await run(_tags.Tags);
    if (!_tags.HoldUntil)
        co_return;
    SetHurried(false);
    _isAlive = true; // others needn't wait for the end of what comes now
    co_await run(_tags.Life);
    SetHurried(false);
    _state->ShowPicture(SceneLayers::Drawn);
    GiveWay();
    _state->IsRepeating = true;
    while (_nextFrame)
        co_await PlayNextFrameAsync();
    const Connection turning = _frames->TurnColors();
    co_await Until([] { return false; }, _leaving.Token());
}

Task<> CutscenePlayer::AnswerAsync()
{
    auto& requests = _state->Requests.Dialogs;
    while (!requests.empty()) {
        const CutsceneDialogRequest request = std::move(requests.front());
        requests.pop_front();
        if (_stopsForWords && request.HasWords()) {
            SetHurried(false);
            _state->ShowPicture(_state->Layers.HasDrawn() ? SceneLayers::Drawn : SceneLayers::Previous);
        }
        const bool clearsOthersWords = _hasGivenWay && !request.HasWords();
        if (!_state->IsRepeating && !_state->IsHurried && !clearsOthersWords)
            co_await (_hasGivenWay ? InterruptAsync(request) : SpeakAsync(request));
    }
}

Task<> CutscenePlayer::InterruptAsync(CutsceneDialogRequest request)
{
    if (request.Entry && !std::exchange(request.WaitForInput, true)) // others speak right afterwards
        request.Entry = std::make_shared<const DialogEntry>(CutsceneDialogCommand::WaitingEntry(*request.Entry));
    const auto speak = [=, this]() -> Task<> {
        co_await SpeakAsync(request);
        TakeWordsBack();
    };
    co_await (_tags.Interrupt ? _tags.Interrupt(speak, _leaving.Token()) : speak());
}

Task<> CutscenePlayer::SpeakAsync(CutsceneDialogRequest request)
{
    _hasSpoken |= request.HasWords();
    _followsWords |= request.WaitForInput && _state->HasShown();
    const bool opensARoom = _hasSpoken && _kind == Kind::Held; // in the dark, or behind the picture before it
    if (request.WaitForInput || (opensARoom && !_state->HasShown()))
        _state->ShowDrawnSoFar();
    if (opensARoom)
        _needs.Fade->Uncover();
    if (!request.Book.empty()) {
        co_await _needs.Books->ShowBookAsync(request.Book);
        _followsWords = false;
    } else if (request.Entry) {
        co_await ShowPageAsync(std::move(request));
    } else {
        co_await TakePageAwayAsync();
    }
}

Task<> CutscenePlayer::ShowPageAsync(CutsceneDialogRequest request)
{
    if (!request.Palette.empty())
        _needs.Dialogs->SetActivePalette(request.Palette);
    const bool isAnswered = request.WaitForInput && request.Entry->Has(DialogEntryFlags::TextWithChoice);
    if (isAnswered)
        _hiddenCursor.End();
    co_await Patiently([&](CancelToken token) -> Task<> {
        if (request.WaitForInput)
            co_return co_await _needs.Dialogs->ShowEntry(request.Entry, {}, token);
        co_await _needs.Dialogs->DisplayEntry(request.Entry);
        const Task<bool> reading = _needs.Dialogs->ReadOnAsync(token);
        if (!reading.IsDone()) {
            _followsWords |= _state->HasShown();
            _state->ShowDrawnSoFar();
        }
        co_await reading;
    });
    if (isAnswered && _kind != Kind::Held)
        _hiddenCursor = _needs.Cursor->Hide();
}

Task<> CutscenePlayer::TakePageAwayAsync()
{
    const bool turns = _needs.Dialogs->ShowsPage() && co_await _needs.Pages->HoldAsync();
    _needs.Dialogs->ClearDialog();
    if (turns)
        _needs.Pages->TurnOnNextCutsceneFrame();
    else
        _state->ShowPicture(SceneLayers::Drawn); // the next dialogue opens on this page, not on the picture before
}

void CutscenePlayer::TakeWordsBack()
{
    if (!std::exchange(_hasSpoken, false))
        return;
    _needs.Dialogs->ClearDialog();
    _needs.Dialogs->SetActivePalette({});
}

void CutscenePlayer::StartSounds()
{
    for (const auto& sound : std::exchange(_state->Requests.Audio, {})) {
        if (_state->IsHurried && !sound->IsLooping)
            continue;
        _logger.LogInformation("Starting audio: {AudioResourceName} ({AudioType})", sound->Name, sound->AudioType);
        const SfxPayload data = SfxPayload::Of(*sound, SoundDriver::SoundBlaster);
        if (!data.Wav && !data.Midi) {
            _logger.LogError(sound->Variants.empty() ? "AudioResource {AudioResourceName} has no variants"
                                                     : "AudioResource variant for {AudioResourceName} has no MIDI data",
                             sound->Name);
            continue;
        }
        if (sound->AudioType == AudioType::Music) {
            _needs.Music->PlaySong(sound);
            continue;
        }
        if (!sound->IsLooping || !_needs.Music->IsSfxPlaying(sound->Id))
            _needs.Music->PlaySfx(sound);
        if (sound->IsLooping)
            _state->Loops.insert(sound->Id);
    }
}

} // namespace Quillmere
