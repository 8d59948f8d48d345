/*
 * Picks a background again whenever the rectangle's size changes, using the static Choose, which
 * depends only on its arguments.
 */
using System;
using Engine;

/// <summary>Selects the sprite whose aspect ratio fits the rectangle best, preferring too wide ones to too narrow ones.</summary>
public sealed class BackgroundSpriteChooser : Component
{
    public Image targetImage = null!;
    public Sprite?[] sprites = [];

    public static Sprite? Choose(Sprite?[] sprites, float aspect)
    {
        Sprite? best = null;
        // Counts as infinitely narrow, so the first existing sprite is accepted. If there is none,
        // the result is null.
        var bestAspect = float.NegativeInfinity;
        foreach (var sprite in sprites)
        {
            if (!sprite.Exists()) continue;
            var own = sprite.Area.width / sprite.Area.height;
            var isCloser = MathF.Abs(own - aspect) < MathF.Abs(bestAspect - aspect);
            var bestIsNarrow = bestAspect < aspect;
            // A wider sprite replaces a narrow one even if it is further away. For an aspect of
            // 1.6, 1.78 replaces 1.5, then 1.7 replaces 1.78, but a later 1.5 is rejected.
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
