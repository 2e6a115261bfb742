#include "engine/tasks/Pace.hpp"

#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

Wait Pace::Hold(double seconds, CancelToken token)
{
    const FrameLoop& loop = FrameLoop::Current();
    const double now = loop.Seconds(_clock);
    // A wait ends less than a frame late. If it is more, the flow has done something else since.
    const double late = now - _end;
    _end = (late >= 0 && late < loop.Step(_clock) ? _end : now) + seconds;
    return Delay(_end - now, _clock, std::move(token));
}

} // namespace Quillmere
