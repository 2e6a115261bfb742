#include "sample/art/Tone.hpp"
#include "sample/sound/Notation.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Sounds.hpp"

namespace Quillmere::Sample {

namespace {

constexpr int ShortNote = 6, LongNote = 36; // 60 are a second

/// Makes a track of one instrument, as loud as possible because songs play meanwhile.
SoundTrack TrackOf(const Field& plays, int length)
{
    constexpr int programChange = 0xC0, controlChange = 0xB0, noteOn = 0x90, noteOff = 0x80;
    constexpr int volume = 7, loud = 127;
    SoundTrack track{.events = {{.status = programChange, .data = {plays.Number(0)}},
                                {.status = controlChange, .data = {volume, loud}}}};
    for (std::size_t i = 1; i < plays.words.size(); i++) {
        track.events.push_back({.status = noteOn, .data = {plays.Number(i), loud}});
        track.events.push_back({.delay = length, .status = noteOff, .data = {plays.Number(i), 0}});
    }
    return track;
}

/// Makes the notes for General MIDI those for a card with instruments of its own, where other numbers mean the same.
void TurnInstruments(SoundVersion& version)
{
    constexpr int kind = 0xF0, programChange = 0xC0, last = 127;
    for (SoundTrack& track : version.tracks) {
        for (SoundEvent& event : track.events) {
            if ((event.status & kind) == programChange)
                event.data[0] = last - event.data[0];
        }
    }
}

SoundSample Thud(int length)
{
    SoundSample sample{.rate = 11025};
    for (int i = 0; i < length; i++) {
        const double loudness = std::pow(1 - static_cast<double>(i) / length, 3);
        sample.samples.push_back(static_cast<std::byte>(128 + 40 * loudness * (2 * Noise(i / 9.0, 0, length) - 1)));
    }
    return sample;
}

Sound SoundOf(const Block& block)
{
    constexpr int soundBlaster = 0, generalMidi = 7;
    std::vector cards{soundBlaster, generalMidi};
    Sound sound{.number = block.Number(), .name = block.title};
    SoundVersion version;
    std::vector<Field> parts;
    for (const Field& field : block.fields) {
        if (field.name == "plays")
            version.tracks.push_back(TrackOf(field, ShortNote));
        else if (field.name == "holds") // for instruments that swell slowly
            version.tracks.push_back(TrackOf(field, LongNote));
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
    for (const int card : cards) {
        version.card = card;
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
