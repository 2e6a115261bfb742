#pragma once

#include <map>
#include <memory>
#include <optional>

namespace Quillmere {

class IPartyAnswers;
struct SessionValues;
struct SaveGameStateData;

/// The story's memory: numbers by key. Low keys are flags, others are fields of the game or questions about it.
///
/// What was written answers first, for the rest of the game, then the game itself, then the save as it was loaded.
/// Reading is not free of effects: a question about goods names an actor, and some keys draw a number. So never read
/// more often than the rules say, nor in another order.
class StoryValues {
public:
    StoryValues(SessionValues& game, IPartyAnswers& party);
    ~StoryValues();

    /// Forgets what was written, and what one event left for the next. Null when there is no game.
    void Load(std::shared_ptr<const SaveGameStateData>);

    /// None for a key without an answer.
    std::optional<int> GetGlobalValue(int key);
    void SetGlobalValue(int key, int value);
    void SetGlobalFlag(int key, bool set) { SetGlobalValue(key, set ? 1 : 0); }
    /// Clears the flags that belong to one chapter only.
    void ClearChapterGlobals();
    /// What was written, for the next save.
    const std::map<int, int>& DirtyGlobalFlags() const { return _written; }

    // Whom and what a dialogue speaks of: as the save has it, until it is set.
    int DialogKeyObjectId() const;
    int DialogSecondaryActorId() const;
    int DialogTertiaryActorId() const;
    int DialogCreatureType() const;
    void SetDialogKeyObjectId(int id) { _keyObject = id; }
    void SetDialogSecondaryActorId(int id) { _secondaryActor = id; }
    void SetDialogTertiaryActorId(int id) { _tertiaryActor = id; }
    void SetDialogCreatureType(int type) { _creatureType = type; }

private:
    /// What the game answers now, before the save is asked.
    std::optional<int> Computed(int key);
    int Speaker() const;

    SessionValues& _game;
    IPartyAnswers& _party;
    std::shared_ptr<const SaveGameStateData> _save;
    std::map<int, int> _written;
    std::optional<int> _keyObject;
    std::optional<int> _secondaryActor;
    std::optional<int> _tertiaryActor;
    std::optional<int> _creatureType; // stays when another game is loaded
};

} // namespace Quillmere
