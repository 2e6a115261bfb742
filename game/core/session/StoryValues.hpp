#pragma once

#include <map>
#include <memory>
#include <optional>

namespace Quillmere {

class IPartyAnswers;
struct SessionValues;
struct SaveGameStateData;

/// The story's variables, by number. Low keys are flags; others stand for a value of the game, such as its chapter, or
/// for a question about the party.
///
/// Reading can have effects: some keys draw a random number, and a question about goods sets MarchingParty::EventActor.
/// So read a key only when its value is needed, and keep the order in which keys are read.
class StoryValues {
public:
    StoryValues(SessionValues& game, IPartyAnswers& party);
    ~StoryValues();

    /// Takes the values of this save, or none when it is null. Forgets what was set before, except the creature type.
    /// Also clears what dialogues have left in SessionValues.
    void Load(std::shared_ptr<const SaveGameStateData>);

    std::optional<int> GetGlobalValue(int key);
    void SetGlobalValue(int key, int value);
    void SetGlobalFlag(int key, bool set) { SetGlobalValue(key, set ? 1 : 0); }
    /// Clears the flags that belong to one chapter only.
    void ClearChapterGlobals();
    /// Who speaks for the party in a chapter, if he travels with it.
    static int SpeakerOf(int chapter);
    /// All values set since the game was loaded, for the next save.
    const std::map<int, int>& DirtyGlobalFlags() const { return _written; }

    // The things and persons that dialogues name. They come from the save until they are set.
    int DialogKeyObjectId() const;
    int DialogSecondaryActorId() const;
    int DialogTertiaryActorId() const;
    int DialogCreatureType() const;
    void SetDialogKeyObjectId(int id) { _keyObject = id; }
    void SetDialogSecondaryActorId(int id) { _secondaryActor = id; }
    void SetDialogTertiaryActorId(int id) { _tertiaryActor = id; }
    void SetDialogCreatureType(int type) { _creatureType = type; }

private:
    /// The answer for keys that stand for a value of the game; none for flags.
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
