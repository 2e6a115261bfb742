#pragma once

#include "game/dialogue/DialogMusic.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/dialogue/DialogResourceLoader.hpp"
#include "game/dialogue/DialogSubActions.hpp"

namespace Quillmere {

/// Carries out what dialogue entries do, such as healing the party. What can't be done is logged and skipped.
class DialogActions {
public:
    DialogActions(std::shared_ptr<GameSession> session, std::shared_ptr<DialogResourceLoader> resources,
                  std::shared_ptr<DialogMusic> music, DialogSubActions::FindEncounters encounters)
        : _session(std::move(session)), _resources(std::move(resources)), _music(std::move(music)),
          _subActions(_session, std::move(encounters))
    {
    }

    /// Carries out all actions of an entry, sounds included. Returns the value of a SetReturnValueAction among them.
    std::optional<int> ApplyEntry(const DialogEntry& entry, const DialogPlay& play);
    /// Returns false for kinds of actions that this class doesn't handle.
    bool Apply(const DialogActionBase& action, const DialogPlay& play);
    /// Sets the entry's flags once more that are up for a while only. The time that it took may have ended them.
    void RenewTimedFlags(const DialogEntry& entry);

private:
    void Do(const SetTextVariableAction& action, const DialogPlay& play);
    void Do(const GlobalEffectAction& action, const DialogPlay& play);
    void Do(const SetTimerAction& action, const DialogPlay& play);
    void Do(const HealAction& action, const DialogPlay& play);
    void Do(const LearnSpellAction& action, const DialogPlay& play);
    void Do(const GiveItemAction& action, const DialogPlay& play);
    void Do(const TeleportAction& action, const DialogPlay& play);
    void Do(const ApplyConditionAction& action, const DialogPlay& play);
    void Do(const GetPartyAttributeAction& action, const DialogPlay& play);
    void Do(const UseItemAction& action, const DialogPlay& play);
    void Do(const RemoveItemAction& action, const DialogPlay& play);
    void Do(const ChangeAttributeAction& action, const DialogPlay& play);
    void Do(const ChangePartyAction& action, const DialogPlay& play);
    void Do(const SubAction& action, const DialogPlay& play);

    /// The characters whom an action's operand means, by their numbers in PartyMembers.
    std::vector<int> Resolve(int operand, const DialogPlay& play) const;
    bool GiveTo(int character, const GiveItemAction& action);
    void ChangePool(int character, int amount);

    std::shared_ptr<GameSession> _session;
    std::shared_ptr<DialogResourceLoader> _resources;
    std::shared_ptr<DialogMusic> _music;
    DialogSubActions _subActions;
    Logger _logger = Logger::For<DialogActions>();
};

} // namespace Quillmere
