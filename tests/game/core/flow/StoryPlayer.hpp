#pragma once

#include "game/combat/rules/CombatCommands.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "tests/game/core/flow/StoryHands.hpp"

namespace Quillmere {

struct StoryWindow {
    int width = 400, height = 300, dotsPerInch = 96;
};

/// Somebody who plays the made-up game with what lies on the table. He looks at the session to know where he is, and
/// changes nothing there.
///
/// QUILLMERE_STATIONS names a folder for pictures of his way, and makes them large.
class StoryPlayer {
public:
    enum : std::uint8_t { LampSalt = 60, SaltcellarKey = 63, Rope = 82, Torch = 84 };

    explicit StoryPlayer(const Means& means = ByKeys, bool isEnhanced = false, int framesASecond = 20,
                         StoryWindow window = {}, const Path& copy = {});

    std::string part; // of the story, for pictures and faults
    /// One of the saves that come with the made-up game.
    void Load(int save);
    /// Where, when and with whom it begins is where he is now, and what has happened by then has happened.
    void ExpectToBeAt(int save);
    /// On another day: saves, walks away, and is back.
    void SaveAndRestore(std::string_view name, std::string_view elsewhere);
    /// Keeps what is seen, for whoever wants to look.
    void Show(std::string_view station);
    void Wait(double seconds) { hands.Wait(seconds); }
    void WaitUntil(const std::function<bool()>& done, std::string_view what);
    void Choose(std::string_view what);
    void Confirm(std::string_view button);
    void Leave();

    // On the way
    /// Straight ahead, "1/10,16:20,20", through all that is said and all who want to fight. False when he is asked
    /// something before he is there.
    bool WalkTo(std::string_view place, std::string_view until = "");
    /// Walks to a cell's middle. Only straight north, south, east or west.
    void StandAt(std::string_view place);
    std::string Place() const;
    /// Something in the world, where it is seen.
    void PointAtThing(std::string_view place, Hand& hand) { hand.Move(FaceThing(place)); }
    void ClickThingAt(std::string_view place);
    /// The party has the world for itself.
    bool Travels() const;

    /// In a room of a town, by the room's sign and the thing's number.
    void ChooseIn(std::string_view room, int spot);
    void LeaveRoom(std::string_view room);

    /// Takes a thing out of the goods that show, and shuts them.
    void Take(const std::shared_ptr<RuntimeContainer>& goods, int object);
    void Bring(std::string_view what, std::string_view to);
    /// In a camp, until they are well.
    void Rest();
    /// Out of the first pack.
    void LightATorch();
    /// At the lock that shows.
    void TryKey(int object);
    void ClimbTheLadder(); // out of the mine

    // What is said
    bool IsSpokenTo() const;
    bool IsAsked() const;
    std::string heard; // so far
    bool Heard(std::string_view words) const { return heard.find(words) != heard.npos; }
    /// Reads on to the next question, or until nobody speaks. Returns all of it.
    std::string Read();
    /// Reads on, and gives this answer.
    std::string Answer(std::string_view word);

    /// The party fights by itself.
    void LetThemFight();
    /// Out of a trap: one goes this way, and the others wait.
    std::vector<BoardCell> wayOut;
    template <class T>
    void ReadOnTo() // through books and pictures
    {
        const ScreenPtr screen = game.services.Share<T>();
        const auto isThere = [&] {
            return IsOnTop(screen) && !flow.Busy() && session.Progress.ChapterTransitionPending == 0;
        };
        for (int pages = 0; pages < 80 && !isThere(); pages++) {
            if (IsAsked())
                Choose("Yes");
            else
                hands.GoOn();
            Wait(0.5);
            Show("reading on");
        }
        WaitUntil(isThere, "next screen");
        Wait(1);
    }

    HeadlessGame game;
    StoryHands hands;
    IGameFlow& flow = game.services.Get<IGameFlow>();
    GameSession& session = game.services.Get<GameSession>();
    WorldRuntime& world = game.services.Get<WorldRuntime>();

private:
    bool IsOnTop(const ScreenPtr& screen) const { return game.services.Get<ScreenNavigator>().Current() == screen; }
    bool CanChoose(std::string_view what) const;
    void Move(StoryHands::Step step, const std::function<bool()>& goesOn);
    void TurnTo(int heading);
    Vec2 FaceThing(std::string_view place);
    void PointAndClick(std::string_view what);
    static int IndexOf(int object, const RuntimeContainer& goods);
    std::string Stone(CombatCommand command) const;
    void ConfirmTap(std::string_view button);
    void Press(CombatCommand command);
    bool IsTheirTurn();
    void LeaveTheTrap();

    const bool _isEnhanced;
    bool _isCareful = false;
    int _pictures = 0;
};

} // namespace Quillmere
