using System;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>
/// A place where the wind-up man's hat can be a bridge. The barriers at its ends are open only while he sits there. This isn't saved but
/// derived from his position, so that the barriers always match it, even in saves in which they didn't.
/// </summary>
public sealed class HatBridge : Component
{
    /// <summary>Distance in metres within which the wind-up man counts as being at a position.</summary>
    private const float Here = 0.3f;

    /// <summary>Height of the hat above the wind-up man's feet, up to which the hero can walk on it, in metres.</summary>
    private const float Low = 0.8f;

    /// <summary>Distance in metres from the hero's centre at which he doesn't touch a barrier.</summary>
    private const float Clear = 0.4f;

    public Transform man = null!;
    public Transform hat = null!;
    public Animator animator = null!;

    /// <summary>The position of the wind-up man's feet when he sits here.</summary>
    public Transform seat = null!;

    /// <summary>The barriers at both ends, which this component opens and closes.</summary>
    public BoxCollider[] barriers = [];

    public bool IsManHere => IsManAt(seat);

    /// <summary>Whether the hero stands between the barriers or in one of them.</summary>
    public bool HoldsHero
    {
        get
        {
            if (!PlayerManager.PlayerExists) return false;
            var hero = Transform.InverseTransformPoint(PlayerManager.Position);
            var end = Transform.InverseTransformPoint(barriers[0].Transform.Position);
            return MathF.Abs(hero.x) < barriers[0].Size.x / 2f && MathF.Abs(hero.y) < 1f && MathF.Abs(hero.z) < MathF.Abs(end.z) + Clear;
        }
    }

    // The hat is still low when he begins to stand up.
    private bool IsHatLow => hat.Position.y - man.Position.y < Low && !animator.GetCurrentState(0).Is(WindUpMan.StandUp)
        && !animator.GetNextState(0).Is(WindUpMan.StandUp);

    /// <summary>Whether the wind-up man rests at a position.</summary>
    public static bool IsManAt(Transform place) => TrainManMovement.State == TrainManMovement.MovementState.Stopped
        && TrainManMovement.Transform is { } man && Vector3.Distance(man.Position, place.Position) < Here;

    // A save is loaded with open barriers, because the hero may stand on the hat.
    protected override void OnStart() => Open(true);

    /// <summary>Runs after the animation has moved the hat.</summary>
    protected override void OnAfterFrame()
    {
        var isOpen = IsManHere && IsHatLow;
        // The barriers never enclose the hero. If he stands between them, he can leave in both directions first.
        if (isOpen || !HoldsHero) Open(isOpen);
    }

    private void Open(bool isOpen)
    {
        foreach (var barrier in barriers) barrier.Enabled = !isOpen;
    }
}
