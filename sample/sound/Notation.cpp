/*
 * Reads songs written as text and turns them into tracks of timed events. TracksOf first has a
 * Reader parse each part into notes, because the longest part sets the length of the song. Then
 * Play writes each part as often as it takes to fill that length. Times are in ticks throughout,
 * and a delay counts from the event before.
 */
#include "sample/sound/Notation.hpp"

#include "engine/base/Text.hpp"

#include <numeric>
#include <ranges>

namespace Quillmere::Sample {

namespace {

// With 128 the shortest note, a sixteenth, has 8 ticks, and a point still adds a whole number to
// it: 4.
constexpr int WholeNote = 128; // ticks

struct Instrument {
    std::string_view name;
    int program;
    // The pitch of a plain c. It is 0 for the drum because DrumPitch gives complete pitches.
    int lowestC;
    int loudness;
};

constexpr Instrument Instruments[] = {
    {"accordion", 21, 60, 90}, {"bass", 32, 36, 80},  {"choir", 52, 48, 70},
    {"drum", 0, 0, 70},        {"flute", 73, 72, 80}, {"harp", 46, 60, 95},
    {"horn", 60, 48, 95},      {"lute", 24, 60, 100}, {"strings", 48, 60, 65},
};

struct Note {
    std::optional<int> pitch; // none for a rest
    int length = 0;
};

// The pieces point into the text, which must outlive them. Two marks in a row give an empty piece,
// which Read skips when it is a word.
std::vector<std::string_view> Split(std::string_view text, char mark)
{
    std::vector<std::string_view> pieces;
    for (const auto piece : std::views::split(text, mark))
        pieces.emplace_back(piece.begin(), piece.end());
    return pieces;
}

int DrumPitch(char letter)
{
    constexpr std::pair<char, int> drums[] = {{'k', 36}, {'s', 38}, {'h', 42}, {'t', 54}};
    const auto* drum = std::ranges::find(drums, letter, &std::pair<char, int>::first);
    return drum == std::end(drums) ? -1 : drum->second;
}

/// The half tones from C to a letter.
int StepsOf(char letter)
{
    // The list starts at a, but the steps count from c, so a and b are the highest: 9 and 11.
    constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};
    return letter >= 'a' && letter <= 'g' ? steps[letter - 'a'] : -1;
}

class Reader {
public:
    Reader(const Field& part, const Instrument& instrument) : _part(part), _instrument(instrument) {}

    std::vector<Note> Read()
    {
        std::vector<Note> notes;
        std::optional<int> firstBar;
        for (const std::string_view bar : Split(_part.text, '|')) {
            int length = 0;
            for (const std::string_view word : Split(bar, ' ')) {
                if (!word.empty())
                    length += notes.emplace_back(NoteOf(word)).length;
            }
            // The first bar is compared with itself and passes. "k4 s k8 k s4" has 32 + 32 + 16 +
            // 16 + 32 = 128 ticks. A | at the end of a part adds an empty bar of 0 ticks, which
            // fails after a bar with notes.
            if (length != firstBar.value_or(length))
                throw Errors::InvalidData(fmt::format("{}: the bar \"{}\" has {} ticks, the first one {}", _part.place,
                                                      bar, length, *firstBar));
            firstBar = length;
        }
        return notes;
    }

private:
    Note NoteOf(std::string_view word)
    {
        // Keeps a copy of the whole word for the message, since `word` gets shorter below.
        const auto unknown = [&, whole = std::string(word)] {
            return Errors::InvalidData(fmt::format("{}: \"{}\" is no note", _part.place, whole));
        };
        const char letter = word.front();
        word.remove_prefix(1);
        Note note;
        if (letter != '-') {
            const int base = _instrument.name == "drum" ? DrumPitch(letter) : StepsOf(letter);
            if (base < 0)
                throw unknown();
            note.pitch = _instrument.lowestC + base;
        }
        // Marks add up, so c'' is 24 half tones above c. A b is a note in front and a flat after
        // it: bb is 11 - 1 = 10 steps above c. The first character that is no mark starts the
        // length. Rests have no marks.
        for (; !word.empty() && note.pitch; word.remove_prefix(1)) {
            constexpr std::pair<char, int> marks[] = {{'#', 1}, {'b', -1}, {'\'', 12}, {',', -12}};
            const auto* mark = std::ranges::find(marks, word.front(), &std::pair<char, int>::first);
            if (mark == std::end(marks))
                break;
            *note.pitch += mark->second;
        }
        // Without a length, _length keeps its value from the note before, its point included:
        // after a4. a plain g has 48 ticks as well. A point needs a number in front of it, so "c."
        // is no note.
        if (!word.empty()) {
            const bool hasPoint = word.ends_with('.');
            word.remove_suffix(hasPoint);
            constexpr std::string_view lengths[] = {"1", "2", "4", "8", "16"};
            if (std::ranges::find(lengths, word) == std::end(lengths))
                throw unknown();
            _length = WholeNote / ParseInt(word);
            _length += hasPoint ? _length / 2 : 0;
        }
        note.length = _length;
        return note;
    }

