using System;
using Engine;

/// <summary>A cloud of gas that grows and wobbles while activated.</summary>
public sealed class GasCloud : Component, IMockup
{
    public bool activated;
    public float size = 2f;

    /// <summary>Speed in metres per second at which the cloud grows and shrinks.</summary>
    public float speed = 2f;

    public void Activate() => Set(true);
    public void Deactivate() => Set(false);

    protected override void OnFrame()
    {
        var wobble = size + MathF.Sin(Time.Now * 3f) * 0.1f;
        Transform.LocalScale = Vector3.MoveTowards(Transform.LocalScale, activated
            ? Vector3.One * wobble : Vector3.Zero, speed * Time.Delta);
    }

    private void Set(bool isActive)
    {
        activated = isActive;
        Get<Collider>()?.Enabled = isActive;
    }
}
