#pragma once

#include "engine/services/EntryPoints.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/content/names/SemVersion.hpp"
#include "game/core/IUpdateCheck.hpp"

namespace Quillmere {

class WebClient;

class UpdateCheck final : public IUpdateCheck, public ITick, public OwnsFlows {
public:
    /// `running` is this program's version. Without it, or without an address, no server is asked.
    UpdateCheck(std::string address, std::optional<SemVersion> running);
    ~UpdateCheck() override;

    Task<std::optional<std::string>> NewerReleaseAsync() override;
    void OpenDownload() override;
    void Tick() override;

private:
    Task<std::optional<std::string>> FetchAsync();

    const std::string _address;
    const std::optional<SemVersion> _running;
    const std::unique_ptr<WebClient> _web;
    std::optional<Task<std::optional<std::string>>> _answer;
};

} // namespace Quillmere
