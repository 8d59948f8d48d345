using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Opens the curtain, lifts the name and leads the eye to the hero.</summary>
public sealed class Opening : Component
{
    /// <summary>What the level has built between its wings.</summary>
    private const float StageHalfWidth = 12.4f;

    private const float NameHalfWidth = 6.4f;

    /// <summary>Seconds until the curtain opens.</summary>
    private const float Opens = 1.1f;

    /// <summary>Half the height of the tallest picture: more would show where the curtain hangs.</summary>
    private const float Tallest = 10f;

    public Transform left = null!;
    public Transform right = null!;
    public Transform title = null!;
    public Stroll hero = null!;

    /// <summary>The curtain's sound.</summary>
    public AudioSource rings = null!;

    private Camera eye = null!;
    private Vector3 focus;
    private float seconds;

    /// <summary>In these the graphics card gets to know the level: they may take long, and nobody should miss the beginning.</summary>
    private int firstFrames = 5;

    protected override void OnStart()
    {
        eye = Get<Camera>()!;
        Show();
    }

    protected override void OnAfterFrame()
    {
        if (firstFrames > 0)
        {
            firstFrames--;
            hero.waits += Time.Delta;
        }
        else
        {
            var wasClosed = seconds < Opens;
            seconds += Time.Delta;
            if (wasClosed && seconds >= Opens) rings.Play();
        }

        Show();
    }

    private void Show()
    {
        var open = Ease(seconds, Opens, 4.3f);
        // The cloth bunches up, and leaves altogether when the eye comes closer.
        open += 0.2f * Ease(seconds, 5.6f, 8.5f);
        left.LocalScale = right.LocalScale = new Vector3(1f - 0.82f * open, 1f, 1f - 0.35f * open);
        // The name hangs large before the cloth, gives way to the town, and goes up at last. Narrow pictures have it smaller.
        var small = Ease(seconds, 1.3f, 4.2f);
        title.LocalPosition = new Vector3(0f, 10.9f + 4.7f * small + 6f * Ease(seconds, 6.2f, 8.6f), -5.3f);
        title.LocalScale = Vector3.One * Math.Min(1.45f - 0.45f * small, Tallest * eye.Aspect / NameHalfWidth);

        Look(near: Ease(seconds, 5.6f, 9.5f), follows: seconds >= 6f);
    }

    /// <summary>Shows the whole stage at first and the hero's surroundings in the end, in pictures of every shape.</summary>
    private void Look(float near, bool follows)
    {
        // A picture that is narrow shows more above, until the name or his way fits in.
        var whole = Math.Clamp(NameHalfWidth * 1.45f / eye.Aspect, 7.25f, Tallest);
        var close = Math.Clamp(4.5f / eye.Aspect, 4.4f, 7.25f);

        var at = hero.Transform.Position;
        var aside = Math.Max(0f, StageHalfWidth - close * eye.Aspect);
        var lowest = MiddleAbove(close, 3.6f);
        var follow = new Vector3(Math.Clamp(at.x, -aside, aside), 0f, Math.Clamp(at.z + at.y * 1.4f + 0.9f, lowest, Math.Max(lowest, 4.6f)));
        focus = follows ? Vector3.Lerp(focus, follow, 1f - MathF.Exp(-2.2f * Time.Delta)) : follow;
        eye.OrthographicSize = whole + (close - whole) * near;
        Transform.Position = Views.PlaceFor(Vector3.Lerp(new Vector3(0f, 0f, MiddleAbove(whole, 4.2f)), focus, near));
    }

    /// <summary>How far back the middle of a picture lies whose lower edge is so far below the middle of the stage, near the footlights.</summary>
    private static float MiddleAbove(float halfHeight, float below) => (halfHeight - below) / MathF.Sin(Angles.ToRadians(Views.Pitch));

    private static float Ease(float at, float from, float to)
    {
        var t = Math.Clamp((at - from) / (to - from), 0f, 1f);
        return t * t * (3f - 2f * t);
    }
}
