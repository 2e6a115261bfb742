#pragma once

#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/world/fights/IWorldFight.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "tests/support/HeadlessGame.hpp"

namespace Quillmere {

/// Somebody who plays the made-up game with what lies on the table: keys, a mouse, a pad. He looks at the session to
/// know where he is, and changes nothing there.
///
/// QUILLMERE_STATIONS names a folder for pictures of his way, and makes them large.
class StoryPlayer {
public:
    enum : std::uint8_t { LampSalt = 60, SaltcellarKey = 63, Rope = 82 };

    StoryPlayer();

    /// One of the saves that come with the made-up game.
    void Load(int save);
    /// Keeps what is seen, for whoever wants to look.
    void Show(std::string_view station);
    /// At twenty frames a second.
    void Wait(double seconds) { game.Frames(std::max(1, static_cast<int>(seconds * 20 + 0.5)), 0.05); }
    void WaitUntil(const std::function<bool()>& done, std::string_view what);
    void Press(std::string_view key);
    void Click(std::string_view what);
    void Drag(std::string_view what, std::string_view to);

    // On the way
    /// Straight ahead, "1/10,16:20,20", through all that is said and all who want to fight. False when he is asked
    /// something before he is there.
    bool WalkTo(std::string_view place, std::string_view until = "");
    /// The same, to a cell's middle. Only straight north, south, east or west.
    void StandAt(std::string_view place);
    std::string Place() const;
    /// Something in the world, where it is seen.
    void PointAtThing(std::string_view place, Hand& hand);
    void ClickThingAt(std::string_view place, PointerButton button = PointerButton::Primary);
    /// The party has the world for itself.
    bool Travels() const;

    /// In a room of a town, by the room's sign and the thing's number.
    void ClickIn(std::string_view room, int hotspot);

    /// One of the goods that show, which he shuts again.
    void Take(const std::shared_ptr<RuntimeContainer>& goods, int object);
    /// At the lock that shows.
    void TryKey(int object);
    void ClimbTheLadder(); // out of the mine

    // What is said
    bool IsSpokenTo() const;
    bool IsAsked() const;
    std::string heard; // so far
    bool Heard(std::string_view words) const { return heard.find(words) != heard.npos; }
    /// Reads on to the next question, or until nobody speaks. Gives all of it.
    std::string Read();
    /// Reads on, and gives this answer.
    std::string Answer(std::string_view word);

    /// The party fights by itself.
    void LetThemFight();
    template <class T>
    void ReadOnTo() // through books and pictures
    {
        const ScreenPtr screen = game.services.Share<T>();
        const auto isThere = [&] {
            return IsOnTop(screen) && !flow.Busy() && session.Progress.ChapterTransitionPending == 0;
        };
        for (int pages = 0; pages < 80 && !isThere(); pages++)
            Press("space");
        WaitUntil(isThere, "next screen");
        Wait(1);
    }

    HeadlessGame game;
    IGameFlow& flow = game.services.Get<IGameFlow>();
    GameSession& session = game.services.Get<GameSession>();
    WorldRuntime& world = game.services.Get<WorldRuntime>();

private:
    bool IsOnTop(const ScreenPtr& screen) const { return game.services.Get<IScreenNavigator>().Current() == screen; }
    std::string Words() const;
    void Move(std::string_view key);
    void TurnTo(int heading);

    bool _isCareful = false;
    int _pictures = 0;
};

} // namespace Quillmere
