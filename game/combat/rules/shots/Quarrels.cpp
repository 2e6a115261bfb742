/*
 * Links each kind of missile to its stock, its accuracy and its damage. A kind below 8 is an index
 * into ObjectIdByKind, and the two kinds beyond that table get cases of their own. SelectKind
 * learns the stock through a callback, so its caller decides what is counted.
 */
#include "game/combat/rules/shots/Quarrels.hpp"

#include "game/records/creatures/CreatureIds.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere {

int Quarrels::Count(const RuntimeContainer* container, int kind)
{
    int count = 0;
    for (const RuntimeItemPtr& item : container ? container->Items : std::vector<RuntimeItemPtr>()) {
        // The place in the table is the kind: object 42 is found at index 3, so it counts for kind
        // 3.
        const auto found = std::ranges::find(ObjectIdByKind, item->ObjectId);
        if (found != ObjectIdByKind.end() && (kind == AnyKind || found - ObjectIdByKind.begin() == kind))
            count += item->Variable;
    }
    return count;
}

int Quarrels::SelectKind(int creature, int requestedKind, const std::function<int(int kind)>& countOfKind)
{
    if (creature == CreatureIds::FenDrossik)
        return InnateKind;
    // Spends comes first, so the callback is asked only about kinds in the table. Asking for kind
    // 8 gives None.
    if (requestedKind != AnyKind)
        return Spends(requestedKind) && countOfKind(requestedKind) != 0 ? requestedKind : None;
    // Counts down from 7. With nothing left it ends at -1, which is None.
    int kind = static_cast<int>(ObjectIdByKind.size()) - 1;
    while (kind >= 0 && countOfKind(kind) == 0)
        kind--;
    return kind;
}

int Quarrels::AccuracyOf(int kind, const ObjectInfoSet& objects)
{
    // `like` must be an index into the table, so kinds 8 and 9 borrow the accuracy of kinds 1 and
    // 0.
    const auto that = [&](int like) { return objects.KindOf(ObjectIdByKind[like]).SwingAccuracy_ArmorMod_BowAccuracy; };
    switch (kind) {
    case 0:
    case 3:
    case 4:
    case 7:
    case InnateKind:
        return that(0);
    case 1:
    case ThrownRockKind:
        return that(1);
    case 2:
        return that(2);
    default:
        return 0;
    }
}

std::optional<int> Quarrels::RangedDamage(int kind, int crossbowBase, std::optional<int> quarrelBase, const Dice& rnd)
{
    switch (kind) {
    case InnateKind:
        return 5 + rnd(7);
    case ThrownRockKind:
        return 15 + rnd(20);
    default:
        return quarrelBase ? std::optional(crossbowBase + *quarrelBase) : std::nullopt;
    }
}

} // namespace Quillmere
