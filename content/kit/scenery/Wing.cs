using Engine;

namespace Vimbrel.Content;

/// <summary>Hangs in the picture's upper edge, on its left (-1), in its middle (0) or on its right (1), and keeps its size there however
/// much of the stage is seen.</summary>
internal sealed class Wing : Component
{
    /// <summary>Half the height of the picture for which it was cut.</summary>
    private const float CutFor = 5.5f;

    public Camera eye = null!;
    public float side;

    private float height;
    private float aspect;

    protected override void OnStart() => Fit();
    protected override void OnAfterFrame() => Fit();

    private void Fit()
    {
        if (eye.OrthographicSize == height && eye.Aspect == aspect) return;
        (height, aspect) = (eye.OrthographicSize, eye.Aspect);
        Transform.LocalPosition = new Vector3(side * height * aspect, height, Wings.Depth);
        Transform.LocalScale = Vector3.One * (height / CutFor);
    }
}
