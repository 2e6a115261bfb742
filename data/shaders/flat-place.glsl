// The vertex stage of everything flat. Texture places arrive counted from the bottom.
#ifdef VERTEX
uniform vec4 screen; // from pixels to the clip space: scale, then offset
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
out vec2 texturePlace;
out vec4 tint;

void main()
{
    gl_Position = vec4(place * screen.xy + screen.zw, 0.0, 1.0);
    texturePlace = uv;
    tint = color;
}
#else
in vec2 texturePlace;
in vec4 tint;
out vec4 result;
#endif
