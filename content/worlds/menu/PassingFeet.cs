using System;
using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Shows the feet of a person who walks past the attic door after a minute without any input.</summary>
public sealed class PassingFeet : Component
{
    private const float Stride = 1.7f, StepSeconds = 0.55f, Lift = 0.06f;

    public Transform[] feet = [];

    /// <summary>Positions on the x axis at which the feet appear and disappear.</summary>
    public float from, to;

    /// <summary>Seconds without input before the feet appear, and between two appearances.</summary>
    public float patience = 60f;

    private float quiet;
    private bool isLeaving;

    /// <summary>Whether the feet are visible.</summary>
    public bool IsPassing => quiet > patience;

    private float Way => Math.Abs(to - from) / Stride * StepSeconds;

    protected override void OnStart() => Show();

    protected override void OnFrame()
    {
        // Once the footsteps have started, input no longer interrupts them.
        if (!IsPassing && (InputManager.AnyInputButton || Mouse.HasMoved || Touches.Count > 0)) quiet = 0f;
        var was = IsPassing;
        quiet += Time.UnscaledDelta;
        if (quiet > patience + Way) (quiet, isLeaving) = (0f, !isLeaving);
        if (was || IsPassing) Show();
    }

    private void Show()
    {
        var steps = (quiet - patience) / StepSeconds;
        for (var i = 0; i < feet.Length; i++)
        {
            feet[i].Object.SetActive(IsPassing);
            // The two feet are half a cycle apart, so that one foot stands still while the other one moves.
            var round = steps / 2f + i * 0.5f;
            var going = Math.Clamp((round - MathF.Floor(round)) * 2f, 0f, 1f);
            var place = (MathF.Floor(round) + going * going * (3f - 2f * going) - i * 0.5f) * Stride * 2f;
            var (start, side) = isLeaving ? (to, -1f) : (from, 1f);
            feet[i].LocalScale = new Vector3(side * MathF.Sign(to - from), 1f, 1f);
            feet[i].LocalPosition = feet[i].LocalPosition with
            {
                x = start + place * side * MathF.Sign(to - from), y = Lift * MathF.Sin(going * MathF.PI)
            };
        }
    }
}
