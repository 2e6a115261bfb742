#pragma once

#include "engine/base/Random.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tools/roam/Record.hpp"

namespace Quillmere::Roam {

/// Somebody who plays the whole game without a plan: with keys, mouse, pad and fingers, and in both looks. A round
/// begins anywhere in the story, and ends when he has found back to the road or to the title.
class RandomPlayer {
public:
    /// What he does and what goes wrong is told to the record, which must outlive him.
    explicit RandomPlayer(Record& record);

    /// The same seed does the same.
    void PlayRound(int seed);

private:
    // Where a round begins
    void Begin();
    void Load(const Path& save);
    Path SaveNearATrigger();

    // What he does
    void Act();
    void Wait(int frames, double seconds = TestLoop::Step);
    void Tap(const std::string& control);
    void Walk();
    void Click(Hand& hand, PointerButton button = PointerButton::Primary);
    void Drag(Hand& hand);
    void Disturb();
    Vec2 SomePlace();
    template <class T, std::size_t Count>
    const T& Any(const T (&all)[Count])
    {
        return all[Roll(Count)];
    }
    int Roll(int below) { return _random.Next(below); }

    // What must hold
    void Look();
    void CheckNewSaves();
    void Compare(const Path& save, const Data& game, std::string_view when);
    bool Travels();
    bool IsFree();
    bool FindsWayOut();
    void LookBack();
    void Fault(const std::string& what);

    Record& _record;
    Random _random{0};
    HeadlessGame _game;
    IGameFlow& _flow = _game.services.Get<IGameFlow>();
    GameSession& _session = _game.services.Get<GameSession>();
    std::set<std::string> _seen; // that show now: screens, a fight
    std::ptrdiff_t _spells = 0;  // that last
    int _gold = 0;
    int _acts = -1; // whose turn it is in a fight
    std::vector<Path> _ownSaves;
    std::filesystem::file_time_type _latestSave = std::filesystem::file_time_type::min();
    Data _saved; // the game as it was when it was last saved, until the file is there
    Connection _saves;
};

} // namespace Quillmere::Roam
