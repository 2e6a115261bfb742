#pragma once

#include <memory>

namespace Quillmere {

class IDialogManager;
class Services;

/// Makes dialogues of their own. Their pages lie above everything, and they leave no trace in the running game and its
/// talks.
std::shared_ptr<IDialogManager> DialogsApart(Services& services);

} // namespace Quillmere
