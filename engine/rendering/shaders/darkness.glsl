// Darkness for the levels of the third world. Lanterns light up their surroundings, and light caster cameras draw additional lit areas.

uniform sampler2D _GlobalVariable; // black
uniform vec4 _DarkLightPos1;
uniform vec4 _DarkLightPos2;
uniform vec4 _DarkLightPos3;
uniform vec4 _DarkLightPos4;

#ifndef VERTEX
float lantern(vec4 light)
{
    if (light.w <= 0.0) return 0.0;
    vec4 seen = _ViewProjection * vec4(light.xyz, 1.0);
    vec4 rim = _ViewProjection * vec4(light.xyz + _CameraToWorld[1].xyz * light.w, 1.0);
    vec2 away = (place * 2.0 - 1.0 - seen.xy / seen.w) * vec2(_Size.x * _Size.w, 1.0);
    return 1.0 - smoothstep(0.4, 1.0, length(away) / max(abs(rim.y / rim.w - seen.y / seen.w), 1e-4));
}

// Applies the darkness to a colour. Unlit areas lose most of their saturation but keep some blue, so that shapes stay recognizable.
vec3 darken(vec3 shown, vec3 light, float darkness, float columns, float boost)
{
    float lit = max(max(lantern(_DarkLightPos1), lantern(_DarkLightPos2)), max(lantern(_DarkLightPos3), lantern(_DarkLightPos4)));
#ifndef NSWITCH_SIMPLE_DARKNESS
    vec3 thrown = texture(_GlobalVariable, place).rgb;
    lit = max(lit, clamp(max(thrown.r, max(thrown.g, thrown.b)) * columns, 0.0, 1.0));
#endif
    // Glowing objects, whose colours are brighter than 1, don't need a lantern to be visible.
    lit = max(lit, smoothstep(1.10, 1.35, max(shown.r, max(shown.g, shown.b))));
    float grey = dot(shown, vec3(0.3, 0.6, 0.1));
    vec3 night = mix(vec3(grey), shown, 0.35) * vec3(0.13, 0.15, 0.30);
    return mix(mix(shown, night, darkness), shown * light * boost, lit * darkness);
}
#endif
