#pragma once

#include "game/core/saves/SaveGameDirectoryService.hpp"

namespace Quillmere {

class GameSession;

/// The listed save that the running game was last saved to or loaded from. None if that is a bookmark (the quick save),
/// or if another program or computer has changed it since.
std::optional<SaveSlotInfo> RunningGame(const std::string& folder, const std::vector<SaveSlotInfo>& games,
                                        const GameSession& running);

/// Decides where "Save" writes, and which name the screen offers. Unless the player chooses or types a game, only the
/// running game's own save is written over. A bookmark is never written over.
class SaveTarget {
public:
    /// Call this whenever the games of a folder are listed. A typed name stays, but a chosen game is forgotten.
    void List(std::string folder, std::vector<SaveSlotInfo> games, const GameSession& running);
    void Choose(const SaveSlotInfo& game);
    void Type(std::string name);

    /// The name for the screen's field: of the game that will be written over, or of a new one.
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
