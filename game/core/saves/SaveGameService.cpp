/*
 * Saves the running game by building the complete file in memory and handing it to a worker that
 * puts it on disk. The map marker and the encounter actors are brought up to date first, because
 * the writer takes what it needs from the session. After a successful write the session remembers
 * the place, either as its bookmark or as its save location. The writes form a chain in which each
 * job waits for the one before it.
 */
#include "game/core/saves/SaveGameService.hpp"

#include "engine/tasks/OnWorker.hpp"
#include "game/core/saves/BookmarkSave.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/ThisGame.hpp"
#include "game/records/rules/FullMap.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"

namespace Quillmere {

/// Whether lists of saves would show this save.
static bool IsListed(int slot, std::span<const std::byte> file)
{
    // The slot number must survive the way into a file name and back, and the finished bytes must
    // hold a name in their header. Checking the bytes and not the player's text also catches names
    // that encoding or cutting leaves blank.
    Stream stream = Stream::Over(file);
    return BookmarkSave::ParseSlot(BookmarkSave::FileNameForSlot(slot)) == slot &&
           SaveGameExtractor::ReadHeader(stream).HasName();
}

Task<bool> SaveGameService::SaveAsync(std::string directoryName, int slotIndex, std::string saveName)
{
    if (!_session->IsActive() || !_session->HasBackingBody()) {
        _logger.LogError("SaveAsync: no active session / no backing body; cannot save.");
        co_return false;
    }
    // Taken before anything is awaited, so that it can tell after the write whether this game has
    // ended in the meantime.
    const ThisGame game(*_session);
    try {
        const std::string tilesOfZone = fmt::format("Z{:02}REF.DAT", _session->Place.CurrentZone);
        const auto map = _resources->Load<const FullMapPositions>("FMAP_XY.DAT");
        const auto tiles = _resources->Load<const ZoneRef>(tilesOfZone);
        if (_session->PartyIsDown()) {
            _logger.LogError(
                "SaveAsync: nobody is left standing, and such a game can't go on; {Dir}/slot {Slot} stays.",
                directoryName, slotIndex);
            co_return false;
        }
        // If either table is null, the marker keeps its last place and the save goes on.
        if (map && tiles)
            _session->PlaceMapMarker(*map, *tiles);
        _session->SnapshotEncounterActors.Raise();
        // The bytes are complete before the first wait, so whatever the game changes during the
        // write doesn't reach this file.
        SaveGameWriter::SaveGameWriteResult save = SaveGameWriter::Write(*_session, saveName);
        const auto path = _saves->SlotFullPath(directoryName, slotIndex);
        // The order matters: a bad folder name or an unlisted save stops here before the disk is
        // touched, and `IsListed` reads the bytes before they are moved away. Later lines use only
        // the coverage.
        if (!path || !IsListed(slotIndex, save.Bytes) || !co_await Write(*path, std::move(save.Bytes))) {
            _logger.LogError("SaveAsync: write failed for {Dir}/slot {Slot}.", directoryName, slotIndex);
            co_return false;
        }
        const auto writtenAt = BookmarkSave::WrittenAt(*path);
        // If the game ended during the write, the file still counts as saved, but the session must
        // not be given the old game's location.
        if (!game.IsOver() && slotIndex == BookmarkSave::Slot)
            _session->Bookmark = {directoryName, slotIndex, writtenAt};
        else if (!game.IsOver())
            _session->SetSaveLocation(directoryName, slotIndex, writtenAt);
        _logger.LogInformation("Saved '{Name}' -> {Path}. Coverage: {Authored}/{Total} bytes authored ({Pct:0.00}%), "
                               "{Pass} passthrough.",
                               saveName, path->string(), save.Coverage.AuthoredBytes, save.Coverage.TotalBodyBytes,
                               save.Coverage.PercentAuthored(), save.Coverage.PassthroughBytes());
        co_return true;
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "SaveAsync failed for {Dir}/slot {Slot}.", directoryName, slotIndex);
        co_return false;
    }
}

Task<bool> SaveGameService::Write(Path path, Data bytes)
{
    // The new future takes its place in `_lastWrite` before the job starts, so a save requested
    // meanwhile finds it and waits. With saves A, B and C, B waits for A and C waits for B.
    const auto end = std::make_shared<std::promise<void>>();
    const auto before = std::exchange(_lastWrite, end->get_future().share());
    // The job asks no stop token: a save that has begun is written, also when the program ends.
    co_return co_await OnWorker([=, saves = _saves, bytes = std::move(bytes)](const std::stop_token&) {
        // The first write has no predecessor, and its default-made future is not valid to wait on.
        if (before.valid())
            before.wait();
        const bool isWritten = saves->WriteSlot(path, bytes);
        // Reached also when `WriteSlot` returns false, so a failed save doesn't hold up the next
        // one.
        end->set_value();
        return isWritten;
    });
}

} // namespace Quillmere
