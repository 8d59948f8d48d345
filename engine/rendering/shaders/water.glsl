#pragma shader Level/Water
#pragma keywords FOG
#pragma switch _DOCLOUDS CLOUDS
#pragma switch _FOGTEX FOG_RAMP
#pragma switch _WATERMIRROR MIRRORS
#pragma pass stencil=sways
#include "paper-body.glsl"

// Water made of rows of paper waves. In rooms with a mirror camera, each row reflects a strip of the scenery above the water, and the sun
// or moon glitters on the crests.
uniform sampler2D _WATERMIRROR; // clear
uniform vec4 _CamDir;           // direction from the camera to the sun or moon
uniform vec4 _DarkLightPos5;    // position of a lamp above the water; w is the radius of its light
varying float row;

#ifdef VERTEX
void main()
{
    Placement card = placement();
    row = card.z.w;
    stand(card, toWorld(card, position), normalToWorld(card, normal));
}
#else
void main()
{
    vec3 shown = paint().rgb;
#ifdef MIRRORS
    vec2 seen = gl_FragCoord.xy * _Size.zw;
    // Each row is shifted slightly, as if the reflection had been cut into strips.
    float aside = sin(row * 9.0 + _Time.x * 1.1) * 0.0035;
    vec4 above = texture(_WATERMIRROR, vec2(seen.x + aside, 1.0 - seen.y));
    shown = mix(shown, above.rgb * mix(vec3(1.0), tint.rgb, 0.3), above.a * 0.6);

    // Highlights on the crests, along a line from the camera towards the sun or moon.
    vec2 away = world.xz - _Eye.xz, way = normalize(_CamDir.xz + vec2(1e-5));
    float beside = abs(away.x * way.y - away.y * way.x);
    float glint = sin(world.x * 4.1 + row * 12.9 + _Time.x * 1.3) * sin(world.x * 2.3 - row * 7.7 - _Time.x * 0.9);
    float crest = smoothstep(0.055, 0.075, height) * smoothstep(3.6, 0.6, beside);
    shown += _WASHLIGHT.rgb * length(_CamDir.xyz) * smoothstep(0.6, 0.64, glint) * crest * 0.4;
#endif
    vec3 lamp = _DarkLightPos5.xyz - world;
    float near = clamp(1.0 - length(lamp.xz) / max(_DarkLightPos5.w, 1e-3), 0.0, 1.0);
    shown *= 1.0 + vec3(0.9, 0.55, 0.1) * near * near;
    pixel = vec4(shown, 1.0);
}
#endif
