#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

class EnhancedArt;
class GameFontText;
class GameSession;

/// The question mark in the enhanced camp, and the sheet that explains resting.
class CampInfoView {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<EnhancedArt> Art;
    };
    CampInfoView(Ui::Element& stage, const Rect& camp, bool isOpen, Needs needs);

    void Refresh();
    bool IsOpen() const;

private:
    const Needs _needs;
    const Ui::ElementPtr _sheet = std::make_shared<Ui::Element>("camp-info-panel");
};

} // namespace Quillmere
