/*
 * Runs UpdateCheck against a small local server and compares the release it reports, and the
 * number of requests it makes, with a table of answers.
 */
#include "game/core/UpdateCheck.hpp"

#include "game/options/GameOptions.hpp"
#include "tests/support/SmallServer.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(UpdateCheck, AsksOnceARunAndOnlyWhenItMay)
{
    // A row that names no newer release expects none. Versions compare by number and not as text:
    // 1.10.0 is newer than 1.2.0, because 10 is more than 2.
    const struct {
        const char* what;
        std::string body;
        std::optional<std::string> newer;
        int requests = 1;
        const char* running = "1.2.0";
        bool mayAsk = true;
    } cases[] = {
        {"a newer one", " v1.10.0\n", "1.10.0"},
        {"the same", "1.2.0"},
        {"an older one", "1.1.9"},
        {"nonsense", "<html>Sign in to this network</html>"},
        {"more than a number", std::string(2000, '1')},
        {"a developer's own", "1.10.0", {}, 0, ""},
        {"a player who doesn't want to know", "1.10.0", {}, 0, "1.2.0", false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        TestLoop game;
        GameOptions::CheckForUpdates.Set(c.mayAsk);
        const SmallServer server({{"/latest.txt", SmallServer::Answer("200 OK", "\r\n" + c.body)}});
        const auto check =
            std::make_shared<UpdateCheck>(server.Address("/latest.txt"), SemVersion::TryParse(c.running));
        // The second round must give the same answer without a second request.
        for (int time = 0; time < 2; time++) {
            const auto answer = check->NewerReleaseAsync();
            // The answer comes over a real connection, so the loop ticks the check and sleeps a
            // millisecond to give the server time.
            while (!answer.IsDone()) {
                check->Tick();
                game.Frames(1);
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
            EXPECT_EQ(answer.Result(), c.newer);
        }
        EXPECT_EQ(server.Requests(), c.requests);
    }
    [[maybe_unused]] const TestLoop game;
    // Without an address the answer is there at once, with no tick needed.
    const auto nowhere = std::make_shared<UpdateCheck>("", SemVersion::TryParse("1.2.0"));
    EXPECT_FALSE(nowhere->NewerReleaseAsync().Result());
}
