/*
 * Checks that a control path becomes the name a player knows: the key's own name if the devices
 * give one, else the path split into words.
 */
#include "game/ui/framework/input/KeyName.hpp"
#include "engine/input/Devices.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(KeyName, IsWhatThePlayerReadsOnTheKey)
{
    Devices devices;
    // Key 28 alone has a name here, so "w" falls back to its path.
    devices.keyThatTypes = [](char32_t letter) { return letter == 'z' ? std::optional(28) : std::nullopt; };
    devices.nameOfKey = [](int key) { return key == 28 ? std::string("Z") : std::string(); };
    const std::pair<const char*, const char*> keys[] = {
        {"<Keyboard>/w", "W"},
        {"<Keyboard>/y", "Z"}, // it stands there
        {"<Keyboard>/#(z)", "Z"},
        {"<Mouse>/middleButton", "Middle Button"},
        {"<Keyboard>/noSuchKey", "No Such Key"},
        {"<Joystick>/hat/upLeft", "Hat Up Left"},
        {"", ""},
    };
    for (const auto& [path, name] : keys)
        EXPECT_EQ(KeyName(devices, path), name) << path;
}
