//! shader Quillmere/EnhancedSky queue=2498 depth=read define=ENHANCED
// The dome, behind the hills: the zone's colour by day, then dusk, stars, three moons, and clouds before all of them.
#include "light.glsl"
#include "globals.glsl"

#ifdef VERTEX
#include "world-place.glsl"
out vec3 toSky;

void main()
{
    toSky = FromEye(place);
    gl_Position = Project(toSky, beneathAll);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _CloudsA; // heaps: how dense, in red
uniform sampler2D _CloudsB; // veils
uniform sampler2D _Moon0;
uniform sampler2D _Moon1;
uniform sampler2D _Moon2;
in vec3 toSky;
out vec4 result;

float Hash(vec3 p)
{
    p = fract(p * vec3(0.1031, 0.1030, 0.0973));
    p += dot(p, p.yxz + 33.33);
    return fract((p.x + p.y) * p.z);
}

// One star at most in each cell of a grid round the sky.
float Stars(vec3 d, float perAxis)
{
    float turn = _OrvSkyStarRot.x;
    d.xz = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * d.xz;
    vec3 cell = floor(d * perAxis);
    vec3 star = normalize(cell + 0.25 + 0.5 * vec3(Hash(cell), Hash(cell + 7.0), Hash(cell + 13.0)));
    vec3 inside = abs(fract(star * perAxis) - 0.5); // where it isn't, its cell would cut it
    bool isWhole = floor(star * perAxis) == cell && max(inside.x, max(inside.y, inside.z)) < 0.42;
    float size = Hash(cell + 3.0);
    float away = length(d - star) * perAxis;
    return isWhole ? step(0.75, size) * pow(size, 10.0) * (1.0 - smoothstep(0.01, 0.03 + 0.05 * size * size, away)) : 0.0;
}

// A disc lit from the side that its phase says: 0 new, 0.5 full.
vec4 Moon(vec3 d, vec4 moon, float phase, float bright, sampler2D picture)
{
    vec3 across = normalize(cross(vec3(0.0, 1.0, 0.0), moon.xyz));
    vec2 p = vec2(dot(d, across), dot(d, cross(moon.xyz, across))) / max(sin(moon.w), 0.0001);
    float r = length(p);
    if (r > 1.05 || dot(d, moon.xyz) < 0.0)
        return vec4(0.0);
    float terminator = cos(phase * 6.2832) * sqrt(max(1.0 - p.y * p.y, 0.0));
    float side = phase < 0.5 ? p.x : -p.x;
    float lit = smoothstep(-0.08, 0.08, side - terminator);
    return vec4(texture(picture, p * 0.5 + 0.5).rgb * (0.03 + lit) * bright, 1.0 - smoothstep(0.97, 1.05, r));
}

float Density(sampler2D clouds, vec2 at)
{
    float density = texture(clouds, at).r;
    return _OrvSkyCloud.y > 1.5 ? mix(density, texture(clouds, at * 3.7 + 0.3).r, 0.3) : density;
}

// How much of the sky a cloud hides, and how far it thickens towards the sun: that side lies in the light.
vec2 Cloud(sampler2D clouds, vec2 at, vec2 towardsSun, float cover)
{
    if (textureSize(clouds, 0).x < 2) // no picture, no clouds
        return vec2(0.0);
    float density = Density(clouds, at);
    return vec2(smoothstep(0.89 - cover, 1.11 - cover, density), density - Density(clouds, at + towardsSun * 0.02));
}

void main()
{
    vec3 d = normalize(toSky);
    vec3 sun = _OrvSkySunDir.xyz;
    float day = smoothstep(-0.12, 0.3, sun.y);
    float up = max(d.y, 0.0);
    float towardsSun = max(dot(d, sun), 0.0);
    vec3 sunColor = ToLight(_OrvSkySunColor.rgb);

    // The air: free colours, drawn to the zone's own by day.
    vec3 free = mix(mix(vec3(0.020, 0.032, 0.075), vec3(0.004, 0.007, 0.022), pow(up, 0.45)),
                    mix(vec3(0.42, 0.56, 0.74), vec3(0.07, 0.19, 0.50), pow(up, 0.45)), day);
    vec3 zone = _OrvSkyZoneColor.rgb * mix(vec3(1.15), vec3(0.55, 0.72, 0.95), pow(up, 0.6));
    vec3 sky = mix(free, zone, _OrvSkyAnchor.x);
    float after = smoothstep(-0.28, 0.02, sun.y);
    float low = (1.0 - smoothstep(0.0, 0.35, abs(sun.y))) * after * after; // dawn and dusk
    sky += low * sunColor * pow(towardsSun, 4.0) * exp(-up * 5.0) * 0.75;

    vec4 moons[3];
    moons[0] = Moon(d, _OrvSkyMoonDir0, _OrvSkyMoonPhase.x, _OrvSkyMoonBright.x, _Moon0);
    moons[1] = Moon(d, _OrvSkyMoonDir1, _OrvSkyMoonPhase.y, _OrvSkyMoonBright.y, _Moon1);
    moons[2] = Moon(d, _OrvSkyMoonDir2, _OrvSkyMoonPhase.z, _OrvSkyMoonBright.z, _Moon2);
    vec3 beyond = vec3(0.0);
    float dark = 1.0 - smoothstep(-0.2, 0.05, sun.y);
    if (dark > 0.0)
        beyond += (Stars(d, 34.0) + 0.6 * Stars(d.zxy, 61.0)) * dark * smoothstep(0.0, 0.25, up);
    for (int i = 0; i < 3; i++)
        beyond = mix(beyond, moons[i].rgb * mix(0.9, 0.25, day), moons[i].a);
    sky += beyond; // the air shines before all of them
    sky += _OrvSkyMoonLight.rgb * _OrvSkyMoonLight.w * 0.12 * (1.0 - day) *
           pow(max(dot(d, _OrvSkyMoonDir0.xyz), 0.0), 60.0);
    float risen = smoothstep(-0.06, 0.02, sun.y);
    sky += sunColor * (pow(towardsSun, 300.0) * 0.6 + pow(towardsSun, 12.0) * 0.10) * risen;

    // Clouds lie on a high plane and thin out towards the edge of the world.
    vec2 plane = d.xz / (up + 0.12);
    vec2 towards = normalize(sun.xz + 0.0001);
    float drift = _OrvSkyCloud.z * 0.01;
    vec2 veil = Cloud(_CloudsB, plane * 0.05 + vec2(drift * 0.6, 0.0), towards, _OrvSkyCloud.x * 0.8);
    vec2 heap = Cloud(_CloudsA, plane * 0.09 + vec2(drift, drift * 0.3), towards, _OrvSkyCloud.x);
    vec3 shine = mix(vec3(0.010, 0.013, 0.026) + _OrvSkyMoonLight.rgb * _OrvSkyMoonLight.w * 0.03,
                     mix(sunColor, vec3(1.0), 0.55) * 0.95, day);
    shine += low * sunColor * (0.15 + pow(towardsSun, 3.0) * 0.6);
    vec3 shade = mix(shine * 0.4, sky, 0.35);
    float edge = smoothstep(0.02, 0.2, up);
    sky = mix(sky, shine, veil.x * edge * 0.4);
    sky = mix(sky, mix(shade, shine, clamp(0.62 + heap.y * 4.0 - heap.x * 0.15, 0.0, 1.0)), heap.x * edge * 0.95);

    // The sun, white by day and gold at dusk, also shines through clouds and haze.
    float disc = smoothstep(0.9994, 0.9997, towardsSun) * risen;
    float clear = 1.0 - heap.x * edge;
    sky = sky * (1.0 - disc * clear) + sunColor * disc * (0.6 + 1.4 * clear);

    // Haze joins it to the far ground.
    float haze = clamp(_OrvHaze.x * exp(-up * 9.0) * 1.6 + _OrvHaze.y * exp(-up * 30.0) + 1.0 -
                           smoothstep(0.0, 0.05, d.y), 0.0, 1.0) * (1.0 - disc);
    vec3 bytes = ToBytes(clamp(sky, 0.0, 1.0)); // its nights are dark already, and a lamp hardly reaches it
    bytes = Blended(Hazed(bytes, 1.0), vec4(_OrvLightTint.rgb, _OrvLamp.x > 0.0 ? 0.0 : _OrvLightTint.w * 0.3));
    bytes = Blended(bytes, _OrvFlash);
    vec3 light = mix(ToLight(bytes), fogLight, haze);
    float grain = (Hash(vec3(gl_FragCoord.xy, 0.0)) - 0.5) / 255.0; // without it the sky shows bands by night
    result = vec4(light + grain * 1.5 * sqrt(light), 1.0);          // about a byte's step
}
#endif
