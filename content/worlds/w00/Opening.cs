using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Opens the curtain, lifts the name and leads the eye to the hero.</summary>
public sealed class Opening : Component
{
    public Transform left = null!;
    public Transform right = null!;
    public Transform title = null!;
    public Stroll hero = null!;

    /// <summary>The curtain's sound.</summary>
    public AudioSource rings = null!;

    private Camera eye = null!;
    private Vector3 focus;
    private float begun;

    protected override void OnStart()
    {
        eye = Get<Camera>()!;
        begun = Time.Now;
        rings.PlayAt(Sound.Clock + 1.1);
        Show(0f);
    }

    protected override void OnAfterFrame() => Show(Time.Now - begun);

    private void Show(float seconds)
    {
        var open = Ease(seconds, 1.1f, 4.3f);
        // The cloth bunches up, and leaves altogether when the eye comes closer.
        open += 0.2f * Ease(seconds, 5.6f, 8.5f);
        left.LocalScale = right.LocalScale = new Vector3(1f - 0.82f * open, 1f, 1f - 0.35f * open);
        // The name hangs large before the cloth, gives way to the town, and goes up at last.
        var small = Ease(seconds, 1.3f, 4.2f);
        title.LocalPosition = new Vector3(0f, 10.9f + 4.7f * small + 6f * Ease(seconds, 6.2f, 8.6f), -5.3f);
        title.LocalScale = Vector3.One * (1.45f - 0.45f * small);

        var near = Ease(seconds, 5.6f, 9.5f);
        var at = hero.Transform.Position;
        var follow = new Vector3(Math.Clamp(at.x, -4.6f, 4.6f), 0f, Math.Clamp(at.z + at.y * 1.4f + 0.9f, 2.3f, 4.6f));
        focus = seconds < 6f ? follow : Vector3.Lerp(focus, follow, 1f - MathF.Exp(-2.2f * Time.Delta));
        eye.OrthographicSize = 7.25f - 2.85f * near;
        Transform.Position = Views.PlaceFor(Vector3.Lerp(new Vector3(0f, 0f, 5.2f), focus, near));
    }

    private static float Ease(float at, float from, float to)
    {
        var t = Math.Clamp((at - from) / (to - from), 0f, 1f);
        return t * t * (3f - 2f * t);
    }
}
