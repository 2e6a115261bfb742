#pragma once

#include "engine/ui/ElementPtr.hpp"
#include "game/dialogue/rules/ActorFaceCache.hpp"

namespace Quillmere {

class IResourceProviderService;

/// Portraits by the number of the actor: 1 to 6 are the party's members.
namespace ActorFaceView {

constexpr bool HasFace(int actorNumber)
{
    return actorNumber >= 1 && ActorFaceCache::HasFace(actorNumber);
}

struct Portrait {
    int ActorNumber = 0;
    bool IsAlternate = false; // the portrait for the character sheet
    std::string HostPalette;  // palette of the screen that shows the portrait: "INVENTOR.PAL"
};
/// The key of the portrait's picture: "ACT007.BMP#0@INVENTOR.PAL".
std::string KeyOf(const Portrait&);

/// Gives `host` the portrait and its size. Returns false when there is none, and leaves `host` empty.
bool Apply(const Ui::ElementPtr& host, const Portrait& portrait,
           const std::shared_ptr<IResourceProviderService>& pictures);

} // namespace ActorFaceView

} // namespace Quillmere
