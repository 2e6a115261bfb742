/*
 * Loads the background named by the screen's UserInterfaceLoader, hands it to the book as the page
 * on the stage, and then sets the version from WithTearsOpen as the stage's own background.
 */
#include "game/ui/framework/templates/BackgroundImageLoader.hpp"

#include "engine/scene/SceneObject.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/ScreenDocument.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

void BackgroundImageLoader::Build()
{
    // Build uses the UserInterfaceLoader and the ScreenDocument unchecked, so both must already be
    // on the object.
    const std::string key = Object().Find<UserInterfaceLoader>()->Files().Background;
    const auto picture = _resources->Load<const Sprite>(key);
    if (!picture)
        return; // the screen does without
    const Ui::ElementPtr stage = CanonicalStage::GetOrCreate(Object().Find<ScreenDocument>()->Root());
    _book->Show({.Surface = stage, .Page = picture->texture});
    stage->Style()
        .BackgroundImage(_book->WithTearsOpen(picture->texture))
        .BackgroundSize(Ui::Percent(100), Ui::Percent(100));
}

} // namespace Quillmere
