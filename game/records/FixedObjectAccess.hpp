#pragma once

#include <cstdint>
#include <optional>

namespace Quillmere {

struct SaveGameContainerData;

/// What a door or a thing in the world says of itself. The container may be null.
namespace FixedObjectAccess {

std::optional<int> DoorVariant(const SaveGameContainerData* container);
int LockValue(const SaveGameContainerData* container); // 0: open
bool IsLocked(const SaveGameContainerData* container);
std::optional<std::uint32_t> InteractDialogId(const SaveGameContainerData* container);
std::optional<int> ExamineMessageIndex(const SaveGameContainerData* container);

} // namespace FixedObjectAccess

} // namespace Quillmere
