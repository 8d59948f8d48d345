using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Keeps a decoration at the upper edge of the view: left (-1), centre (0) or right (1). Its size on the screen doesn't depend on the zoom.
/// </summary>
internal sealed class Wing : Component
{
    /// <summary>The camera's orthographic size (half the height of the view) at which the decoration has its original size.</summary>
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
