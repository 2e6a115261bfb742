#pragma once

#include "engine/scene/Component.hpp"
#include "engine/tasks/Wait.hpp"

#include <list>

namespace Quillmere {

/// Keeps the order in which a fight is shown: walks, blows, missiles, their effects, numbers over heads, falls. Each of
/// these takes a place, waits for its turn, and frees the place when it is over.
///
///     const Telling::Place place = telling->Take(Telling::Beat::Fall, "a newt's fall");
///     co_await telling->TurnOf(place);
///     co_await ShowFallAsync();
class Telling final : public Component {
public:
    enum class Beat {
        Push,   // an effect that moves a fighter
        Board,  // fighters take their places, and a trap rises, after any push
        Walk,   // after any blow: a spell may pull a fighter
        Blow,   // any movement with which a fighter acts
        Flight, // a missile, from the order to shoot until it arrives
        Effect, // any other effect, shown when nobody strikes or casts and nothing flies any more
        Thing,  // a crystal breaks, or a spell's wall or trap comes or goes; the same, and nobody walks either
        Number,
        Fall, // one fighter falls after the other
        Escape,
    };

    /// A place in the order, which is freed when this object is destroyed.
    class Place {
    public:
        Place() = default;

    private:
        friend class Telling;
        long _number = 0;
        Connection _taken;
    };
    /// `what` is for the log, such as "a newt's fall".
    Place Take(Beat beat, std::string what);
    /// Waits until all that comes first is over. Throws Cancelled when the fight is left.
    Wait TurnOf(const Place& place);

    bool IsBusy() const { return !_places->empty(); }
    /// Whether something is still to be seen that can strike or move a fighter.
    bool HasDeeds() const;
    /// What is being shown now, for tests and the log: "a newt's fall, 2 sparks".
    std::string Describe() const;

    void Update() override;

private:
    struct Taken {
        long number;
        Beat beat;
        std::string what;
        long frame;
    };
    static bool IsTurnOf(const std::list<Taken>& places, long number);

    const std::shared_ptr<std::list<Taken>> _places = std::make_shared<std::list<Taken>>();
    long _taken = 0;
    long _first = 0;     // the place that has been taken for longest
    double _seconds = 0; // since then
};

} // namespace Quillmere
