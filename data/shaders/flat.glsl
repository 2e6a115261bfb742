//! shader Engine/Flat depth=off
// The interface: bytes times bytes. The result is premultiplied.
#include "light.glsl"
#include "flat-place.glsl"

#ifdef FRAGMENT
uniform sampler2D picture;
uniform float isLight;       // the texture gives light
uniform float premultiplied; // its colours are multiplied by their alpha
uniform float isHard;        // its pixels keep their edges at any size

vec4 Texel(vec2 place)
{
    vec4 texel = texture(picture, place);
    if (isLight > 0.0)
        texel.rgb = ToBytes(texel.rgb);
    if (premultiplied == 0.0)
        texel.rgb *= texel.a;
    return texel;
}

// Where two of the picture's pixels meet inside a pixel of the screen, that one mixes both. So all look equally wide.
vec4 EvenTexel(vec2 place)
{
    vec2 size = vec2(textureSize(picture, 0));
    vec2 fromMiddle = place * size - 0.5;
    vec2 share = clamp((fract(fromMiddle) - 0.5) / max(fwidth(place * size), 0.0001) + 0.5, 0.0, 1.0);
    vec2 here = (floor(fromMiddle) + 0.5) / size;
    vec2 next = here + 1.0 / size;
    return mix(mix(Texel(here), Texel(vec2(next.x, here.y)), share.x),
               mix(Texel(vec2(here.x, next.y)), Texel(next), share.x), share.y);
}

void main()
{
    vec2 place = vec2(texturePlace.x, 1.0 - texturePlace.y); // the interface counts from the top
    vec4 texel = isHard > 0.0 ? EvenTexel(place) : Texel(place);
    result = texel * vec4(tint.rgb * tint.a, tint.a);
}
#endif
