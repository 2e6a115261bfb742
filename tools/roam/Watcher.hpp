#pragma once

#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tools/roam/Ledger.hpp"
#include "tools/roam/Record.hpp"

namespace Quillmere::Roam {

/// Watches a random player's game: tells the record what he reaches, and reports faults.
class Watcher {
public:
    Watcher(HeadlessGame& game, Record& record);

    /// Plays one frame.
    void Play(double seconds);
    /// To be called after each step of the player.
    void Look();
    /// To be called at the end of a round, on the road: reports what is left of fights, camps and screens.
    void LookBack();
    void Fault(const std::string& what);

    /// Whether the screen showed at the last look.
    bool Sees(const std::string& screen) const { return _seen.contains("sees " + screen); }
    /// Whether the party travels, and nothing else is going on.
    bool Travels();
    /// Whether the title shows, and no other screen is opening.
    bool IsAtTheTitle();

    /// How often a fighter's turn has begun or ended.
    int Turns() const { return _turns; }
    /// All saves so far. Beside each "7.GAM" stands "7.txt", an account of the game at that time.
    const std::vector<Path>& Saves() const { return _saves; }

private:
    void LookAtScreens();
    void LookAtGoods();
    void LookAtSaves();

    HeadlessGame& _game;
    Record& _record;
    const Path _kept = std::filesystem::absolute("roam-saves");
    IGameFlow& _flow = _game.services.Get<IGameFlow>();
    GameSession& _session = _game.services.Get<GameSession>();
    ScreenNavigator& _navigator = _game.services.Get<ScreenNavigator>();
    IFightInView& _fight = _game.services.Get<IFightInView>();
    Ledger _ledger{_session};
    std::set<std::string> _seen;                // screens that show now, and a fight
    std::string _place;                         // the screen that shows, to tell where deals are made
    bool _isAtGoods = false, _isSilent = false; // whether both held in every frame since the last look
    bool _looksUp = false;
    int _acts = -1, _turns = 0; // `_acts`: whose turn it is
    std::vector<Path> _saves;
    std::vector<std::vector<std::string>> _saving; // accounts of saves that the disk doesn't have yet
    std::filesystem::file_time_type _latestSave = std::filesystem::file_time_type::min();
    Connection _asked;
};

/// Loads each save of a folder as a player would, and prints where the game differs from its account. Returns the
/// number of saves that differ.
int CheckSaves(const Path& folder);

} // namespace Quillmere::Roam
