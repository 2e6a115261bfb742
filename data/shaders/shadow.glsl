//! shader Engine/Shadow define=SURFACE
//! shader Engine/SpriteShadow define=SPRITE
// Depth as the sun sees it. Sprites turn to the sun.
#include "light.glsl"
#include "globals.glsl"

#ifdef VERTEX
#include "world-place.glsl"
out vec2 texturePlace;

void main()
{
    texturePlace = uv0;
    vec3 fromEye = FromEye(place);
#ifdef SPRITE
    vec3 across = normalize(vec3(sunDirection.z, 0.0001, -sunDirection.x));
    fromEye = vec3(thingX.w, thingY.w, thingZ.w) + across * place.x * length(vec3(thingX.x, thingY.x, thingZ.x)) +
              vec3(thingX.y, thingY.y, thingZ.y) * place.y;
#endif
    vec4 p = vec4(fromEye, 1.0);
    gl_Position = vec4(vec3(dot(shadowX, p), dot(shadowY, p), dot(shadowZ, p)) * 2.0 - 1.0, 1.0);
#ifdef SPRITE
    if (traits.x <= 0.0) // nobody sees it
        gl_Position = vec4(0.0, 0.0, 2.0, 1.0);
#endif
}
#endif

#ifdef FRAGMENT
uniform sampler2D _MainTex;
in vec2 texturePlace;

void main()
{
    if (texture(_MainTex, texturePlace).a < 0.5)
        discard;
}
#endif
