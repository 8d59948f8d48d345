using System;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>Lets the hero kick a lamp only if it can roll away from him.</summary>
public sealed class FreeToRoll : Component
{
    public GridSliderPingable slider = null!;
    public UseableRelay kicked = null!;

    protected override void OnFrame()
    {
        // On his way to the lamp, the hero can briefly be on another side of it. This must not cancel the kick.
        if (slider.IsRunning || PlayerManager.State.IsAny(PlayerState.AutoWalking | PlayerState.Interacting)) return;
        // The lamp's own cell counts as the first of the two.
        var way = slider.StoredDirection * 2f;
        kicked.CanBeUsed = slider.ReachTestObject((int)MathF.Round(way.x), (int)MathF.Round(way.y), isPlayerMove: true, out _);
    }
}
