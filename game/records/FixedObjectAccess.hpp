#pragma once

#include <optional>

namespace Quillmere {

struct SaveGameContainerData;

/// What a door or a thing in the world says of itself. The container may be null.
namespace FixedObjectAccess {

std::optional<int> DoorVariant(const SaveGameContainerData* container);
int LockValue(const SaveGameContainerData* container); // 0: open
std::optional<int> ExamineMessageIndex(const SaveGameContainerData* container);

} // namespace FixedObjectAccess

} // namespace Quillmere
