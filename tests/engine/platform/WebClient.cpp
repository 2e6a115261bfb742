/*
 * Fetches from a small server of its own and checks that a body comes back whole or the answer
 * throws. Get only starts a request; Poll, called in the Input phase of each frame, has to carry
 * it on, so resultOf runs frames until the answer is done.
 */
#include "engine/platform/WebClient.hpp"

#include "tests/support/SmallServer.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>
#include <thread>

using namespace Quillmere;
using namespace std::chrono_literals;

TEST(WebClient, GivesTheBodyOrFails)
{
    const SmallServer server({
        {"/latest.txt", SmallServer::Answer("200 OK", "\r\n1.2.3")},
        {"/moved", SmallServer::Answer("302 Found", "Location: /latest.txt\r\n\r\n")},
        {"/round", SmallServer::Answer("302 Found", "Location: /round\r\n\r\n")},
        {"/away", SmallServer::Answer("302 Found", "Location: file:///etc/passwd\r\n\r\n")},
        {"/gone", SmallServer::Answer("404 Not Found", "\r\nno")},
        {"/long", SmallServer::Answer("200 OK", "\r\n" + std::string(101, 'x'))},
    });
    TestLoop game;
    WebClient web;
    const auto polled = FrameLoop::Current().Each(FramePhase::Input, [&] { web.Poll(); });
    const auto resultOf = [&](const std::string& address) -> std::string {
        const std::chrono::milliseconds limit = address.ends_with("/stalls") ? 300ms : 60s;
        const auto answer = web.Get(address, limit, 100);
        while (!answer.IsDone()) {
            game.Frames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        try {
            return answer.Result();
        } catch (const Errors::InputOutput& error) {
            return "failed";
        }
    };
    EXPECT_EQ(resultOf(server.Address("/latest.txt")), "1.2.3");
    EXPECT_EQ(resultOf(server.Address("/moved")), "1.2.3");
    // One leads to itself for ever, one leads away to a local file, one is a 404, one is a byte
    // over the limit of 100, and one runs out of its 300 ms.
    for (const char* path : {"/round", "/away", "/gone", "/long", "/stalls"})
        EXPECT_EQ(resultOf(server.Address(path)), "failed") << path;
    EXPECT_EQ(resultOf("file:///etc/passwd"), "failed");
}
