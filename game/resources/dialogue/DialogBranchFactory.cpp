/*
 * Builds dialogue branches and their conditions from the numbers in a file. Build has DecodeBranch
 * choose the kind of branch, then fills in its target. Conditional branches go through
 * DecodeCondition, which separates the keys that test a group of flags from those that GlobalRef
 * decodes. Scene hotspots use DecodeCondition as well.
 */
#include "game/resources/dialogue/DialogBranchFactory.hpp"

#include "game/resources/state/GlobalRef.hpp"

namespace Quillmere {

using namespace DialogBranchFactory;

namespace {

constexpr int AllChapters = 0xFF;

template <class Group>
ConditionPtr GroupOf(std::vector<ConditionPtr> conditions)
{
    auto group = std::make_shared<Group>();
    group->Conditions = std::move(conditions);
    return group;
}

/// The value's upper byte says which of the key's eight flags are tested, the lower one which of them must be clear.
/// The bounds' upper byte is for chapters, the lower one says whether all tests must hold.
ConditionPtr DecodeMaskedFlags(int globalKey, int value, int bounds)
{
    std::vector<ConditionPtr> conditions;
    for (int bit = 0; bit < 8; bit++) {
        // With key 56010 and value 0x0504, bits 0 and 2 are tested: 56011 must be set, and 56013
        // must be clear because bit 2 is also in the lower byte.
        if ((value >> 8 & 1 << bit) == 0)
            continue;
        auto flag = std::make_shared<FlagCondition>();
        flag->Flag = globalKey + 1 + bit;
        flag->Set = (value & 1 << bit) == 0;
        conditions.push_back(std::move(flag));
    }
    // The chapter test joins the same group, so in an AnyOf it is one more alternative and not an
    // extra demand.
    if (const int chapters = bounds >> 8; chapters != AllChapters) {
        auto inChapters = std::make_shared<InChapters>();
        inChapters->Chapters = GlobalRef::ChaptersFromMask(chapters);
        conditions.push_back(std::move(inChapters));
    }
    const bool mustAllHold = (bounds & 0xFF) != 0;
    return mustAllHold ? GroupOf<AllOf>(std::move(conditions)) : GroupOf<AnyOf>(std::move(conditions));
}

std::shared_ptr<DialogBranchBase> DecodeBranch(bool isChoiceMenu, int globalKey, int value, int bounds)
{
    // In a menu the key is a keyword's number. Value and bounds are ignored, and even key 0 makes
    // a choice.
    if (isChoiceMenu) {
        auto choice = std::make_shared<KeywordChoiceBranch>();
        choice->Keyword = globalKey;
        return choice;
    }
    if (globalKey == 0)
        return std::make_shared<DefaultBranch>();
    auto conditional = std::make_shared<ConditionalBranch>();
    conditional->Condition = DecodeCondition(globalKey, value, bounds);
    return conditional;
}

} // namespace

ConditionPtr DialogBranchFactory::DecodeCondition(int globalKey, int value, int bounds)
{
    // Matches 56000, 56010, 56020 and so on, but not 56001, which is a single flag.
    if (globalKey >= FlagBase && (globalKey - FlagBase) % FlagStride == 0)
        return DecodeMaskedFlags(globalKey, value, bounds);
    return GlobalRef::DecodeCondition(globalKey, value, bounds == NoUpperBound ? std::nullopt : std::optional(bounds));
}

std::shared_ptr<DialogBranchBase> DialogBranchFactory::Build(bool isChoiceMenu, int globalKey, int value, int bounds,
                                                             std::uint32_t rawTarget)
{
    auto branch = DecodeBranch(isChoiceMenu, globalKey, value, bounds);
    // 0x8000002A leads to the dialogue with the number 42, while 0x2A is the offset 42.
    if (rawTarget & IdBit)
        branch->TargetId = static_cast<int>(rawTarget & ~IdBit);
    else
        branch->TargetOffset = static_cast<int>(rawTarget);
    return branch;
}

} // namespace Quillmere
