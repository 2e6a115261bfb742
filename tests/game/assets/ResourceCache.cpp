/*
 * Tests that the cache makes a thing once for each key and type, shares a load that is still
 * running, and doesn't hold on to a failure. The shelf stands behind the assets as both locator
 * and provider, and its counter tells a cached answer from a new one.
 */
#include "game/assets/ResourceCache.hpp"

#include "engine/base/Errors.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
/// Has a number and a text under each key that begins with "a", and counts how often it makes one.
struct Shelf final : IAssetLocator, IAssetProvider {
    std::string_view Name() const override { return "Shelf"; }
    std::optional<AssetLocation> Locate(std::string_view key, const TypeInfo* wanted) override
    {
        if (!key.starts_with('a'))
            return {};
        // The wanted type travels with the location, because Provide decides by it what to make
        // and reads it without a check.
        return AssetLocation{std::string(key), std::string(key), "Shelf", wanted};
    }
    Asset Provide(const AssetLocation& location) override
    {
        // Counted before the failure below, so attempts that throw count too.
        ++made;
        if (isBroken)
            throw Errors::InvalidData("It is torn.");
        if (*location.wanted == TypeOf<int>())
            return std::make_shared<int>(made);
        return std::make_shared<std::string>(location.key);
    }

    int made = 0;
    bool isBroken = false;
};

// The members are built in this order: the assets need the shelf, and the cache needs the assets.
class Cache : public testing::Test, public TestLoop {
protected:
    const std::shared_ptr<Shelf> shelf = std::make_shared<Shelf>();
    Assets assets{.locators = {shelf}, .providers = {shelf}};
    ResourceCache cache{assets};
};
} // namespace

TEST_F(Cache, MakesEachThingOnceForEachType)
{
    const auto number = Finish(cache.GetOrLoadAsync<int>("apple"));
    EXPECT_EQ(*Finish(cache.GetOrLoadAsync<std::string>("apple")), "apple");
    EXPECT_EQ(Finish(cache.GetOrLoadAsync<int>("apple")), number);
    // One int and one string; the third request made nothing.
    EXPECT_EQ(shelf->made, 2);
}

TEST_F(Cache, SharesALoadThatIsUnderWay)
{
    // Without the delay the first load might be finished before the second request, and nothing
    // would be shared.
    assets.framesLate = 2;
    const auto first = cache.GetOrLoadAsync<int>("apple"), second = cache.GetOrLoadAsync<int>("apple");
    EXPECT_FALSE(second.IsDone());
    EXPECT_EQ(Finish(first), Finish(second));
    EXPECT_EQ(shelf->made, 1);
}

TEST_F(Cache, WhatIsMissingOrBrokenIsNothingAndTriedAgain)
{
    LogLines log;
    EXPECT_FALSE(cache.Contains<int>("pear"));
    EXPECT_FALSE(Finish(cache.GetOrLoadAsync<int>("pear")));
    EXPECT_NE(log.Text().find("pear"), std::string::npos);

    shelf->isBroken = true;
    // Contains only asks whether the key can be located, so it doesn't notice that the thing is
    // broken.
    EXPECT_TRUE(cache.Contains<int>("apple"));
    EXPECT_FALSE(Finish(cache.GetOrLoadAsync<int>("apple")));
    shelf->isBroken = false;
    // The failure before must not have been kept as the answer for this key.
    EXPECT_TRUE(Finish(cache.GetOrLoadAsync<int>("apple")));
}
