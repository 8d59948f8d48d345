using Engine;

namespace Quenby.Launcher;

/// <summary>Dyes a picture or a text.</summary>
public sealed class ImageColorInterpolatee : Component, IInterpolatee
{
    [Serialized] internal Graphic? image;
    [Serialized] internal Color originColor = Color.White;
    [Serialized] internal Color destinationColor = Color.White;
    [Serialized] internal float t;
    [Serialized] internal bool setAtStart;

    /// <summary>At 0 it isn't there at all.</summary>
    [Serialized] internal bool disableAtZero;

    public float T
    {
        get => t;
        set
        {
            t = value;
            if ((image ??= Get<Graphic>()).OrNull() is not { } shown) return;
            shown.Color = Color.Lerp(originColor, destinationColor, t);
            shown.Enabled = !disableAtZero || t > 0f;
        }
    }

    protected override void OnStart()
    {
        if (setAtStart) T = t;
    }
}
