#pragma once

#include "game/dialogue/DialogMusic.hpp"
#include "game/dialogue/DialogSubActions.hpp"
#include "game/dialogue/rules/DialogSlotTable.hpp"
#include "game/records/TeleportDestination.hpp"

namespace Quillmere {

/// What entries do to the party: they heal and hurt, give and take, teach, and send it elsewhere. What can't be done
/// leaves a line in the log, and the rest goes on.
class DialogActions {
public:
    DialogActions(std::shared_ptr<GameSession> session, std::shared_ptr<DialogMusic> music,
                  DialogSubActions::FindEncounters encounters)
        : _session(std::move(session)), _music(std::move(music)), _subActions(_session, std::move(encounters))
    {
    }

    std::shared_ptr<const TeleportDestinationSet> Teleports; // null until it is loaded

    /// Does all that an entry does, with its sounds. Gives the dialogue's own answer, if the entry sets one.
    std::optional<int> ApplyEntryGameplayActions(const DialogEntry& entry, const DialogSlotTable& slots);
    /// False for an action that does nothing to the party.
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

    /// The characters that an operand means.
    std::vector<int> Resolve(int operand, const DialogSlotTable& slots) const;
    bool GiveTo(int character, const GiveItemAction& action);
    void ChangePool(int character, int amount);

    std::shared_ptr<GameSession> _session;
    std::shared_ptr<DialogMusic> _music;
    DialogSubActions _subActions;
    Logger _logger = Logger::For<DialogActions>();
};

} // namespace Quillmere
