using Engine;

namespace Vimbrel.Content;

/// <summary>Moves the camera that renders reflections: it mirrors the main camera's position at the water's surface and looks up.</summary>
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
