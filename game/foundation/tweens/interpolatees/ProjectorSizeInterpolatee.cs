/*
 * Scales a projector's orthographic size by the tween's value, relative to the size read in
 * OnCreated, so that a value of 1 stands for that size.
 */
using Engine;

/// <summary>Lets a tween control the size of a projected image.</summary>
public sealed class ProjectorSizeInterpolatee : Component, ITInterpolatee
{
    public Projector? projector;

    /// <summary>Whether the size can't decrease, except to 0.</summary>
    public bool onlyIncrease;

    private float originalSize = 1f;

    public float T
    {
        get => projector.Exists() && originalSize > 0f ? projector.OrthographicSize / originalSize : 0f;
        set
        {
            if (!projector.Exists()) return;
            var size = originalSize * value;
            // With onlyIncrease, an original size of 4 and a current size of 3, a value of 0.5
            // gives 2 and is ignored, while 0 still sets the size to 0.
            if (!onlyIncrease || size <= 0f || size >= projector.OrthographicSize) projector.OrthographicSize = size;
        }
    }

    protected override void OnCreated()
    {
        if (!projector.Exists()) projector = Get<Projector>();
        if (projector is null) this.Error("There is no projector to change. Set projector, or add a Projector to this object.");
        else originalSize = projector.OrthographicSize;
    }
}
