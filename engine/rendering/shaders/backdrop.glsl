#pragma shader Level/Backdrop
#pragma queue 2400
#pragma pass write=off cull=off
#include "frame.glsl"
#include "paint.glsl"

// The painted backdrop, into which distant objects fade. Drawn after all other solid objects, because they hide most of it.
property vec4 _Color = vec4(1.0);
varying vec4 tint;

#ifdef VERTEX
void main()
{
    tint = color * _Color;
    gl_Position = _ViewProjection * vec4(toWorld(placement(), position), 1.0);
}
#else
void main()
{
    vec2 seen = gl_FragCoord.xy * _Size.zw;
    float tooth = texture(_GRAINTEX, seen * vec2(3.2, 1.8)).r - 0.5;
    pixel = vec4(backdrop() * tint.rgb * (1.0 + tooth * 0.12), 1.0);
}
#endif
