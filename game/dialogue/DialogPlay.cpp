/*
 * Chooses the words of a step: own words win and skip the substitution, which otherwise fills
 * names into the entry's text.
 */
#include "game/dialogue/DialogPlay.hpp"

#include "game/dialogue/rules/TextVariableResolver.hpp"
#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere {

std::string DialogPlay::Words() const
{
    return OwnWords.empty()
               ? TextVariableResolver::Substitute(Entry->Text, *Slots, Context->NameOf(Context->CurrentActorId))
               : OwnWords;
}

} // namespace Quillmere
