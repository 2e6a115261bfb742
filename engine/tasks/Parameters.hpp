#pragma once

#include <span>
#include <string_view>
#include <type_traits>

/// Which parameters a flow may have: what is only borrowed may be gone after the first wait.
namespace Quillmere::Flows {

template <class T>
consteval bool IsLambda()
{
    return std::string_view(__PRETTY_FUNCTION__).find("[T = (lambda at ") != std::string_view::npos;
}

template <class T>
inline constexpr bool IsView = false;
template <class C, class Traits>
inline constexpr bool IsView<std::basic_string_view<C, Traits>> = true;
template <class T, std::size_t N>
inline constexpr bool IsView<std::span<T, N>> = true;

/// A const reference binds to temporaries, so only one to what can't be moved, such as a service, is safe.
template <class P>
consteval bool IsSafeParameter()
{
    using T = std::remove_cvref_t<P>;
    if constexpr (std::is_lvalue_reference_v<P>)
        return !std::is_const_v<std::remove_reference_t<P>> || !std::is_move_constructible_v<T>;
    else
        return !std::is_reference_v<P> && !IsView<T>;
}

/// Such an object knows the std::shared_ptr that holds it, as one that OwnsFlows does. A flow can keep it.
template <class T>
concept Keepable = requires(const T& object) { object.weak_from_this().lock(); };

/// The first parameter of a member flow is its object, by reference. A lambda is kept by whoever runs it.
template <class P>
consteval bool IsSafeObject()
{
    using T = std::remove_cvref_t<P>;
    if constexpr (!std::is_lvalue_reference_v<P> || !std::is_class_v<T>)
        return IsSafeParameter<P>();
    else if constexpr (IsLambda<T>())
        return true;
    else
        return Keepable<T>;
}

template <class... P>
inline constexpr bool HasSafeObject = true;
template <class First, class... Rest>
inline constexpr bool HasSafeObject<First, Rest...> = IsSafeObject<First>();

template <class... P>
inline constexpr bool HasSafeParameters = true;
template <class First, class... Rest>
inline constexpr bool HasSafeParameters<First, Rest...> = (IsSafeParameter<Rest>() && ...);

} // namespace Quillmere::Flows
