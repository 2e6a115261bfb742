#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/KeywordList.hpp"
#include "game/records/cutscenes/CreditsData.hpp"
#include "game/records/screens/InputForm.hpp"
#include "game/records/screens/LabelSet.hpp"

namespace Quillmere::Sample {

Data EncodeCredits(const CreditsData&);
/// Each label's text goes where its offset says, so they stand in that order.
Data EncodeLabels(const LabelSet&);
Data EncodeKeywords(const KeywordList&);
Data EncodeForm(const InputForm&);

} // namespace Quillmere::Sample
