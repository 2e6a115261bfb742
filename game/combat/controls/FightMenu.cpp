#include "game/combat/controls/FightMenu.hpp"

namespace Quillmere {

void FightMenu::OnCreate()
{
    _built = Object().Find<UserInterfaceLoader>()->Built.Connect([this](const auto&) { Refresh(); });
}

void FightMenu::Appear()
{
    Disappear();
    Object().SetActive(true);
    Forget(LeaveItToKeysAsync(), _logger);
}

Task<> FightMenu::LeaveItToKeysAsync()
{
    auto& stones = *Object().Find<UserInterfaceLoader>();
    const Task<> built = stones.WhenBuilt();
    co_await built.Ended();
    if (built.Status() != TaskStatus::Faulted || !IsShown() || stones.IsBuilt())
        co_return;
    stones.Built.Raise({});
    co_await built;
}

void FightMenu::Disappear()
{
    Object().SetActive(false);
}

void FightMenu::Refresh()
{
    auto& stones = *Object().Find<UserInterfaceLoader>();
    if (!stones.IsBuilt() || std::exchange(_isDressing, true))
        return;
    const Connection done = GiveBack([this] { _isDressing = false; });
    Dress(stones);
}

} // namespace Quillmere
