#pragma once

#include "game/records/sounds/AudioResource.hpp"

namespace Quillmere {

/// The old game's sound cards. A sound can have a variant for each card, under the card's number.
enum class SoundDriver : std::uint8_t { SoundBlaster = 0, GeneralMidi = 7, MT32 = 12, PcSpeaker = 18, Tandy = 19 };
BOOST_DESCRIBE_ENUM(SoundDriver, SoundBlaster, GeneralMidi, MT32, PcSpeaker, Tandy)

/// Null when the sound has no variant for this card.
inline const AudioDataResource* VariantOf(const AudioResource& sound, SoundDriver driver)
{
    const auto found = sound.Variants.find(static_cast<std::uint8_t>(driver));
    return found == sound.Variants.end() ? nullptr : &found->second;
}

/// The notes that suit our sound bank best: those for General MIDI, for the other cards had instruments of their own. A
/// sound that has none gives those of another card; null when it has no track at all.
const Data* NotesOf(const AudioResource& sound);

/// What is played of an effect: a sample, notes, or neither.
struct SfxPayload {
    const Data* Wav = nullptr;
    const Data* Midi = nullptr;

    /// The card's own sample, or else notes.
    static SfxPayload Of(const AudioResource& sound, SoundDriver driver);
};

} // namespace Quillmere
