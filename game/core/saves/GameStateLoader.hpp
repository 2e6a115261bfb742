/*
 * Declares the loader that joins a resource provider, the session and the chapter setup behind the
 * four public load functions. It shares ownership of all three, so they live at least as long as
 * it does.
 */
#pragma once

#include "game/assets/IResourceProviderService.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

// Naming these types is enough here: the header uses them only through pointers and shared_ptr,
// which can be declared and destroyed without the full type.
class IChapterSetup;
struct SaveGame;

/// Changes the running game only after everything for the new one has been loaded and checked.
class GameStateLoader final : public IGameStateLoader {
public:
    // Takes the pointers as they are, without a check for null.
    GameStateLoader(std::shared_ptr<IResourceProviderService> resources, std::shared_ptr<GameSession> session,
                    std::shared_ptr<IChapterSetup> chapters)
        : _resources(std::move(resources)), _session(std::move(session)), _chapters(std::move(chapters))
    {
    }

    bool LoadNewGame() override;
    bool ApplyChapterStart(int chapterNumber) override;
    bool LoadFromSave(const std::string& saveGameAddressableKey) override;
    bool LoadFromFile(const std::string& filePath) override;

private:
    using SavePtr = std::shared_ptr<const SaveGame>;

    bool LoadByKey(const std::string& key, GameSessionSource source);
    bool Hydrate(SavePtr save, const std::string& name, GameSessionSource source);
    std::shared_ptr<const ChapterStartData> LoadChapterStart(int chapterNumber);
    bool Validate(const SaveGame* save, const std::string& name, GameSessionSource source) const;
    void SetUpChapter(int chapterNumber);

    std::shared_ptr<IResourceProviderService> _resources;
    std::shared_ptr<GameSession> _session;
    std::shared_ptr<IChapterSetup> _chapters;
    Logger _logger = Logger::For<GameStateLoader>();
};

} // namespace Quillmere
