#pragma shader Level/Paper
#pragma still
#pragma keywords FOG
#pragma switch _DOCLOUDS CLOUDS
#pragma switch _FOGTEX FOG_RAMP
#pragma switch _MainTex TEXTURED
#pragma switch _MainTex2 SECOND_LAYER
#pragma switch _TargetTex TWO_BODIES
#pragma switch _Opacity DISSOLVES
#pragma switch _Cutout DISSOLVES
#pragma switch _DigCutoffHeight CUT_OFF
#pragma switch _DiscardHeight CUT_OFF
#pragma pass
#include "paper-body.glsl"

#ifdef VERTEX
void main()
{
    Placement card = placement();
    stand(card, toWorld(card, position), normalToWorld(card, normal));
}
#else
void main()
{
    pixel = paint();
}
#endif
