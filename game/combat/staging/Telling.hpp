#pragma once

#include "engine/scene/Component.hpp"
#include "engine/tasks/Wait.hpp"

#include <list>

namespace Quillmere {

/// The order in which a fight is told: one walks, strikes, something flies, comes down with its sparks, the number
/// rises, the struck one falls.
///
/// Each thing that shows takes a place here, waits for its turn, and frees the place when it is over, however it ends.
///
///     const Telling::Place place = telling->Take(Telling::Beat::Fall, "a newt's fall");
///     co_await telling->TurnOf(place);
///     co_await ShowFallAsync();
class Telling final : public Component {
public:
    enum class Beat {
        Push,   // an effect that moves a fighter
        Board,  // the fighters catch up with what has been decided, once nobody is pushed
        Walk,   // to where the blows begin
        Blow,   // any gesture of a fighter
        Flight, // from the order to shoot until it comes down. It leaves when the shooter's blow is over
        Effect, // any other effect, shown when nothing flies any more
        Number,
        Fall, // one after the other
        Escape,
    };

    /// A place in the order, for as long as this object lives.
    class Place {
    public:
        Place() = default;

    private:
        friend class Telling;
        long _number = 0;
        Connection _taken;
    };
    /// The text is for the log: "a newt's fall".
    Place Take(Beat beat, std::string what);
    /// Waits until all earlier things are over; at least to the next update, so that what begins in one frame gets into
    /// order. Throws Cancelled when the fight is left.
    Wait TurnOf(const Place& place);

    bool IsBusy() const { return !_places->empty(); }
    bool Has(Beat beat) const;
    /// What goes on now, for tests and the log: "a newt's fall, 2 sparks".
    std::string Describe() const;

    void Update() override;

private:
    struct Taken {
        long number;
        Beat beat;
        std::string what;
        long frame;
        double seconds = 0;
    };
    static bool IsTurnOf(const std::list<Taken>& places, long number);

    const std::shared_ptr<std::list<Taken>> _places = std::make_shared<std::list<Taken>>();
    long _taken = 0;
};

} // namespace Quillmere
