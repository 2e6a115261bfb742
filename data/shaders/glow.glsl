//! shader Engine/GlowTaken depth=off define=TAKE
//! shader Engine/GlowSpread depth=off define=SPREAD
//! shader Engine/GlowAdded depth=off
// Three steps: take what is too bright, spread it across and up, add it to the view.
#include "flat-place.glsl"

#ifdef FRAGMENT
uniform sampler2D view;
uniform sampler2D spread;
uniform vec2 along;
uniform float strength;

void main()
{
#ifdef TAKE
    vec3 sum = vec3(0.0);
    for (int i = 0; i < 4; i++) {
        vec3 light = texture(view, texturePlace + (vec2(i & 1, i >> 1) * 2.0 - 1.0) * along).rgb;
        float most = max(light.r, max(light.g, light.b));
        sum += light * max(most - 1.5, 0.0) / max(most, 0.001);
    }
    result = vec4(min(sum / 4.0, vec3(8.0)), 1.0);
#elif defined(SPREAD)
    vec3 sum = texture(spread, texturePlace).rgb * 0.16;
    for (int i = 1; i < 7; i++) {
        float share = 0.16 * exp(-float(i * i) / 14.0);
        sum += (texture(spread, texturePlace + along * float(i)).rgb + texture(spread, texturePlace - along * float(i)).rgb) * share;
    }
    result = vec4(sum, 1.0);
#else
    vec4 light = texture(view, texturePlace);
    result = vec4(light.rgb + texture(spread, texturePlace).rgb * strength, light.a);
#endif
}
#endif
