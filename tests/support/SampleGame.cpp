/*
 * Writes the made-up game to a folder on first use and sets up sessions from it. The folder, the
 * save and the object info are static, so later calls in the process share them and must leave
 * them unchanged.
 */
#include "tests/support/SampleGame.hpp"

#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "sample/world/Place.hpp"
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
            // The extras go where TestSaves looks for those of this game, which is also where
            // SampleSave finds its files.
            files.WriteExtrasTo(TestSaves::ExtrasOf(game));
        }

        // As a member it is set before the constructor's body runs, which writes to it.
        const Path game = *this / "game";
    };
    static const Written folder;
    return folder.game;
}

Path SampleSave(int number)
{
    // Numbers are padded to two digits: 3 gives SAVE03.GAM.
    return TestSaves::ExtrasOf(SampleGame()) / fmt::format("TestSaves/SAVE{:02}.GAM", number);
}

void BeginSampleGame(GameSession& session)
{
    static const auto save = [] {
        Stream stream = Stream::Open(SampleSave());
        return SaveGameExtractor::ExtractShared("", stream);
    }();
    static const std::shared_ptr<const ObjectInfoSet> objects =
        ResourceProviderFactory::CreateResourceProvider(SampleGame())->GetResource<ObjectInfoSet>("OBJINFO.DAT");
    // The object info goes in first, so it is there when Initialize takes in the save.
    session.Containers.SetObjectInfo(objects);
    session.Initialize(save, GameSessionSource::NewGame);
}

void StandAt(GameSession& session, std::string_view place)
{
    const auto at = Sample::Place::Parse(place, "test");
    // Both zone fields get the same number, which must fit in 8 bits.
    session.Place.CurrentZone = session.Place.EnteredZone = static_cast<std::uint8_t>(at.zone);
    session.Place.PositionX = at.X();
    session.Place.PositionY = at.Y();
}

} // namespace Quillmere
