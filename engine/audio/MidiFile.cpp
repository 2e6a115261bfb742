/*
 * Turns the bytes of a song into messages with times in seconds. `Parse` checks the head, lets
 * `ReadTrack` collect the events of each track by tick, and sorts them all together. Only then can
 * ticks become seconds, because a tempo change in one track holds for the others too. Reads go
 * through `Bytes::Take`, so a song that is cut short throws.
 */
#include "engine/audio/MidiFile.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

namespace {

constexpr int DefaultTempo = 500000; // microseconds a beat

/// Reads numbers with the high byte first from a part of the file.
class Bytes {
public:
    explicit Bytes(std::span<const std::byte> data) : _data(data) {}

    bool AtEnd() const { return _data.empty(); }
    std::size_t Left() const { return _data.size(); }
    Bytes Take(std::size_t count)
    {
        // Checked before anything moves, so a length read from the file can't reach beyond the
        // data.
        if (count > _data.size())
            throw Errors::InvalidData(
                fmt::format("The song ends too early: {} bytes are left, {} expected.", _data.size(), count));
        const Bytes taken(_data.first(count));
        _data = _data.subspan(count);
        return taken;
    }
    std::uint32_t Number(int bytes)
    {
        // The bytes 01 E0 give 1 << 8 | 0xE0 = 480.
        std::uint32_t value = 0;
        for (const std::byte b : Take(bytes)._data)
            value = value << 8 | std::to_integer<std::uint32_t>(b);
        return value;
    }
    std::uint8_t Next() { return static_cast<std::uint8_t>(Number(1)); }
    std::uint8_t Peek() const { return _data.empty() ? 0 : std::to_integer<std::uint8_t>(_data[0]); }
    /// Reads a number of seven bits a byte, in at most four bytes.
    std::uint32_t VariableNumber()
    {
        std::uint32_t value = 0;
        for (int i = 0; i < 4; i++) {
            const std::uint8_t b = Next();
            // The high bit says that another byte follows: 81 48 gives 1 << 7 | 0x48 = 200.
            value = value << 7 | (b & 0x7F);
            if (b < 0x80)
                return value;
        }
        throw Errors::InvalidData("A number in the song has more than four bytes.");
    }

private:
    std::span<const std::byte> _data;
};

struct Timed {
    std::uint64_t tick;
    MidiMessage message;
    int tempo; // microseconds a beat from here on; 0 when the tempo stays
};

/// Adds a track's events and gives its length in ticks.
std::uint64_t ReadTrack(Bytes track, std::vector<Timed>& events)
{
    std::uint64_t tick = 0;
    std::uint8_t status = 0;
    while (!track.AtEnd()) {
        tick += track.VariableNumber();
        if (track.AtEnd())
            throw Errors::InvalidData("The song's track ends after a delay.");
        // A byte below 0x80 is already data, and the status before it holds on. After 90 3C 40, a
        // delay and 3C 00 are another message with status 90.
        if (track.Peek() >= 0x80)
            status = track.Next();
        if (status < 0x80)
            throw Errors::InvalidData("The song's track begins without a status.");

        if (status == 0xFF) {
            const std::uint8_t kind = track.Next();
            Bytes data = track.Take(track.VariableNumber());
            // The delay before this event is already in `tick`, so silence at the end counts
            // towards the length.
            if (kind == 0x2F)
                break;
            // At least 1, since a tempo of 0 marks an entry that carries a message.
            if (kind == 0x51 && data.Left() == 3)
                events.push_back({tick, {}, static_cast<int>(std::max(data.Number(3), 1u))});
        } else if (status >= 0xF0) {
            track.Take(track.VariableNumber());
        } else {
            MidiMessage message{status, track.Next(), 0};
            // These two kinds have one data byte; reading a second would swallow the next delay.
            if (const int kind = status & 0xF0; kind != 0xC0 && kind != 0xD0)
                message.b = track.Next();
            events.push_back({tick, message, 0});
        }
    }
    return tick;
}

} // namespace

std::shared_ptr<const MidiFile> MidiFile::Parse(std::span<const std::byte> file)
{
    constexpr std::uint32_t headMark = 0x4D546864;  // "MThd"
    constexpr std::uint32_t trackMark = 0x4D54726B; // "MTrk"
    Bytes bytes(file);
    if (bytes.Left() < 14 || bytes.Number(4) != headMark)
        throw Errors::InvalidData("This is no MIDI file.");
    // Taken by its own stated length, so fields after the three known ones are skipped.
    Bytes head = bytes.Take(bytes.Number(4));
    const std::uint32_t format = head.Number(2);
    const std::uint32_t tracks = head.Number(2);
    const std::uint32_t division = head.Number(2);
    if (format > 1)
        throw Errors::InvalidData(fmt::format("MIDI format {}; 0 and 1 can be played.", format));
    // Either form would lead to a division by zero below.
    if (division == 0 || (division >= 0x8000 && (division & 0xFF) == 0))
        throw Errors::InvalidData("The song's beats have no length.");

    std::vector<Timed> events;
    std::uint64_t length = 0;
    for (std::uint32_t found = 0; found < tracks;) {
        const std::uint32_t mark = bytes.Number(4);
        const Bytes chunk = bytes.Take(bytes.Number(4));
        // Chunks of other kinds are passed over and don't count as tracks.
        if (mark != trackMark)
            continue;
        length = std::max(length, ReadTrack(chunk, events));
        found++;
    }
    // Stable, so events on the same tick keep the order of the file, and a tempo from an earlier
    // track comes before the notes of a later one.
    std::ranges::stable_sort(events, {}, &Timed::tick);

    // The division is either ticks a beat, or frames a second and ticks a frame.
    const bool byFrames = division >= 0x8000;
    // For 0xE728 this is 1 / ((256 - 231) * 40), a thousandth of a second a tick.
    const double fixed = byFrames ? 1.0 / ((256 - (division >> 8)) * (division & 0xFF)) : 0;
    double secondsATick = byFrames ? fixed : DefaultTempo * 1e-6 / division;
    double seconds = 0;
    std::uint64_t tick = 0;
    // Adds the time since the last call at the tempo that held until now, so ticks must not go
    // backwards and the tempo may change only after the call. With 480 ticks a beat, tick 480 is
    // at 0.5 s; if the tempo then becomes 250000, tick 960 is at 0.75 s.
    const auto secondsAt = [&](std::uint64_t later) {
        seconds += static_cast<double>(later - std::exchange(tick, later)) * secondsATick;
        return seconds;
    };
    auto song = std::make_shared<MidiFile>();
    for (const Timed& event : events) {
        const double time = secondsAt(event.tick);
        if (event.tempo == 0)
            song->events.push_back({time, event.message});
        else if (!byFrames)
            secondsATick = event.tempo * 1e-6 / division;
    }
    song->seconds = secondsAt(length);
    return song;
}

} // namespace Quillmere
