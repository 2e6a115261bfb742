#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/content/setup/IAndroidSetupPicker.hpp"

namespace Quillmere {

/// Stands in for a phone's file picker: the player picks what a test says.
class ScriptedPicker final : public IAndroidSetupPicker, public OwnsFlows {
public:
    Path staging;
    std::optional<PickResult> folder, files;
    std::vector<Path> copies; // what the phone puts into the staging folder

    Task<std::optional<PickResult>> PickFolderAsync() override { return Pick(folder); }
    Task<std::optional<PickResult>> PickFilesAsync() override { return Pick(files); }
    void ClearStaging() override { std::filesystem::remove_all(staging); }
    void ShareLog() override {}

private:
    Task<std::optional<PickResult>> Pick(std::optional<PickResult> picked)
    {
        co_await NextUpdate(2);
        std::filesystem::remove_all(staging);
        std::filesystem::create_directories(staging);
        for (const Path& file : copies)
            std::filesystem::copy(file, staging / file.filename());
        if (picked)
            picked->StagingDir = staging;
        co_return picked;
    }
};

} // namespace Quillmere
