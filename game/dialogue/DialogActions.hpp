#pragma once

#include "game/dialogue/DialogMusic.hpp"
#include "game/dialogue/DialogSubActions.hpp"
#include "game/dialogue/rules/DialogSlotTable.hpp"
#include "game/records/TeleportDestination.hpp"

namespace Quillmere {

/// Carries out what dialogue entries do to the party, such as healing it. What can't be done is logged and skipped.
class DialogActions {
public:
    DialogActions(std::shared_ptr<GameSession> session, std::shared_ptr<DialogMusic> music,
                  DialogSubActions::FindEncounters encounters)
        : _session(std::move(session)), _music(std::move(music)), _subActions(_session, std::move(encounters))
    {
    }

    std::shared_ptr<const TeleportDestinationSet> Teleports; // null until DialogExecutor has loaded them

    /// Carries out all actions of an entry, sounds included. Returns the value of a SetReturnValueAction among them.
    std::optional<int> ApplyEntryGameplayActions(const DialogEntry& entry, const DialogSlotTable& slots);
    /// Returns false for kinds of actions that this class doesn't handle.
    bool Apply(const DialogActionBase& action, const DialogSlotTable& slots);

private:
    void Do(const HealAction& action, const DialogSlotTable& slots);
    void Do(const LearnSpellAction& action, const DialogSlotTable& slots);
    void Do(const GiveItemAction& action, const DialogSlotTable& slots);
    void Do(const TeleportAction& action, const DialogSlotTable& slots);
    void Do(const ApplyConditionAction& action, const DialogSlotTable& slots);
    void Do(const GetPartyAttributeAction& action, const DialogSlotTable& slots);
    void Do(const UseItemAction& action, const DialogSlotTable& slots);
    void Do(const RemoveItemAction& action, const DialogSlotTable& slots);
    void Do(const ChangeAttributeAction& action, const DialogSlotTable& slots);
    void Do(const ChangePartyAction& action, const DialogSlotTable& slots);
    void Do(const SubAction& action, const DialogSlotTable& slots);

    /// The characters whom an action's operand means, by their numbers in PartyMembers.
    std::vector<int> Resolve(int operand, const DialogSlotTable& slots) const;
    bool GiveTo(int character, const GiveItemAction& action);
    void ChangePool(int character, int amount);

    std::shared_ptr<GameSession> _session;
    std::shared_ptr<DialogMusic> _music;
    DialogSubActions _subActions;
    Logger _logger = Logger::For<DialogActions>();
};

} // namespace Quillmere
