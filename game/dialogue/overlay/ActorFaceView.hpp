#pragma once

#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/dialogue/rules/ActorFaceCache.hpp"

namespace Quillmere {

class IResourceCache;

/// Portraits of the people of the old game, by the numbers of actors: 1 to 6 are the party's.
namespace ActorFaceView {

constexpr bool HasFace(int actorNumber)
{
    return actorNumber >= 1 && ActorFaceCache::HasFace(actorNumber);
}

struct Portrait {
    int ActorNumber = 0;
    bool IsAlternate = false; // the one for the character sheet
    std::string HostPalette;  // of the screen around it: "INVENTOR.PAL"
};
/// "ACT007.BMP#0".
std::string KeyOf(const Portrait&);

/// Makes a portrait the picture of an element, at its own size. False when there is none: the element is left empty.
Task<bool> ApplyAsync(Ui::ElementPtr host, Portrait portrait, std::shared_ptr<IResourceCache> pictures);

} // namespace ActorFaceView

} // namespace Quillmere
