#include "game/core/start/StartSequence.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/base/Text.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceManagementInitializer.hpp"
#include "game/audio/MidiPlaybackManager.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/ISaveGameDirectoryService.hpp"
#include "game/core/start/StartStates.hpp"

namespace Quillmere {

StartRequest StartRequest::Parse(const std::vector<std::string>& words)
{
    constexpr int mostSlots = 99;
    const auto load = std::ranges::find(words, "-orv-load");
    if (load == words.end())
        return {.State = words.empty() ? "" : words.front()};
    if (words.end() - load < 3 || load[1].empty())
        return {};
    try {
        const int slot = ParseInt(load[2]);
        return slot >= 0 && slot <= mostSlots ? StartRequest{.SaveFolder = load[1], .SaveSlot = slot} : StartRequest();
    } catch (const Errors::Error&) {
        return {};
    }
}

Task<> StartSequence::RunAsync(StartRequest request)
{
    _logger.LogInformation("Using GamePath: {GamePath}", OrvResourceSettings::GamePath());
    ResourceManagementInitializer::InitializeResourceManagement(*_needs.Files);
    co_await _needs.Music->PreloadAsync();
    co_await _needs.Preferences->EnsureLoadedAsync();
    _logger.LogInformation("Initialization complete. Starting game.");
    co_await BeginAsync(std::move(request));
}

Task<> StartSequence::BeginAsync(StartRequest request)
{
    if (request.SaveSlot >= 0) {
        const auto path = _needs.Saves->SlotFullPath(request.SaveFolder, request.SaveSlot);
        if (path && std::filesystem::exists(*path)) {
            _logger.LogInformation("Boot load: {Path}", *path);
            if (co_await _needs.Flow->LoadSave(path->string()))
                co_return;
        } else {
            std::vector<std::string> known;
            for (const SaveDirectoryInfo& folder : _needs.Saves->ListDirectories()) {
                for (const SaveSlotInfo& game : _needs.Saves->ListSlots(folder.Name))
                    known.push_back(fmt::format("{} {}", folder.Name, game.SlotIndex));
            }
            _logger.LogError("Boot load: no save {Folder} {Slot}. Known: {Known}", request.SaveFolder, request.SaveSlot,
                             fmt::format("{}", fmt::join(known, ", ")));
        }
    }
    const StartState* state = StartStates::Find(request.State);
    if (!state && !request.State.empty()) {
        std::vector<std::string> known;
        for (const StartState& each : StartStates::All())
            known.push_back(each.Id);
        _logger.LogWarning("Unknown start entry '{Name}'. Known: {Known}", request.State,
                           fmt::format("{}", fmt::join(known, ", ")));
    }
    co_await (state ? *state : StartStates::All().front()).Run(*_needs.Flow);
}

} // namespace Quillmere
