#include "game/cutscenes/CutscenePlayer.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/SoundDriver.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IPageCurl.hpp"

namespace Quillmere {

CutscenePlayer::CutscenePlayer(Needs needs, Kind kind, std::shared_ptr<const AnimationResource> animation,
                               std::shared_ptr<CutsceneState> state)
    : _needs(std::move(needs)), _kind(kind), _state(std::move(state)),
      _frames(std::make_shared<CutsceneFrameProcessor>(std::move(animation), _state))
{
    const bool isAttract = kind == Kind::Attract;
    const auto cancel = [this] { Cancel(); };
    _keys = _needs.Layers->Push({.Id = "cutscene",
                                 .OnActivate = isAttract ? cancel : std::function<void()>(),
                                 .OnCancel = cancel,
                                 .AnyIntentActivates = isAttract,
                                 .SkipActivates = isAttract,
                                 .EitherButtonSkips = isAttract});
    if (kind != Kind::Held)
        _hiddenCursor = _needs.Cursor->Hide();
}

CutscenePlayer::~CutscenePlayer()
{
    TakeWordsBack();
    for (const std::string& sound : _loops)
        _needs.Music->StopSound(sound);
}

void CutscenePlayer::Cancel()
{
    if (_isHeld)
        return;
    if (_kind == Kind::Held)
        _state->IsHurried = true;
    else
        _leaving.Cancel(); // takes effect after a running fade
    _waits.Cancel();
}

void CutscenePlayer::Leave()
{
    _state->IsHurried = true;
    _leaving.Cancel();
    _waits.Cancel();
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

    _comesBackTo.reset();
    std::set<std::size_t> played;
    for (std::optional frame = first; frame; frame = _frames->Next()) {
        if (!played.insert(*frame).second && _kind == Kind::Held) {
            _comesBackTo = frame;
            break;
        }
        co_await PlayFrameAsync(*frame);
    }
    TakeWordsBack();
}

Task<> CutscenePlayer::PlayFrameAsync(std::size_t frame)
{
    co_await _frames->DrawAsync(frame, [this]() -> Task<> {
        _leaving.Token().ThrowIfCancelled();
        return _state->Requests.Dialogs.empty() ? Task<>() : AnswerAsync();
    });
    co_await Patiently([this](CancelToken token) { return _frames->HoldAsync(token); });
    StartSounds();
}

Task<> CutscenePlayer::HoldAsync(std::function<void()> onHeld)
{
    _keys.End();
    _isHeld = true;
    if (!IsLeft()) {
        _state->IsHurried = false;
        _waits = {};
        if (onHeld)
            onHeld();
    }
    _state->IsRepeating = true;
    while (_comesBackTo) {
        co_await PlayFrameAsync(*_comesBackTo);
        _comesBackTo = _frames->Next();
    }
    const Connection turning = _frames->TurnColors();
    co_await Patiently([](CancelToken token) -> Task<> { return Until([] { return false; }, token); });
}

Task<> CutscenePlayer::AnswerAsync()
{
    StartSounds();
    auto& requests = _state->Requests.Dialogs;
    while (!requests.empty()) {
        const CutsceneDialogRequest request = std::move(requests.front());
        requests.pop_front();
        if (!_isHeld && !_state->IsHurried)
            co_await SpeakAsync(request);
    }
}

Task<> CutscenePlayer::SpeakAsync(CutsceneDialogRequest request)
{
    if (!request.Book.empty()) {
        co_await _needs.Books->ShowBookAsync(request.Book);
    } else if (request.Entry) {
        _hasSpoken = true;
        if (!request.Palette.empty())
            _needs.Dialogs->SetActivePalette(request.Palette);
        co_await Patiently([&](CancelToken token) {
            return request.WaitForInput ? _needs.Dialogs->ShowEntry(request.Entry, {}, token)
                                        : _needs.Dialogs->DisplayEntry(request.Entry);
        });
    } else {
        const bool turns = _needs.Dialogs->ShowsPage() && co_await _needs.Pages->HoldAsync();
        _needs.Dialogs->ClearDialog();
        if (turns)
            _needs.Pages->TurnOnNextCutsceneFrame();
        else
            _state->ShowPicture(SceneLayers::Drawn); // the next dialogue opens on this page, not on the picture before
    }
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
        if (_state->IsHurried)
            continue;
        _logger.LogInformation("Starting audio: {AudioResourceName} ({AudioType})", sound->Name, sound->AudioType);
        const SfxPayload data = SfxPayload::Of(*sound, SoundDriver::SoundBlaster);
        if (!data.Wav && (!data.Midi || data.Midi->empty())) {
            _logger.LogError(sound->Variants.empty() ? "AudioResource {AudioResourceName} has no variants"
                             : !data.Midi            ? "AudioResource variant for {AudioResourceName} has no MIDI data"
                                                     : "MIDI data is null or empty for {AudioResourceName}",
                             sound->Name);
            continue;
        }
        if (sound->AudioType == AudioType::Music) {
            _needs.Music->PlaySong(sound);
            continue;
        }
        _needs.Music->PlaySfx(sound);
        if (sound->IsLooping)
            _loops.insert(sound->Id);
    }
}

} // namespace Quillmere