    // Both are references, so the part and the instrument must outlive the reader.
    const Field& _part;
    const Instrument& _instrument;
    // The length of the latest note, kept across bars. A part whose first note names no length
    // starts with a quarter, 32 ticks.
    int _length = WholeNote / 4;
};

int LengthOf(const std::vector<Note>& notes)
{
    return std::accumulate(notes.begin(), notes.end(), 0, [](int sum, const Note& note) { return sum + note.length; });
}

/// Adds notes to a track. A note ends by a loudness of 0.
void Play(SoundTrack& track, const std::vector<Note>& notes, int times, int loudness)
{
    const int noteOn = 0x90 | track.channel;
    // Rests make no events. Their ticks gather here until the next note takes them as its delay,
    // also from the end of one repeat to the start of the next.
    int delay = 0;
    for (int time = 0; time < times; time++) {
        for (const Note& note : notes) {
            if (!note.pitch) {
                delay += note.length;
                continue;
            }
            track.events.push_back(
                {.delay = std::exchange(delay, 0), .status = noteOn, .data = {*note.pitch, loudness}});
            track.events.push_back({.delay = note.length, .status = noteOn, .data = {*note.pitch, 0}});
        }
    }
    // No event follows a rest at the end, so the track keeps its length separately. Otherwise the
    // track would end too early.
    track.rest = delay;
}

// Returns null for an unknown name. TracksOf doesn't test for that, so callers must pass it only
// parts whose names IsInstrument accepts.
const Instrument* Find(std::string_view name)
{
    const auto* instrument = std::ranges::find(Instruments, name, &Instrument::name);
    return instrument == std::end(Instruments) ? nullptr : instrument;
}

} // namespace

bool IsInstrument(std::string_view name)
{
    return Find(name) != nullptr;
}

std::vector<SoundTrack> TracksOf(std::span<const Field> parts)
{
    constexpr int drums = 9; // the channel on which each note is a drum
    constexpr int programChange = 0xC0;
    std::vector<std::vector<Note>> notes;
    for (const Field& part : parts)
        notes.push_back(Reader(part, *Find(part.name)).Read());
    int songLength = 0;
    for (const auto& part : notes)
        songLength = std::max(songLength, LengthOf(part));

    std::vector<SoundTrack> tracks;
    for (std::size_t i = 0; i < parts.size(); i++) {
        const Instrument& instrument = *Find(parts[i].name);
        const int length = LengthOf(notes[i]);
        // In a song of 256 ticks a part of 128 plays twice, while one of 96 throws. An empty part
        // is caught first, because a remainder by 0 is undefined.
        if (length == 0 || songLength % length != 0)
            throw Errors::InvalidData(
                fmt::format("{}: {} ticks don't fill a song of {}", parts[i].place, length, songLength));
        SoundTrack track{.channel = instrument.name == "drum" ? drums : static_cast<int>(i)};
        // The instrument must be set before the first note of the channel.
        track.events.push_back({.status = programChange | track.channel, .data = {instrument.program}});
        Play(track, notes[i], songLength / length, instrument.loudness);
        tracks.push_back(std::move(track));
    }
    return tracks;
}

} // namespace Quillmere::Sample
