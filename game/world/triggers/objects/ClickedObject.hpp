#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "game/world/triggers/IWorldInteractionHandler.hpp"

namespace Quillmere {

struct SaveGameContainerData;
struct SaveGameContainerEncounterData;
struct SaveGameContainerLockData;
enum class SaveGameContainerType : std::uint8_t;

/// A clicked thing, its place, and its record in the save.
struct ClickedObject {
    Handle<WorldEntity> Thing;
    WorldEntityType Kind{};
    int X = 0; // world units
    int Y = 0;
    const SaveGameContainerData* Record = nullptr; // valid until another game is loaded

    // From the record; 0 without one
    int Message() const;
    int Flags() const;
    int LockValue() const;
    /// None without a record.
    std::optional<SaveGameContainerType> ContainerType() const;
    /// None without a lock or a trap.
    std::optional<SaveGameContainerLockData> Lock() const;
    /// Null when the record has no such part.
    const SaveGameContainerEncounterData* Story() const;
    bool HasTrigger() const;
};

/// The base of all classes that answer a click on a thing in the world.
class ObjectHandler : public IWorldInteractionHandler, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<IHotspotService> Triggers;
    };
    explicit ObjectHandler(Needs needs)
        : _session(std::move(needs.Session)), _sounds(needs.Sounds), _triggers(needs.Triggers), _dialogs(needs.Dialogs)
    {
    }

    Task<> HandleAsync(Handle<WorldEntity> thing, bool isPrimary) final;

protected:
    virtual Task<> AnswerAsync(ClickedObject object, bool isPrimary) = 0;

    void PlayClick() const;
    // These throw Cancelled when the party leaves the zone
    Task<int> Say(int dialog) const;
    Task<bool> Ask(int dialog) const;
    /// Pass this token to all other waits. It fires when the party leaves the zone: thing and record are gone then.
    const CancelToken& Left() const { return _left; }
    int Flag(int key) const { return _session->Story.GetGlobalValue(key).value_or(0); }
    bool IsOnPartysTile(const ClickedObject& object) const;
    /// The container at the object's place. Null when there is none in this chapter.
    RuntimeContainerPtr GoodsOf(const ClickedObject& object) const;

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<IMenuSoundService> _sounds;
    const std::shared_ptr<IHotspotService> _triggers;

private:
    const std::shared_ptr<IDialogManager> _dialogs;
    CancelToken _left;
};

} // namespace Quillmere
