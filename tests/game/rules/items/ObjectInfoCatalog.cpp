/*
 * Checks how values from several sources are merged by key, with later sources replacing earlier
 * ones, and how the item catalog looks up the merged kinds by number.
 */
#include "game/rules/items/ObjectInfoCatalog.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(MergedCatalog, TheLastSourceWins)
{
    const ContentSource<int> sources[] = {
        {"base", {{"k1", 1}, {"k2", 2}}},
        {"empty", {}},
        {"herbs", {{"k2", 20}, {"k3", 30}}},
        {"salt", {{"k2", 200}, {"k2", 201}}},
    };
    const MergedCatalog<int> merged(sources);
    using Winners = std::vector<MergedCatalog<int>::Winner>;
    EXPECT_EQ(merged.Entries(), (Winners{{"k1", 1, "base"}, {"k2", 201, "salt"}, {"k3", 30, "herbs"}}));
    EXPECT_EQ(merged.Overrides(),
              (std::vector<KeyOverride>{{"k2", "base", "herbs"}, {"k2", "herbs", "salt"}, {"k2", "salt", "salt"}}));
    EXPECT_EQ(*merged.TryGet("k3"), 30);
    // Keys are case-sensitive, and a missing one gives null.
    EXPECT_EQ(merged.TryGet("K3"), nullptr);
}

TEST(ObjectInfoCatalog, ModsReplaceKinds)
{
    const ObjectInfoSet base{.Items = {{.Name = "rope", .Number = 82}, {.Name = "shovel", .Number = 83}}};
    const ContentSource<ObjectInfo> sources[] = {
        ObjectInfoCatalog::BaseSource(base),
        {"mod:herbs:objinfo", {{"base:objinfo:82", {.Name = "vine", .Number = 82}}, {"herbs:sage", {.Name = "sage"}}}},
    };
    const ObjectInfoCatalog catalog{MergedCatalog<ObjectInfo>(sources)};
    EXPECT_EQ(catalog.GetById(82)->Name, "vine");
    EXPECT_EQ(catalog.GetById(83)->Name, "shovel");
    EXPECT_EQ(catalog.GetById(84), nullptr);
}

} // namespace
