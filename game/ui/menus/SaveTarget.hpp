#pragma once

#include "game/core/saves/SaveGameDirectoryService.hpp"

namespace Quillmere {

class GameSession;

/// Where the running game was last saved, unless another computer has played on in it since.
std::optional<SaveSlotInfo> RunningGame(const std::string& folder, const std::vector<SaveSlotInfo>& games,
                                        const GameSession& running);

/// Where "Save" writes, and which name the screen offers. Without being chosen or typed, only the running game is
/// written over; else a name is offered that no listed game has. A bookmark is never written over.
class SaveTarget {
public:
    /// Call this whenever the games of a folder are listed. Of what was meant before only a typed name stays.
    void List(std::string folder, std::vector<SaveSlotInfo> games, const GameSession& running);
    void Choose(const SaveSlotInfo& game);
    void Type(std::string name);

    /// The name in the field: of the game that is meant, or of a new one.
    std::string Name() const { return _isTyped ? _typed : _meant ? _meant->DisplayName : _offered; }
    struct Place {
        int Slot = -1; // -1 for a new game
        std::string Name;

        bool operator==(const Place&) const = default;
    };
    /// Where to write in a folder that holds these games.
    Place In(const std::vector<SaveSlotInfo>& games) const;
    /// Which of the listed games is written over; -1 for none.
    int Slot() const { return In(_listed).Slot; }

private:
    std::string _folder;
    std::vector<SaveSlotInfo> _listed;
    std::optional<SaveSlotInfo> _meant;
    std::string _offered, _typed;
    bool _isTyped = false;
};

} // namespace Quillmere
