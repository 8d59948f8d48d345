using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Opens the curtain, lifts the name and leads the eye to the hero.</summary>
public sealed class Opening : Component
{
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
    private CameraController follower = null!;
    private float seconds;

    /// <summary>In these the graphics card gets to know the level: they may take long, and nobody should miss the beginning.</summary>
    private int firstFrames = 5;

    protected override void OnStart()
    {
        eye = Get<Camera>()!;
        follower = Get<CameraController>()!;
        follower.isActive = false;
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

        var near = Ease(seconds, 5.6f, 9.5f);
        Look(near);
        if (near < 1f) return;
        follower.isActive = true;
        Destroy();
    }

    /// <summary>Shows the whole stage at first and in the end what the level's camera will show.</summary>
    private void Look(float near)
    {
        // A picture that is narrow shows more above, until the name fits in.
        var whole = Math.Clamp(NameHalfWidth * 1.45f / eye.Aspect, 7.25f, Tallest);
        eye.OrthographicSize = whole + (follower.GetOrthographicSize() - whole) * near;
        // Its lower edge lies so far below the middle of the stage, near the footlights.
        var middle = new Vector3(0f, 0f, (whole - 4.2f) / MathF.Sin(Angles.ToRadians(Views.Pitch)));
        Transform.Position = Vector3.Lerp(Views.PlaceFor(middle), follower.GetTargetPosition() + follower.GetTargetOffset(), near);
    }

    private static float Ease(float at, float from, float to)
    {
        var t = Math.Clamp((at - from) / (to - from), 0f, 1f);
        return t * t * (3f - 2f * t);
    }
}
