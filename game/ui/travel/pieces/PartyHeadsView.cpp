/*
 * Puts three portrait images into a template's buttons and gives each one the picture of the party
 * member in that place. The constructor creates the images, subscribes to changes of the party and
 * then renders once itself, since the signal tells only of later changes. After that Render()
 * merely changes addresses, so the same elements stay on the screen until the destructor removes
 * them.
 */
#include "game/ui/travel/pieces/PartyHeadsView.hpp"

#include "engine/ui/Inert.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/ui/framework/ArchiveImage.hpp"

namespace Quillmere {

constexpr int Places = 3;

PartyHeadsView::PartyHeadsView(std::shared_ptr<GameSession> session,
                               std::shared_ptr<IResourceProviderService> resources, const Ui::ElementPtr& documentRoot,
                               int firstActionId)
    : _session(std::move(session)), _resources(std::move(resources))
{
    for (int i = 0; i < Places; i++) {
        const auto head = Ui::Inert<ArchiveImage>(_resources, "", ArchiveImage::Size::Own);
        head->SetName(fmt::format("partyhead_{}", i));
        head->SetClass("party-head");
        head->Style().BackgroundSize(Ui::Unset).BackgroundPosition(Ui::Unset);
        // Kept even if its button is missing, so that an index in _heads is still the place in the
        // party.
        _heads.push_back(head);
        if (const Ui::ElementPtr place = documentRoot->Find(fmt::format("hotspot_{}", firstActionId + i)))
            place->Add(head);
        else
            Log("").Write(LogLevel::Warning, fmt::format("PartyHeadsView: REQ hotspot_{} not found; slot {} skipped.",
                                                         firstActionId + i, i));
    }
    _changed = _session->Party.PartyCompositionChanged.Connect([this] { Render(); });
    Render();
}

PartyHeadsView::~PartyHeadsView()
{
    for (const auto& head : _heads)
        head->Remove();
}

void PartyHeadsView::Render()
{
    constexpr std::size_t nobody = 6;
    const auto& party = _session->Marching.ActivePartyIndices;
    for (std::size_t i = 0; i < _heads.size(); i++) {
        // Places past the party's end get picture 6: members 4 and 1 alone give HEADS.BMX#4,
        // HEADS.BMX#1 and HEADS.BMX#6.
        const std::size_t who = i < party.size() ? party[i] : nobody;
        const std::string address = fmt::format("HEADS.BMX#{}", who);
        _heads[i]->WhenMissing = fmt::format("PartyHeadsView: {} not found; slot {} hidden.", address, i);
        _heads[i]->SetAddress(address);
    }
}

} // namespace Quillmere
