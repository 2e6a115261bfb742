#pragma once

#include "engine/platform/HiddenWindow.hpp"
#include "tools/roam/Beginnings.hpp"
#include "tools/roam/Watcher.hpp"

namespace Quillmere::Roam {

/// Plays the whole game at random: with keys, mouse, gamepad and fingers. A round begins anywhere in the story, and
/// ends when the player is back on the road or at the title.
class RandomPlayer {
public:
    /// `record` must outlive the player.
    explicit RandomPlayer(Record& record);

    /// One seed always gives the same round.
    void PlayRound(int seed);

private:
    void Begin();
    void Load(const Path& save);
    void Read();
    void SetOff();
    void EnterSomewhere();

    // What the player does
    void Act();
    bool ActOnPurpose();
    void ActAtRandom();
    void Wait(int frames, double seconds = TestLoop::Step);
    void Tap(const std::string& control);
    void Hurry();
    void Walk();
    void Click(Hand& hand, Vec2 place, PointerButton button = PointerButton::Primary);
    void Drag(Hand& hand, Vec2 from, Vec2 to);
    void Save();
    void Fight();
    void FellFoes();
    void Pack(const std::vector<Ui::ElementPtr>& choices);
    void Cheat();
    void Disturb();
    void ChangeSettings();
    void HearNews();
    std::vector<Vec2> ThingsInSight();
    std::vector<Ui::ElementPtr> Choices();
    Vec2 SomePlace();
    template <class T, std::size_t Count>
    const T& Any(const T (&all)[Count])
    {
        return all[Roll(Count)];
    }
    template <class T>
    const T& Any(const std::vector<T>& all)
    {
        return all[Roll(static_cast<int>(all.size()))];
    }
    int Roll(int below) { return _random.Next(below); }

    // The end of a round
    bool IsFree();
    bool FindsWayOut();
    void RestAtTheTitle();

    Record& _record;
    Random _random{0};
    HeadlessGame _game;
    Watcher _watcher{_game, _record};
    Beginnings _beginnings;
    IGameFlow& _flow = _game.services.Get<IGameFlow>();
    GameSession& _session = _game.services.Get<GameSession>();
    ScreenNavigator& _navigator = _game.services.Get<ScreenNavigator>();
    IFightInView& _fight = _game.services.Get<IFightInView>();
    HiddenWindow& _window = _game.window;
};

} // namespace Quillmere::Roam
