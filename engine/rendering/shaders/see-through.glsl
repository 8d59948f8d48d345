#pragma shader Level/SeeThrough
#pragma queue transparent
#pragma keywords FOG
#pragma switch _MainTex TEXTURED
#pragma pass blend=alpha write=off
#include "paper-body.glsl"

// Transparent paper. It is painted like card, and the alpha of its colour and texture determines its opacity.

#ifdef VERTEX
void main()
{
    Placement card = placement();
    stand(card, toWorld(card, position), normalToWorld(card, normal));
}
#else
void main()
{
    vec4 shown = paint();
    float thin = tint.a;
#ifdef TEXTURED
    thin *= texture(_MainTex, place.xy).a;
#endif
    pixel = vec4(shown.rgb, thin);
}
#endif
