// Options for the sanitizers, in every program that is built with them, and faults in other libraries that they
// overlook. A fault ends the program as a crash does, so that tests can name theirs.

extern "C" {

const char* __asan_default_options()
{
    return "detect_stack_use_after_return=1:check_initialization_order=1:strict_init_order=1"
           ":max_allocation_size_mb=1024:hard_rss_limit_mb=4096:abort_on_error=1";
}

const char* __ubsan_default_options()
{
    return "print_stacktrace=1";
}

const char* __tsan_default_options()
{
    return "max_allocation_size_mb=1024"; // or any count that a decoder believes is granted
}

// OpenGL's software renderer synchronizes its threads in ways that the checker doesn't know.
const char* __tsan_default_suppressions()
{
    return "race:swrast_dri.so";
}

// An unloaded library has no name in a report, so nothing could be said about it below.
int dlclose(void*)
{
    return 0;
}
}
