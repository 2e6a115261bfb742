/*
 * Plays the audio that a dialogue's entries ask for, and brings the earlier song back afterwards.
 * The track from MusicAtOpen is meant to be handed to RestoreMusic, which switches at once or
 * starts a flow that waits first. Both use LingerTarget: while a song lingers, a new dialogue
 * takes the track still due and not the lingering one.
 */
#include "game/dialogue/DialogMusic.hpp"

#include "engine/tasks/Wait.hpp"
#include "game/dialogue/rules/DialogAudio.hpp"
#include "game/options/GameOptions.hpp"

namespace Quillmere {

void DialogMusic::PlayDialogAudio(int audioId)
{
    if (_mutes > 0)
        return;
    const DialogAudio::Kind kind = DialogAudio::KindOf(audioId);
    if (kind == DialogAudio::Kind::Sound && _sounds)
        _sounds->Cue(audioId);
    if (kind == DialogAudio::Kind::Song && _songs)
        Forget(_songs->PlayTrackAsync(audioId), _logger);
}

void DialogMusic::PlayEntryAudio(const DialogEntry& entry, PlayAudioTiming timing)
{
    for (const DialogActionPtr& action : entry.Actions) {
        const auto* audio = dynamic_cast<const PlayAudioAction*>(action.get());
        if (!audio || audio->Timing != timing)
            continue;
        PlayDialogAudio(audio->AudioId);
        // Lets RestoreMusic know that this song has just begun, so it may linger in the old
        // presentation too.
        if (timing == PlayAudioTiming::AfterActions)
            _afterWords = audio->AudioId;
    }
}

int DialogMusic::MusicAtOpen() const
{
    return _songs ? _songs->LingerTarget.value_or(_songs->CurrentTrack()) : -1;
}

void DialogMusic::RestoreMusic(int track)
{
    // A flow still waiting from an earlier dialogue must not switch the song after this call has
    // decided.
    _linger.Cancel();
    if (!_songs)
        return;
    _songs->LingerTarget.reset();
    const int song = _songs->CurrentTrack();
    if (song == track)
        return; // a song that has ended isn't started again
    // The exchange stands first so that the note is used up even when the enhanced presentation
    // alone would decide.
    const bool lingers = std::exchange(_afterWords, 0) == song || GameOptions::Enhanced();
    if (song == -1 || !lingers) {
        Forget(_songs->PlayTrackAsync(track), _logger);
        return;
    }
    _linger = CancelSource();
    _songs->LingerTarget = track;
    Forget(LingerThenRestoreAsync(track, song, _linger.Token()), _logger);
}

Task<> DialogMusic::LingerThenRestoreAsync(int track, int song, CancelToken token)
{
    co_await Delay(DialogSongLingerSeconds, Clock::Real, token);
    // After the wait, a different target or song means that something else has taken over, so the
    // music is left alone.
    if (_songs->LingerTarget == track && _songs->CurrentTrack() == song)
        co_await _songs->PlayTrackAsync(track);
}

} // namespace Quillmere
