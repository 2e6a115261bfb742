/*
 * Swaps an underground zone for its map by switching scene roots on and off. Initialize sets the
 * roots and hides the map, Add collects the models, and Show opens the map and lets Refresh reveal
 * those that the party has seen. Refresh can be repeated while the map is open.
 */
#include "game/world/model/scene/DungeonAutomapView.hpp"

#include "game/log/Logger.hpp"
#include "game/world/model/rules/EncounterTables.hpp"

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
    // Things without a model or a number get no placement, so the log doesn't count them as
    // mapped.
    if (model && indexInTile >= 0)
        _placements.push_back({tileX, tileY, indexInTile, model});
}

int DungeonAutomapView::Show(const EncounterVisitTable& seen, int zone)
{
    // Without a map the zone stays visible, or nothing would be left to see.
    if (!_mapRoot)
        return 0;
    SetWorldActive(false);
    _mapRoot->SetActive(true);
    const int shown = Refresh(seen, zone);
    Logger::For<DungeonAutomapView>().LogInformation("Dungeon automap: showing {Shown} of {Mapped} mapped placements.",
                                                     shown, _placements.size());
    return shown;
}

int DungeonAutomapView::Refresh(const EncounterVisitTable& seen, int zone)
{
    int shown = 0;
    for (const auto& [tileX, tileY, index, model] : _placements) {
        const bool isSeen = seen.HasSeen(zone, tileX, tileY, index);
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
}

Connection DungeonAutomapView::ShowZone()
{
    // Only an open map is put aside. Otherwise giving back would open one that nobody had opened.
    if (!_mapRoot || !_mapRoot->IsActive())
        return {};
    const auto show = [this](bool isMap) {
        SetWorldActive(!isMap);
        _mapRoot->SetActive(isMap);
    };
    // The connection calls the same lambda later, so this view has to outlive it.
    show(false);
    return GiveBack([show] { show(true); });
}

void DungeonAutomapView::SetWorldActive(bool isActive)
{
    for (const auto& root : _worldRoots) {
        if (root)
            root->SetActive(isActive);
    }
}

} // namespace Quillmere
