/*
 * Checks how Assets finds, makes and keeps things, using two shelves that are locators and
 * providers at once. A key goes to the locators in order, the first answer names a provider, and
 * that one makes the asset. What goes wrong on the way is expected in the handle and not as an
 * exception from Load.
 */
#include "engine/assets/Assets.hpp"

#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

struct Picture {
    // The name of the shelf that made it, which shows who answered.
    std::string from;
};
struct Song {};

/// A folder of pictures, and of one song that shares its key with one of them.
class Shelf final : public IAssetLocator, public IAssetProvider {
public:
    Shelf(std::string name, std::vector<std::string> keys) : _name(std::move(name)), _keys(std::move(keys)) {}

    std::string_view Name() const override { return _name; }
    std::vector<std::string> Keys() const override { return _keys; }
    std::optional<AssetLocation> Locate(std::string_view key, const TypeInfo* wanted) override
    {
        if (std::ranges::find(_keys, key) == _keys.end())
            return {};
        // The shelf gives its own name as the provider's, so the one that finds a key is also
        // asked to make it.
        return AssetLocation{std::string(key), std::string(key), _name, wanted};
    }
    Asset Provide(const AssetLocation& location) override
    {
        // Two keys stand for bad cases: one whose making throws, and one that is found but yields
        // nothing.
        if (location.id == "broken")
            throw Errors::InvalidData("It is torn.");
        if (location.id == "empty")
            return {};
        if (location.wanted == &TypeOf<Song>())
            return std::make_shared<Song>();
        return std::make_shared<const Picture>(_name);
    }

private:
    std::string _name;
    std::vector<std::string> _keys;
};

Assets TwoShelves()
{
    Assets assets;
    // The order matters: both have a lamp, and "mods" must be asked first.
    for (const auto& shelf :
         {std::make_shared<Shelf>("mods", std::vector<std::string>{"lamp"}),
          std::make_shared<Shelf>("game", std::vector<std::string>{"lamp", "boat", "broken", "empty"})}) {
        assets.locators.push_back(shelf);
        assets.providers.push_back(shelf);
    }
    return assets;
}

TEST(Assets, TheFirstLocatorThatAnswersWins)
{
    const Assets assets = TwoShelves();
    EXPECT_EQ(assets.Load<const Picture>("lamp").Result()->from, "mods");
    EXPECT_EQ(assets.Load<const Picture>("boat").Result()->from, "game");
    EXPECT_TRUE(assets.Load<Song>("boat").Result()); // another type, another thing
    EXPECT_FALSE(assets.Locate("hill"));
}

TEST(Assets, FaultsAreInTheHandle)
{
    Assets assets = TwoShelves();
    const auto errorOf = [&](std::string_view key) { return TextOf(assets.Load<const Picture>(key).Error()); };
    EXPECT_EQ(errorOf("broken"), "It is torn.");
    EXPECT_EQ(errorOf("hill"), "There is no Picture \"hill\".");

    // A provider that gives nothing has not failed: the handle succeeds with a null result.
    const auto empty = assets.Load<const Picture>("empty");
    EXPECT_TRUE(empty.Succeeded());
    EXPECT_FALSE(empty.Result());

    // The last locator stays, so "boat" is still found but nobody is left to make it. The lambda
    // refers to assets and sees the change.
    assets.providers.pop_back();
    EXPECT_EQ(errorOf("boat"), "There is no provider \"game\" for \"boat\".");
}

TEST(Assets, StayAsLongAsAnybodyHasThem)
{
    // The Assets are gone at the end of this line, so only the handles can keep the picture alive.
    auto handle = TwoShelves().Load<const Picture>("lamp");
    auto copy = handle;
    // A weak pointer watches the picture without adding an owner.
    const std::weak_ptr<const Picture> picture = handle.Result();
    handle.Release();
    EXPECT_FALSE(handle.IsValid());
    EXPECT_TRUE(copy.IsValid());
    EXPECT_FALSE(picture.expired());
    copy.Release();
    EXPECT_TRUE(picture.expired());
}

} // namespace
