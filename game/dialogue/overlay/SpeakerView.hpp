#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/ui/ElementPtr.hpp"

#include <span>
#include <string>

namespace Quillmere {

class GameFontText;
class IResourceProviderService;
struct SlotPicture;

namespace SpeakerView {

/// `view` is where the page shows the world. `scene` is the picture behind a party member who speaks in a town; its
/// palette replaces `palette`.
void ShowFace(const Ui::ElementPtr& page, const Rect& view, int speaker, const std::optional<SlotPicture>& scene,
              const std::string& palette, const std::shared_ptr<IResourceProviderService>& pictures);

void ShowName(Ui::Element& page, const std::string& name, std::span<const Rgba> pens, const GameFontText& letters);

} // namespace SpeakerView

} // namespace Quillmere
