#include "game/core/saves/SaveGameService.hpp"

#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/records/rules/FullMap.hpp"
#include "game/records/world/ZoneFiles.hpp"

namespace Quillmere {

Task<bool> SaveGameService::SaveAsync(std::string directoryName, int slotIndex, std::string saveName)
{
    if (!_session->IsActive() || !_session->HasBackingBody()) {
        _logger.LogError("SaveAsync: no active session / no backing body; cannot save.");
        co_return false;
    }
    try {
        co_await PlaceMapMarker();
        _session->SnapshotEncounterActors.Raise();
        co_return Write(directoryName, slotIndex, saveName);
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "SaveAsync failed for {Dir}/slot {Slot}.", directoryName, slotIndex);
        co_return false;
    }
}

Task<> SaveGameService::PlaceMapMarker()
{
    const std::string tilesOfZone = fmt::format("Z{:02}REF.DAT", _session->State.CurrentZone);
    const auto map = co_await _resources->LoadAssetAsync<const FullMapPositions>("FMAP_XY.DAT");
    const auto tiles = co_await _resources->LoadAssetAsync<const ZoneRef>(tilesOfZone);
    if (map && tiles)
        _session->PlaceMapMarker(*map, *tiles);
}

bool SaveGameService::Write(const std::string& directoryName, int slotIndex, const std::string& saveName)
{
    const auto save = SaveGameWriter::Write(*_session, saveName);
    const auto path = _saves->SlotFullPath(directoryName, slotIndex);
    if (!path || !_saves->WriteSlot(*path, save.Bytes)) {
        _logger.LogError("SaveAsync: write failed for {Dir}/slot {Slot}.", directoryName, slotIndex);
        return false;
    }
    _session->SetSaveLocation(directoryName, slotIndex);
    _logger.LogInformation("Saved '{Name}' -> {Path}. Coverage: {Authored}/{Total} bytes authored ({Pct:0.00}%), "
                           "{Pass} passthrough.",
                           saveName, path->string(), save.Coverage.AuthoredBytes, save.Coverage.TotalBodyBytes,
                           save.Coverage.PercentAuthored(), save.Coverage.PassthroughBytes());
    return true;
}

} // namespace Quillmere
