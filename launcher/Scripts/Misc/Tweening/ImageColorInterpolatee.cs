using Engine;

namespace Quenby.Launcher;

/// <summary>Controls the colour of an image or text.</summary>
public sealed class ImageColorInterpolatee : Component, IInterpolatee
{
    [Serialized] internal Graphic? image;
    [Serialized] internal Color originColor = Color.White;
    [Serialized] internal Color destinationColor = Color.White;
    [Serialized] internal float t;
    [Serialized] internal bool setAtStart;

    /// <summary>Whether the image or text is disabled at 0.</summary>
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
