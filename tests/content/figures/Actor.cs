using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content.Tests;

/// <summary>Stands in for the game beside a figure's animator: goes where its clips carry it, and writes down what they call.</summary>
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
