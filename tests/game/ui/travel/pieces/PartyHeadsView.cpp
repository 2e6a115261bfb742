/*
 * Checks that a head keeps its number and its party member when a screen lacks the place of the
 * head before it.
 */
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

/// A mod's screen may leave out the first one.
TEST(PartyHeads, StayInTheirPlacesWhereOneIsMissing)
{
    HeadlessGame game;
    auto& session = game.services.Get<GameSession>();
    BeginSampleGame(session);
    const auto screen = std::make_shared<Ui::Element>();
    for (const char* const place : {"hotspot_3", "hotspot_4"})
        screen->Add(std::make_shared<Ui::Element>(place));
    const Connection heads = game.services.Get<TravelPieces>().ShowHeads(screen, 2);
    const auto second = std::dynamic_pointer_cast<ArchiveImage>(screen->Find("partyhead_1"));
    ASSERT_TRUE(second);
    // The picture's number is the character in second position of the marching order, so the
    // expected address follows the sample party and isn't fixed here.
    EXPECT_EQ(second->Address(), fmt::format("HEADS.BMX#{}", session.Marching.ActivePartyIndices[1]));
}
