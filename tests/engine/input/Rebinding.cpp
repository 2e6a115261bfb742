/*
 * Plays several runs of a program that share a settings file: the first stores the path of a
 * rebound key, and the later ones must go by it from their start.
 */
#include "engine/input/InputAction.hpp"
#include "engine/platform/PreferenceStore.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

/// One run of the program: the action has what the player chose before.
struct Program {
    // The body runs once all members exist, so forward can take the override before its first
    // Update.
    explicit Program(const Path& file) : preferences(file)
    {
        if (auto path = preferences.Text("input binding forward"))
            forward.Override(0, *path);
    }

    bool GoesForwardWith(int key)
    {
        devices.Feed({.kind = DeviceEvent::Key, .index = key, .down = true});
        devices.BeginFrame();
        forward.Update();
        return forward.WentDown();
    }

    PreferenceStore preferences;
    Devices devices;
    // Must stay below devices, which it is built from.
    InputAction forward{devices, {"<Keyboard>/w"}};
};

TEST(InputAction, ANewKeyIsKeptOverARestart)
{
    constexpr int w = 26;
    constexpr int e = 8;
    const TestFolder folder;
    const Path file = folder / "options.json";
    {
        Program first(file);
        EXPECT_TRUE(first.GoesForwardWith(w));
        first.forward.Override(0, "<Keyboard>/e");
        first.preferences.Set("input binding forward", first.forward.Path(0));
        first.preferences.Flush();
    }
    EXPECT_FALSE(Program(file).GoesForwardWith(w));
    EXPECT_TRUE(Program(file).GoesForwardWith(e));
}
