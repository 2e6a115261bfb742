#pragma once

namespace Quillmere {

/// The story's flag with this key and a topic's number withdraws the topic from talks.
inline constexpr int WithdrawnTopics = 6700;

} // namespace Quillmere
