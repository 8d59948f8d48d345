namespace Engine;

/// <summary>Displays any texture, for example a download, a video or the output of a camera.</summary>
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

    /// <summary>The visible part of the texture. Outside the range from 0 to 1, the texture repeats.</summary>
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
