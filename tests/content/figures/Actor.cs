using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content.Tests;

/// <summary>Replaces the game's components for a figure: moves it by root motion and records the events of its clips.</summary>
internal sealed class Actor : Component
{
    public List<string> Calls { get; } = [];

    protected override void OnAnimatorMove()
    {
        var animator = Get<Animator>()!;
        Transform.Position += animator.DeltaPosition;
        Transform.Rotation = animator.DeltaRotation * Transform.Rotation;
    }

    private void StepHandler(int foot) => Calls.Add($"Step {foot}");
    private void AttackSoundAnimationHandler(int blow) => Calls.Add($"Blow {blow}");
    private void InteractAnimationEventHandler() => Calls.Add("Use");
    private void HandleAnimationEvent(ClipEvent call) => Calls.Add(call.text);
}
