#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/cutscenes/book/BookPresenter.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"

namespace Quillmere {

class ContentsMenu;
class CreditsView;
class RiftMapScreen;

class BookScreens final : public IBookScreens, public OwnsFlows {
public:
    struct Needs {
        BookPresenter::Needs Reading;
        std::function<std::shared_ptr<ContentsMenu>()> Contents;
        std::shared_ptr<CreditsView> Credits;
        std::shared_ptr<RiftMapScreen> Map;
    };
    explicit BookScreens(Needs needs) : _needs(std::move(needs)) {}

    Task<bool> ShowBookAsync(std::string file) override;
    Task<bool> PlayCreditsAsync(int round) override;
    Task<> OpenContentsAsync() override;
    Task<> ShowMapNoteAsync(int map) override;

private:
    const Needs _needs;
};

} // namespace Quillmere
