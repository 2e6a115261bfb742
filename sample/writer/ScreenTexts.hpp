#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/KeywordList.hpp"
#include "game/records/cutscenes/CreditsData.hpp"
#include "game/records/screens/InputForm.hpp"
#include "game/records/screens/LabelSet.hpp"

namespace Quillmere::Sample {

Data EncodeCredits(const CreditsData&);
/// Labels must stand in the order of their offsets, which say where their texts go.
Data EncodeLabels(const LabelSet&);
Data EncodeKeywords(const KeywordList&);
Data EncodeForm(const InputForm&);

} // namespace Quillmere::Sample
