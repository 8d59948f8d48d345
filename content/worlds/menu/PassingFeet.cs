using System;
using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Somebody goes past the attic's door. One sees only his feet, and only when nobody has touched anything for a minute.</summary>
public sealed class PassingFeet : Component
{
    private const float Stride = 1.7f, StepSeconds = 0.55f, Lift = 0.06f;

    public Transform[] feet = [];

    /// <summary>From where to where, to the right.</summary>
    public float from, to;

    /// <summary>Seconds without a press before he comes, and between his ways.</summary>
    public float patience = 60f;

    private float quiet;
    private bool isLeaving;

    /// <summary>He is there now.</summary>
    public bool IsPassing => quiet > patience;

    private float Way => Math.Abs(to - from) / Stride * StepSeconds;

    protected override void OnStart() => Show();

    protected override void OnFrame()
    {
        // Whoever has heard him coming hears him out.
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
            // Each foot stands while the other one goes.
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
