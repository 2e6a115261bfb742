/*
 * Turns the "sound" blocks of the sources into the archive ZAZ.IR. SoundOf goes through the fields
 * of a block: short effects become tracks at once, while the parts of a song are gathered and
 * handed to TracksOf together, since their lengths depend on each other. What results is one
 * version, which is then copied for each card.
 */
#include "sample/art/Tone.hpp"
#include "sample/sound/Notation.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Sounds.hpp"

namespace Quillmere::Sample {

namespace {

// So a short note lasts a tenth of a second and a long one 0.6 seconds.
constexpr int ShortNote = 6, LongNote = 36; // 60 are a second

constexpr int ProgramChange = 0xC0, ControlChange = 0xB0, NoteOn = 0x90, NoteOff = 0x80;
constexpr int Volume = 7, Loud = 127, Drums = 9; // the channel on which each note is a drum

/// Makes a track of one instrument, as loud as possible because songs play meanwhile.
SoundTrack TrackOf(const Field& plays, int length, int channel)
{
    SoundTrack track{.channel = channel,
                     .events = {{.status = ProgramChange | channel, .data = {plays.Number(0)}},
                                {.status = ControlChange | channel, .data = {Volume, Loud}}}};
    // Number 0 is the instrument, so the notes start at 1. They play one after the other: "plays"
    // with 60 72 76 sets instrument 60, then sounds 72 and 76 for 6 ticks each.
    for (std::size_t i = 1; i < plays.words.size(); i++) {
        track.events.push_back({.status = NoteOn | channel, .data = {plays.Number(i), Loud}});
        track.events.push_back({.delay = length, .status = NoteOff | channel, .data = {plays.Number(i), 0}});
    }
    return track;
}

/// Drums that are struck together.
SoundTrack Struck(const Field& strikes)
{
    SoundTrack track{.channel = Drums};
    for (std::size_t i = 0; i < strikes.words.size(); i++)
        track.events.push_back({.status = NoteOn | Drums, .data = {strikes.Number(i), Loud}});
    // The first drum to end waits for the whole length and the others follow it without delay, so
    // they all stop together.
    for (std::size_t i = 0; i < strikes.words.size(); i++)
        track.events.push_back(
            {.delay = i == 0 ? LongNote : 0, .status = NoteOff | Drums, .data = {strikes.Number(i), 0}});
    return track;
}

/// Makes the notes for General MIDI those for a card with instruments of its own, where other numbers mean the same.
void TurnInstruments(SoundVersion& version)
{
    constexpr int kind = 0xF0, last = 127;
    for (SoundTrack& track : version.tracks) {
        for (SoundEvent& event : track.events) {
            // The low four bits of a status are the channel and must be masked out: 0xC3 changes
            // the instrument of channel 3. Instrument 24 becomes 127 - 24 = 103.
            if ((event.status & kind) == ProgramChange)
                event.data[0] = last - event.data[0];
        }
    }
}

SoundSample Thud(int length)
{
    SoundSample sample{.rate = 11025};
    for (int i = 0; i < length; i++) {
        // Fades from 1 towards 0, and the cube makes it drop fast: halfway through it is 0.125,
        // which leaves 5 of the 40 steps around the middle value of 128. The cast keeps the
        // division from being cut to whole numbers.
        const double loudness = std::pow(1 - static_cast<double>(i) / length, 3);
        sample.samples.push_back(static_cast<std::byte>(128 + 40 * loudness * (2 * Noise(i / 9.0, 0, length) - 1)));
    }
    return sample;
}

Sound SoundOf(const Block& block)
{
    constexpr int soundBlaster = 0, generalMidi = 7;
    // Without a "card" field the sound gets a version for both.
    std::vector cards{soundBlaster, generalMidi};
    Sound sound{.number = block.Number(), .name = block.title};
    SoundVersion version;
    std::vector<Field> parts;
    std::optional<int> volume;
    for (const Field& field : block.fields) {
        // The number of tracks so far serves as the channel, so the third track gets channel 2.
        if (field.name == "plays")
            version.tracks.push_back(TrackOf(field, ShortNote, static_cast<int>(version.tracks.size())));
        else if (field.name == "holds") // for instruments that swell slowly
            version.tracks.push_back(TrackOf(field, LongNote, static_cast<int>(version.tracks.size())));
        else if (field.name == "strikes")
            version.tracks.push_back(Struck(field));
        else if (field.name == "volume") // of a song that must leave others room
            volume = field.Number(0);
        else if (IsInstrument(field.name))
            parts.push_back(field);
        else if (field.name == "sample")
            version.sample = Thud(field.Number(0));
        else if (field.name == "loops")
            sound.loops = true;
        else if (field.name == "card") // the only one that has a version
            cards = {field.Number(0)};
        else
            throw field.Unknown();
    }
    std::ranges::move(TracksOf(parts), std::back_inserter(version.tracks));
    // This waits until all tracks exist, so "volume" may stand anywhere in the block. It goes in
    // front because it must act before the first note.
    for (SoundTrack& track : version.tracks)
        if (volume)
            track.events.insert(track.events.begin(),
                                {.status = ControlChange | track.channel, .data = {Volume, *volume}});
    for (const int card : cards) {
        version.card = card;
        // Each card gets a copy, and the instruments are turned in that copy alone. Turning them
        // in `version` would pass the changed numbers on to the next card. Sounds without song
        // parts keep their numbers.
        sound.versions.push_back(version);
        if (card == soundBlaster && !parts.empty())
            TurnInstruments(sound.versions.back());
    }
    return sound;
}

} // namespace

MAKES(Sounds, "sound")
{
    std::vector<Sound> sounds;
    for (const Block* block : sources.Of("sound"))
        sounds.push_back(SoundOf(*block));
    files.Loose("ZAZ.IR", EncodeSoundArchive(sounds));
}

} // namespace Quillmere::Sample
