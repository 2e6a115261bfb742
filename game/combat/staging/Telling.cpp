/*
 * Keeps the taken places in one shared list, oldest first. A waiter checks the list until no beat
 * that comes before its own is left in it, and destroying a Place removes its entry, which lets
 * others go. Update times the oldest entry.
 */
#include "game/combat/staging/Telling.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

using enum Telling::Beat;

/// Whether `beat` waits for `other`. No two beats may wait for each other.
static bool ComesFirst(Telling::Beat other, Telling::Beat beat)
{
    // With a Blow and a Number listed, an Effect waits for the Blow only, and the Number waits for
    // both.
    switch (beat) {
    case Push:
    case Walk:
        return other == Blow;
    case Board:
        return other == Push;
    case Effect:
        return other == Walk || other == Blow || other == Flight;
    case Thing:
        return other == Board || other == Blow || other == Flight;
    case Number:
        return other == Push || other == Walk || other == Blow || other == Flight || other == Effect;
    case Fall:
        return other == Push || other == Blow || other == Flight || other == Effect || other == Number;
    default:
        return false;
    }
}

auto Telling::Take(Beat beat, std::string what) -> Place
{
    Place place;
    place._number = ++_taken;
    _places->push_back({place._number, beat, std::move(what), FrameLoop::Current().Now().frame});
    // The callback shares the list, so a Place may outlive the component.
    place._taken = GiveBack([places = _places, number = place._number] {
        places->remove_if([&](const Taken& taken) { return taken.number == number; });
    });
    return place;
}

bool Telling::IsTurnOf(const std::list<Taken>& places, long number)
{
    const auto own = std::ranges::find(places, number, &Taken::number);
    if (own == places.end())
        return true;
    // No place gets its turn in the frame in which it was taken, so those taken later in that
    // frame still count. Of the falls 3 and 5, only 5 waits for the other.
    return own->frame != FrameLoop::Current().Now().frame && std::ranges::none_of(places, [&](const Taken& other) {
               const bool isEarlierFall = own->beat == Fall && other.beat == Fall && other.number < number;
               return isEarlierFall || ComesFirst(other.beat, own->beat);
           });
}

Wait Telling::TurnOf(const Place& place)
{
    return Until([places = _places, number = place._number] { return IsTurnOf(*places, number); }, Life());
}

bool Telling::HasDeeds() const
{
    // Relies on the order of the enumerators: Push to Thing stand before Number.
    return std::ranges::any_of(*_places, [](const Taken& taken) { return taken.beat < Number; });
}

std::string Telling::Describe() const
{
    std::string list;
    for (const Taken& taken : *_places)
        list += (list.empty() ? "" : ", ") + taken.what;
    return list;
}

/// Logs what keeps the fight waiting for too long. Many short effects in a row don't.
void Telling::Update()
{
    constexpr double tooLong = 30;
    const long first = _places->empty() ? 0 : _places->front().number;
    // The time starts again when another place becomes the oldest. A step from 29.99 to 30.01
    // seconds logs, and the next doesn't, because `before` is then past the limit.
    const double before = std::exchange(_first, first) == first ? _seconds : 0;
    _seconds = before + FrameLoop::Current().Now().step;
    if (first != 0 && before < tooLong && _seconds >= tooLong)
        Logger("Arena").LogWarning("The fight has waited for {Seconds} seconds for this: {What}. Seen now: {All}",
                                   tooLong, _places->front().what, Describe());
}

} // namespace Quillmere
