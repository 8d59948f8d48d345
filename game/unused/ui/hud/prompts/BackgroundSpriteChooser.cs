using System;
using Engine;

/// <summary>Takes the picture whose shape suits its rectangle best; one that is too wide rather than one that is too narrow.</summary>
public sealed class BackgroundSpriteChooser : Component
{
    public Image targetImage = null!;
    public Sprite?[] sprites = [];

    public static Sprite? Choose(Sprite?[] sprites, float aspect)
    {
        Sprite? best = null;
        var bestAspect = float.NegativeInfinity;
        foreach (var sprite in sprites)
        {
            if (!sprite.Exists()) continue;
            var own = sprite.Area.width / sprite.Area.height;
            var isCloser = MathF.Abs(own - aspect) < MathF.Abs(bestAspect - aspect);
            var bestIsNarrow = bestAspect < aspect;
            if ((isCloser && bestIsNarrow) || (own > aspect && (isCloser || bestIsNarrow))) (best, bestAspect) = (sprite, own);
        }

        return best;
    }

    protected override void OnSizeChanged()
    {
        var area = ((RectTransform)Transform).Rect;
        if (area.height > 0f && targetImage.Exists()) targetImage.Sprite = Choose(sprites, area.width / area.height);
    }
}
