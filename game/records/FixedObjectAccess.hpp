#pragma once

#include <cstdint>
#include <optional>

namespace Quillmere {

struct SaveGameContainerData;

/// Values in the record of a door or another fixed thing of the world. For a null container they are unset or 0.
namespace FixedObjectAccess {

std::optional<int> DoorVariant(const SaveGameContainerData* container);
int LockValue(const SaveGameContainerData* container); // 0: not locked
bool IsLocked(const SaveGameContainerData* container); // unused
std::optional<std::uint32_t> InteractDialogId(const SaveGameContainerData* container);
std::optional<int> ExamineMessageIndex(const SaveGameContainerData* container);

} // namespace FixedObjectAccess

} // namespace Quillmere
