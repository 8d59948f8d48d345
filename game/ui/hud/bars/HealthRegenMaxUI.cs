/*
 * Moves the mark to the section that belongs to RegenHealthMax whenever the gauge is rebuilt. A
 * visible mark first fades out, HandleFade then calls Move, and the mark glides to its new height
 * while fading in. A hidden mark, or one without a tween, moves immediately.
 */
using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>A mark on the gauge that shows up to which value the hero's health regenerates.</summary>
public sealed class HealthRegenMaxUI : Component
{
    public HealthBarUI healthBar = null!;

    /// <summary>Tween for the visibility of the regeneration mark: hidden at 0, visible at 1.</summary>
    public TInterpolator? fadeInterpolator;

    public float moveDuration = 3f;
    public ExtendedCurve interpolation = new();

    private Vector3 startPosition;
    private Vector3 target;
    /// <summary>
    /// Infinity means that no movement is running, so OnFrame does nothing until the first Move.
    /// </summary>
    private float movedFor = float.PositiveInfinity;

    protected override void OnStart()
    {
        startPosition = Transform.LocalPosition;
        healthBar.OnSectionsRebuilt += HandleSections;
        if (fadeInterpolator.Exists()) fadeInterpolator.OnStateChanged += HandleFade;
    }

    protected override void OnFrame()
    {
        if (movedFor > moveDuration) return;
        movedFor += Time.Delta;
        // After 1.5 of 3 seconds the share is 0.5. The limit of 1 makes the last step end exactly
        // at the end of the curve, and a duration of 0 arrives in a single frame.
        var share = moveDuration > 0f ? MathF.Min(movedFor / moveDuration, 1f) : 1f;
        Transform.LocalPosition = Vector3.Lerp(startPosition, target, Math.Clamp(interpolation.Get(share), 0f, 1f));
    }

    private void HandleSections(float health, float maxHealth)
    {
        if (fadeInterpolator is { IsDestroyed: false, T: not 0f } fade) fade.SetTarget(0f);
        else Move();
    }

    private void HandleFade(TInterpolator fade, TInterpolatorState state)
    {
        if (state == TInterpolatorState.BackwardsReached) Move();
    }

    private void Move()
    {
        // Without a hero, a positive limit or a section in that slot, the mark stays where it is
        // and isn't faded in. Slot 0 is the base, so a limit of 4 selects the fifth section.
        if (!PlayerManager.PlayerManagerAndPlayerExists || PlayerManager.Health is not { RegenHealthMax: > 0 and var piece }
            || healthBar.GetSection(piece) is not { } section)
            return;
        (startPosition, target, movedFor) = (Transform.LocalPosition, Transform.LocalPosition with { y = section.LocalPosition.y }, 0f);
        fadeInterpolator.OrNull()?.SetTarget(1f);
    }
}
