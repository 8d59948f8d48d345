namespace Engine;

/// <summary>Shows any texture: a download, a video, what a camera has drawn.</summary>
public sealed class RawImage : Graphic
{
    [Serialized] private Texture? texture;
    [Serialized] private Rect textureArea = new(0f, 0f, 1f, 1f);

    public Texture? Texture
    {
        get => texture.OrNull();
        set
        {
            if (ReferenceEquals(texture, value)) return;
            texture = value;
            Canvases.MarkChanged(Transform);
        }
    }

    /// <summary>The part of the texture that is shown; beyond 0 to 1 it repeats.</summary>
    public Rect TextureArea
    {
        get => textureArea;
        set
        {
            if (textureArea == value) return;
            textureArea = value;
            Canvases.MarkChanged(Transform);
        }
    }

    internal override void Draw(CanvasPainter painter)
    {
        var area = Area.Rect;
        painter.Add(Texture, new GraphicQuad(area.x, area.y, area.XMax, area.YMax, textureArea.x, textureArea.y, textureArea.XMax,
            textureArea.YMax));
    }
}
