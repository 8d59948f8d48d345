using Engine;

namespace Vimbrel.Content;

/// <summary>Looks up from as far below the water as the eye is above it: what it sees is what the water shows, head over heels.</summary>
internal sealed class EyeBelowWater : Component
{
    public Transform eye = null!;
    public float surface;

    protected override void OnStart() => ShaderGlobals.SetFloat("_WATERLEVEL", surface);

    protected override void OnPreCull()
    {
        var at = eye.Position;
        Transform.SetPlacement(at with { y = 2f * surface - at.y }, Quaternion.Euler(-Views.Pitch, 0f, 0f));
    }
}
