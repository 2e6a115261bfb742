#include "game/world/model/scene/DungeonAutomapView.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/rules/EncounterTables.hpp"
#include "game/world/model/rules/ProximityScan.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"

namespace Quillmere {

void DungeonAutomapView::Initialize(Handle<SceneObject> mapRoot, std::vector<Handle<SceneObject>> worldRoots)
{
    _mapRoot = mapRoot;
    _worldRoots = std::move(worldRoots);
    if (_mapRoot)
        _mapRoot->SetActive(false);
}

void DungeonAutomapView::Add(int tileX, int tileY, int indexInTile, Handle<SceneObject> model)
{
    if (model && indexInTile >= 0)
        _placements.push_back({tileX, tileY, indexInTile, model});
}

int DungeonAutomapView::Show(const EncounterVisitTable& seen, int zone)
{
    if (!_mapRoot)
        return 0;
    _seen = &seen;
    _zone = zone;
    SetWorldActive(false);
    _mapRoot->SetActive(true);
    return Uncover();
}

int DungeonAutomapView::Uncover()
{
    int shown = 0;
    for (const auto& [tileX, tileY, index, model] : _placements) {
        const bool isSeen = _seen->HasSeen(_zone, tileX, tileY, index);
        if (model)
            model->SetActive(isSeen);
        shown += isSeen;
    }
    return shown;
}

void DungeonAutomapView::Hide()
{
    if (_mapRoot)
        _mapRoot->SetActive(false);
    SetWorldActive(true);
    for (MeshRenderer* const part : Object().FindAll<MeshRenderer>())
        part->SetEnabled(true);
}

Connection DungeonAutomapView::Lift()
{
    if (!_mapRoot || !_mapRoot->IsActive())
        return {};
    const auto show = [this](bool isMap) {
        SetWorldActive(!isMap);
        _mapRoot->SetActive(isMap);
    };
    show(false);
    return GiveBack([show] { show(true); });
}

/// The party walks on while the map shows, and sees more. Others come and go.
void DungeonAutomapView::LateUpdate()
{
    if (!_mapRoot || !_mapRoot->IsActive())
        return;
    Uncover();
    for (const BillboardSprite* const figure : Object().FindAll<BillboardSprite>()) {
        const bool isSeen = IsKnown(figure->Object().World().place);
        for (MeshRenderer* const part : figure->Object().FindAll<MeshRenderer>())
            part->SetEnabled(isSeen);
    }
}

bool DungeonAutomapView::IsKnown(Vec3 place) const
{
    constexpr float near = ProximityScan::AutomapProximityRange / OrvCoordinateConverter::WorldScale;
    return std::ranges::any_of(_placements, [&](const Placement& there) {
        return there.model && there.model->IsActive() && Length(there.model->World().place - place) < near;
    });
}

void DungeonAutomapView::SetWorldActive(bool isActive)
{
    for (const auto& root : _worldRoots) {
        if (root)
            root->SetActive(isActive);
    }
}

} // namespace Quillmere
