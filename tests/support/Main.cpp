#include "engine/base/ProcessWide.hpp"
#include "engine/base/Random.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

/// Every test begins with a fresh process and the same random numbers.
class FreshProcess final : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override
    {
        ResetProcess();
        EngineRandom() = Random(1);
    }
};

int main(int count, char** words)
{
    testing::InitGoogleTest(&count, words);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshProcess); // the listeners own it
    const int failed = RUN_ALL_TESTS();
    ResetProcess();
    return failed;
}
