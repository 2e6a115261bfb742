#pragma once

#include "game/core/session/GameSession.hpp"
#include "game/world/model/rules/RoadTravel.hpp"
#include "game/world/play/movement/StepCharge.hpp"

namespace Quillmere {

class IHotspotService;
class IMenuSoundService;

/// A step that the party has taken. `PartySteps::Settle` ends it.
struct PartyStep {
    /// The triggers' verdict, the player's answer to a question at a gate, or the end of a fight.
    enum Event { Verdict, Answer, FightsEnd, Nothing };

    PartyPlace::Spot From, To;
    std::uint16_t HeadingBefore = 0, Heading = 0;
    StepSize Size{};
    bool Stands = false; // false: the party has to go back
    Event Awaits = Verdict;
};

/// Takes single steps, over the ground or along a road, and lets triggers react to them.
class PartySteps {
public:
    struct Needs {
        std::shared_ptr<IHotspotService> Triggers;
        std::shared_ptr<IMenuSoundService> Sounds;
    };
    PartySteps(PartyPlace& place, StepCharge& charge, Needs needs)
        : _place(place), _charge(charge), _needs(std::move(needs))
    {
    }

    /// True when the party has moved and stays there.
    bool Step(bool forward, StepSize size);

    /// How far a step of this size leads.
    int DistanceOf(StepSize size) const;

    /// The latest step has led into a fight that isn't over.
    bool MeetsFight() const { return Awaits(PartyStep::FightsEnd); }

    bool StandsOnRoad() const;
    /// Whether a road leads on from this place. Between two of its cells its ground may have a gap.
    bool CanFollowRoad() const;
    std::optional<RoadTravel::Offset> RoadToEngage() const;
    bool TryEngageRoad();

    // Called by triggers while they react to a step
    std::shared_ptr<PartyStep> Hold(); // lets the step wait for an answer; null when there is no step
    void DeferTime();                  // the step leads into a fight, and waits until that is over
    bool IsHeld() const { return Awaits(PartyStep::Answer); }

    /// Puts the party back where it was before the step, unless it has been sent elsewhere.
    void RollBack(const PartyStep& step);
    /// Ends a step: takes it back if it doesn't stand, and lets its time pass. The party may have taken it in another
    /// zone. Does nothing the second time.
    void Settle(PartyStep& step, bool isFree = false);
    void ChargeDeferred(); // settles the step that has led into a fight, if there is one

    /// Lets triggers act again without a step, if a dialogue has asked for that.
    void RunRequestedPass();

    bool IsGliding = false; // the step is part of smooth walking, where only the first bump is heard
    bool HasBumped = false;
    /// The latest step led over a pit. The party is held until it falls.
    struct Pit {
        PartyPlace::Spot At;
        Connection Held;
    };
    std::optional<Pit> OverPit;

private:
    /// Where a step leads.
    struct Way {
        PartyPlace::Spot To;
        std::uint16_t Heading = 0; // where the party looks from then on
        bool LeadsIntoPit = false;
    };
    // These only ask. Without such a way they give nothing
    std::optional<Way> AlongRoad(bool forward, int distance) const;
    std::optional<Way> OverGround(std::uint16_t heading, int distance) const;
    std::optional<Way> OverGround(std::uint16_t heading, int distance, const PartyPlace::Spot& seenFrom) const;
    /// By a long step. A party that can't get out by one gets as far as the next open ground.
    std::optional<Way> OutOfThing(std::uint16_t heading) const;
    std::optional<Way> AlongWall(int distance) const;
    std::optional<std::uint16_t> OpenHeading(int distance, int widest) const;
    struct RoadHeading {
        std::optional<std::uint16_t> Open;
        bool IsFork = false;
    };
    RoadHeading OpenRoadHeading() const;
    std::uint16_t CompassHeading() const; // a free heading is rounded

    // The ends of a step. True when the party has moved and stays there
    bool Take(const Way& way, StepSize size);
    bool Turn(std::uint16_t heading, StepSize size);
    bool Bump();
    void SwingTo(std::uint16_t heading);

    bool Awaits(PartyStep::Event what) const { return _open && _open->Awaits == what; }

    PartyPlace& _place;
    StepCharge& _charge;
    const Needs _needs;
    std::shared_ptr<PartyStep> _open; // the step that can still be taken back, or null
    const Connection _otherGame = _place.Session().Loaded.Connect([this] { _open = nullptr; });
};

} // namespace Quillmere
