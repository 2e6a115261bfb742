#include "game/cutscenes/book/BookScreens.hpp"

#include "game/cutscenes/book/ContentsMenu.hpp"
#include "game/cutscenes/book/CreditsView.hpp"
#include "game/cutscenes/book/RiftMapScreen.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"

namespace Quillmere {

Task<bool> BookScreens::ShowBookAsync(std::string file)
{
    return std::make_shared<BookPresenter>(_needs.Reading)->ReadAsync(std::move(file));
}

Task<bool> BookScreens::PlayCreditsAsync(int round)
{
    return _needs.Credits->PlayAsync(round);
}

Task<> BookScreens::OpenContentsAsync()
{
    return _needs.Reading.Navigator->Push(_needs.Contents());
}

Task<> BookScreens::ShowMapNoteAsync(int map)
{
    return _needs.Map->RunAsync(map);
}

} // namespace Quillmere
