#include "tests/support/SampleGame.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/SaveGameExtractor.hpp"
#include "sample/writer/GameFiles.hpp"
#include "tests/support/TestFolder.hpp"

namespace Quillmere {

const Path& SampleGame()
{
    struct Written : TestFolder {
        Written() { Sample::MakeGame(Sample::SampleSources()).WriteTo(*this); }
    };
    static const Written folder;
    return folder;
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
