#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class IBookScreens;
class ICutscenePresenter;
class IResourceProviderService;

/// Shows all books of the player's game folder, one after the other.
class BookTestState final : public OwnsFlows {
public:
    explicit BookTestState(std::shared_ptr<IBookScreens> books) : _books(std::move(books)) {}

    Task<> RunAsync();
    std::vector<std::string> GetAllBokFiles() const;

private:
    const std::shared_ptr<IBookScreens> _books;
    const Logger _logger = Logger::For<BookTestState>();
};

/// Plays a cut-scene, and keeps its last picture.
class PlayCutsceneState final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<ICutscenePresenter> Cutscenes;
        std::shared_ptr<IResourceProviderService> Resources;
    };
    explicit PlayCutsceneState(Needs needs) : _needs(std::move(needs)) {}

    /// `tags` name the scripts to play; without tags, the first one plays. Ends only when there is no such scene.
    Task<> RunAsync(std::string scene = "C21", std::vector<std::string> tags = {});

private:
    const Needs _needs;
    const Logger _logger = Logger::For<PlayCutsceneState>();
};

/// Plays two scripts over and over.
class TestCutsceneState final : public OwnsFlows {
public:
    explicit TestCutsceneState(std::shared_ptr<ICutscenePresenter> cutscenes) : _cutscenes(std::move(cutscenes)) {}

    Task<> RunAsync();

private:
    const std::shared_ptr<ICutscenePresenter> _cutscenes;
    const Logger _logger = Logger::For<TestCutsceneState>();
};

} // namespace Quillmere
