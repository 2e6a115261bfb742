/*
 * Checks that ResetProcess destroys process-wide objects in the reverse order of their making, so
 * a destructor can still use what its constructor used.
 */
#include "engine/base/ProcessWide.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

static std::string _ended;

struct Oldest {
    ~Oldest() { _ended += "oldest "; }
    int uses = 0;
};
static constinit ProcessWide<Oldest> _oldest;

struct Newer {
    Newer() { _oldest->uses++; }
    ~Newer() { _ended += fmt::format("newer, which still finds {} uses, ", ++_oldest->uses); }
};
static constinit ProcessWide<Newer> _newer;

TEST(ProcessWide, ResetDropsTheNewestFirst)
{
    _ended.clear();
    *_newer; // makes what it uses before itself
    ResetProcess();
    EXPECT_EQ(_ended, "newer, which still finds 2 uses, oldest ");
    // Find looks without making; the arrow below makes a fresh Oldest.
    EXPECT_EQ(_oldest.Find(), nullptr);
    EXPECT_EQ(_oldest->uses, 0);
}
