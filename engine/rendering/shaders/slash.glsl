#pragma shader Level/Slash
#pragma queue transparent
#pragma pass blend=alpha write=off cull=off
#include "frame.glsl"

// The trail of a swung blade on a curved mesh. x of the texture coordinate runs along the swing, y from the hilt to the tip of the blade.
property sampler2D _MainTex;
property vec4 _MainTex_ST = vec4(1.0, 1.0, 0.0, 0.0);
property vec4 _Color = vec4(1.0);
property vec4 _TintColor = vec4(1.0);
property float _Length = 1.0;
property float _Radius = 1.0;
property float _Alpha = 1.0;
varying vec2 place;
varying vec4 tint;

#ifdef VERTEX
void main()
{
    place = uv;
    tint = color * _Color * _TintColor;
    gl_Position = _ViewProjection * vec4(toWorld(placement(), position), 1.0);
}
#else
void main()
{
    pixel = texture(_MainTex, place * _MainTex_ST.xy + _MainTex_ST.zw) * tint;
    float tail = smoothstep(1.0 - _Length, 1.0, place.x);
    // Sharp at the tip of the blade, fading towards the hilt.
    float band = smoothstep(1.0 - _Radius, 1.0 - _Radius * 0.4, place.y);
    pixel.a *= tail * band * _Alpha;
}
#endif
