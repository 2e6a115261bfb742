/*
 * Chooses what is played of a sound that has variants for several cards. SfxPayload::Of takes the
 * sample of the wanted card and otherwise turns to NotesOf, which may answer with another card's
 * notes. The pointers lead into the sound, which must outlive them.
 */
#include "game/audio/SoundDriver.hpp"

#include "engine/audio/MidiFile.hpp"
#include "engine/base/Errors.hpp"

namespace Quillmere {

/// Some versions of a sound only set up their card.
static bool HasNotes(const Data& midi)
{
    constexpr int noteOn = 0x90;
    try {
        return std::ranges::any_of(MidiFile::Parse(midi)->events, [](const MidiFile::Event& event) {
            // Velocity 0 is a release, so a track with nothing else is silent.
            return (event.message.status & 0xF0) == noteOn && event.message.b > 0;
        });
    } catch (const Errors::InvalidData&) { // the player reports it
        return false;
    }
}

const Data* NotesOf(const AudioResource& sound)
{
    using enum SoundDriver;
    const Data* silent = nullptr;
    // In order of preference. If General MIDI only sets up its card and MT-32 has notes, those of
    // MT-32 win.
    for (const SoundDriver card : {GeneralMidi, SoundBlaster, MT32}) {
        const AudioDataResource* const version = VariantOf(sound, card);
        if (!version || !version->MidiData || version->MidiData->empty())
            continue;
        if (HasNotes(*version->MidiData))
            return &*version->MidiData;
        // Without notes anywhere, the first track that isn't empty is returned. Damaged ones count
        // here too, so they still reach the player.
        if (!silent)
            silent = &*version->MidiData;
    }
    return silent;
}

SfxPayload SfxPayload::Of(const AudioResource& sound, SoundDriver driver)
{
    const AudioDataResource* const own = VariantOf(sound, driver);
    return own && own->WavData ? SfxPayload{.Wav = &*own->WavData} : SfxPayload{.Midi = NotesOf(sound)};
}

} // namespace Quillmere
