/*
 * Plays the frames of one animation: loads their files ahead, runs their commands, holds the
 * picture while its colors turn, and picks the frame that follows. DrawAsync has to come before
 * HoldAsync and Next, since it sets the start time and the frame number that they use. Commands
 * steer Next through the requests in `_state`.
 */
#include "game/cutscenes/CutsceneFrameProcessor.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/cutscenes/commands/AnimationCommandMap.hpp"
#include "game/cutscenes/commands/CutsceneDialogCommand.hpp"
#include "game/dialogue/DialogResourceLoader.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/cutscenes/CutsceneTiming.hpp"
#include "game/records/sounds/AudioResource.hpp"

namespace Quillmere {

namespace {
using namespace FrameCommands;

/// Loads the files that a command needs. `pictures` gets the slots that it will have when the scene plays.
void LoadFor(const FrameCommand& command, ScenePictures& pictures, ResourceSet& resources)
{
    // Commands that select, fill or empty a slot change `pictures` as they come, so that a later
    // draw command finds its image in the right slot. They must therefore be passed in the order
    // of the scene.
    if (const auto* slot = dynamic_cast<const SelectImageSlot*>(&command))
        pictures.Slot = slot->SlotNumber;
    else if (const auto* set = dynamic_cast<const LoadImageResource*>(&command))
        pictures.Fill(set->Filename);
    else if (dynamic_cast<const DisposeCurrentBitmap*>(&command))
        pictures.Empty();
    else if (const auto* image = dynamic_cast<const DrawImageBase*>(&command))
        pictures.Preload(image->ImageSlot, image->ImageNumber);
    else if (const auto* palette = dynamic_cast<const LoadPaletteResource*>(&command))
        resources.Get<PaletteResource>(palette->Filename);
    else if (const auto* screen = dynamic_cast<const LoadScreenResource*>(&command))
        resources.Get<IndexedTexture>(screen->Filename);
    else if (const auto* loaded = dynamic_cast<const LoadSound*>(&command))
        resources.Get<AudioResource>(std::to_string(loaded->SoundId));
    else if (const auto* sound = dynamic_cast<const PlaySound*>(&command))
        resources.Get<AudioResource>(std::to_string(sound->SoundId));
    else if (const auto* dialog = dynamic_cast<const DialogCommand*>(&command)) {
        // Other kinds of dialogue command load nothing here.
        const auto kind = CutsceneDialogCommand::KindOf(*dialog);
        if (kind == CutsceneDialogCommand::Kind::Clear)
            resources.Get<IndexedTexture>("DIALOG.SCX");
        else if (kind == CutsceneDialogCommand::Kind::Display)
            resources.Get<Dialog>(DialogResourceLoader::KeyFor(CutsceneDialogCommand::DialogIdOf(*dialog)));
    }
}

bool EndsScene(const Frame& frame)
{
    return std::ranges::any_of(frame.Commands, [](const FrameCommandPtr& command) {
        return dynamic_cast<const EndScene*>(command.get()) != nullptr;
    });
}
} // namespace

std::optional<std::size_t> CutsceneFrameProcessor::FirstOf(int scene) const
{
    const auto& frames = _animation->Frames;
    // The last one counts when several frames have this number.
    const auto last = std::ranges::find(frames.rbegin(), frames.rend(), scene, &Frame::Tag);
    // With five frames and the number at indexes 1 and 3, the backward search stops at 3. The
    // distance to rend() is then 4, and less one gives 3.
    return last != frames.rend() ? std::optional(frames.rend() - last - 1) : std::nullopt;
}

std::optional<std::size_t> CutsceneFrameProcessor::Next() const
{
    const auto& frames = _animation->Frames;
    // Both requests are cleared before either is obeyed, so none is left over for a later frame.
    // The end of the scene wins over a jump, and a tag of 0 means no jump.
    const int tag = std::exchange(_state->Requests.GotoTag, 0);
    if (std::exchange(_state->Requests.EndScene, false))
        return std::nullopt;
    if (tag != 0) {
        // A jump goes to the first frame with the tag, whereas FirstOf takes the last.
        const auto found = std::ranges::find(frames, tag, &Frame::Tag);
        if (found != frames.end())
            return found - frames.begin();
        _logger.LogWarning(
            "Cutscene asked to jump to tag {Tag}, which no frame carries; continuing from frame {Index}.", tag, _drawn);
    }
    return _drawn + 1 < frames.size() ? std::optional(_drawn + 1) : std::nullopt;
}

Task<> CutsceneFrameProcessor::PreloadAsync(std::size_t first, CancelToken token) const
{
    using Clock = std::chrono::steady_clock;
    constexpr auto share = std::chrono::milliseconds(5); // spent in each frame of the game
    // Works on a copy, so that looking ahead doesn't change the slots of the scene being played.
    ScenePictures pictures = _state->Pictures;
    auto start = Clock::now();
    for (std::size_t i = first; i < _animation->Frames.size(); i++) {
        for (const FrameCommandPtr& command : _animation->Frames[i].Commands) {
            if (command)
                LoadFor(*command, pictures, *_state->Resources);
            // Time is checked after each command, so a single long load can exceed the share. If
            // one takes 7 ms, the wait for the next update follows at once.
            if (Clock::now() - start < share)
                continue;
            co_await NextUpdate(token);
            start = Clock::now();
        }
        // Frames are followed in the order of the list, not along jumps, up to the first that ends
        // the scene.
        if (EndsScene(_animation->Frames[i]))
            break;
    }
}

Task<> CutsceneFrameProcessor::DrawAsync(std::size_t frame, std::function<Task<>()> answer)
{
    _drawn = frame;
    _begun = FrameLoop::Current().Now().seconds;
    _state->Place = fmt::format("{}, frame {}", _animation->Id, frame);
    _state->Layers.BeginFrame();
    for (const FrameCommandPtr& command : _animation->Frames[frame].Commands) {
        _state->Command = command;
        try {
            co_await AnimationCommandMap::All().Run(command, *_state);
        } catch (const std::exception&) {
            // A failed command doesn't stop the frame: `answer` is still awaited and the next
            // command runs. LocateFault decides whether the error is logged.
            if (_state->LocateFault())
                _logger.LogError(std::current_exception(), "Exception during frame command execution");
        }
        co_await answer();
    }
    _state->ShowPicture(SceneLayers::Drawn);
}

Task<> CutsceneFrameProcessor::HoldAsync(CancelToken token)
{
    const Connection turning = TurnColors();
    // Counted from the start of DrawAsync, so the time spent on commands is part of the hold. If a
    // frame lasts 0.5 s and its commands took 0.2 s, 0.3 s remain; if they took longer than 0.5 s,
    // nothing remains.
    const double end = _begun + CutsceneTiming::FrameHoldSeconds(_state->FramesDuration);
    co_await _pace.Hold(std::max(0.0, end - FrameLoop::Current().Now().seconds), token);
    constexpr double halfATick = GameTick::SecondsPerTick / 2; // sums of ticks aren't exact
    // A turn due exactly at the end is left out, and the half tick keeps rounding from making it
    // look earlier. The picture isn't shown again here, as the hold is over.
    if (_nextTurn < end - halfATick)                           // the last turn fell due just before the end
        _state->Palettes.Turn();
}

Connection CutsceneFrameProcessor::TurnColors()
{
    const FrameLoop& loop = FrameLoop::Current();
    constexpr double step = CutsceneTiming::PaletteCycleStepSeconds;
    _nextTurn = loop.Now().seconds + step;
    return FrameLoop::Current().Each(FramePhase::Update, [this, &loop] {
        if (loop.Now().seconds < _nextTurn)
            return;
        // Adding to the due time instead of the present time keeps the pace: after a delay of
        // several steps, the following updates catch up by one turn each.
        _nextTurn += step; // even a slow frame turns them only once
        if (_state->Palettes.Turn())
            _state->ShowPicture(SceneLayers::Drawn);
    });
}

} // namespace Quillmere
