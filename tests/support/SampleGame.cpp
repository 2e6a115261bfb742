#include "tests/support/SampleGame.hpp"

#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "sample/writer/GameFiles.hpp"
#include "tests/support/TestFolder.hpp"

namespace Quillmere {

const Path& SampleGame()
{
    struct Written : TestFolder {
        Written()
        {
            const auto files = Sample::MakeGame(Sample::SampleSources());
            files.WriteTo(game);
            files.WriteExtrasTo(TestSaves::ExtrasOf(game));
        }

        const Path game = *this / "game";
    };
    static const Written folder;
    return folder.game;
}

void BeginSampleGame(GameSession& session)
{
    Stream stream = Stream::Open(SampleGame() / "STARTUP.GAM");
    session.Initialize(std::make_shared<SaveGame>(SaveGameExtractor::Extract("STARTUP.GAM", stream)),
                       GameSessionSource::NewGame);
    session.Containers.SetObjectInfo(
        ResourceProviderFactory::CreateResourceProvider(SampleGame())->GetResource<ObjectInfoSet>("OBJINFO.DAT"));
}

} // namespace Quillmere
