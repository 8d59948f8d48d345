using System;

namespace Engine;

/// <summary>An image of a touch control: a button, ring or knob.</summary>
[Serializable]
public sealed class TouchSprite
{
    [Serialized] private Sprite? idleSprite;
    [Serialized] private Vector2 size = new(15f, 15f);
    [Serialized] private Color idleColor = new(1f, 1f, 1f, 0.5f);

    public Sprite? IdleSprite
    {
        get => idleSprite;
        set
        {
            idleSprite = value;
            Refresh();
        }
    }

    /// <summary>Size in percent of the screen's height.</summary>
    public Vector2 Size
    {
        get => size;
        set
        {
            size = value;
            Refresh();
        }
    }

    public Color IdleColor
    {
        get => idleColor;
        set
        {
            idleColor = value;
            Refresh();
        }
    }

    /// <summary>The image in the canvas of the touch controls; null until it is created.</summary>
    public Image? Image { get; private set; }

    public bool IsBuilt => Image.Exists();

    /// <summary>Creates the image as a child of the control, in front of existing images.</summary>
    public void Build(string name, Transform control)
    {
        if (IsBuilt) return;
        var picture = new SceneObject(name, typeof(RectTransform));
        picture.Transform.SetParent(control, keepWorldPlacement: false);
        Image = picture.Add<Image>();
        Image.TakesPointer = false;
        Refresh();
    }

    public void Delete()
    {
        Image.OrNull()?.Object.Destroy();
        Image = null;
    }

    internal void Show(bool visible)
    {
        if (Image.Exists()) Image.Enabled = visible;
    }

    /// <summary>Moves the image relative to the centre of its control, in pixels.</summary>
    internal void Move(Vector2 pixels)
    {
        if (Image.Exists()) Image.Area.AnchoredPosition = pixels * (UnitsPerPercent * 100f / Display.Height);
    }

    private float UnitsPerPercent => (Canvases.RootOf(Image!.Transform)?.ReferenceHeight ?? Display.Height) / 100f;

    private void Refresh()
    {
        if (!Image.Exists()) return;
        Image.Sprite = idleSprite;
        Image.Color = idleColor;
        Image.Area.SizeDelta = size * UnitsPerPercent;
    }
}
