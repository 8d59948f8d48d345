using System;

namespace Engine;

/// <summary>Draws a sprite in the object's plane.</summary>
public sealed class SpriteRenderer : Renderer
{
    [Serialized] private Sprite? sprite;
    [Serialized] private Color color = Color.White;
    [Serialized] private Vector2 size;

    public Sprite? Sprite
    {
        get => sprite.OrNull();
        set => sprite = value;
    }

    public Color Color
    {
        get => color;
        set => color = value;
    }

    /// <summary>Stretches the sprite to a size in units; 0 is its own size.</summary>
    public Vector2 Size
    {
        get => size;
        set => size = value;
    }

    public override Bounds Bounds => throw new NotImplementedException();
}
