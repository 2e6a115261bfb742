/*
 * Default behaviour for managers that don't override these calls: questions go through ShowById,
 * and own words are dropped.
 */
#include "game/dialogue/IDialogManager.hpp"

namespace Quillmere {

static Task<bool> IsFirst(Task<int> answer)
{
    // Index 0 is the first answer. ShowById also gives 0 without any branch, which counts as yes
    // here.
    co_return co_await answer == 0;
}

Task<bool> IDialogManager::ShowConfirmById(int id, std::string, CancelToken token)
{
    return IsFirst(ShowById(id, std::move(token)));
}

Task<bool> IDialogManager::ShowAcceptOrCancelById(int id, std::string, CancelToken token)
{
    return IsFirst(ShowById(id, std::move(token)));
}

static Task<DialogAnswer> Asked(Task<int> answer)
{
    // HadAnswers keeps its default of true.
    co_return DialogAnswer{co_await answer};
}

Task<DialogAnswer> IDialogManager::AskByIdLeavingLastPage(int id, CancelToken token)
{
    return Asked(ShowById(id, std::move(token)));
}

DialogPlayPtr IDialogManager::ResolveById(int, bool)
{
    return nullptr;
}

} // namespace Quillmere
