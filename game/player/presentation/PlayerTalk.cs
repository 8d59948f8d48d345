using System;
using Engine;

/// <summary>Animates the hero's head and arms while he talks.</summary>
public sealed class PlayerTalk : TalkingAnimator
{
    /// <summary>Weight of the animation layer for the arms; <see cref="headPower"/> is that for the head.</summary>
    public float armPower;

    public float headPower;
    public float transitionSpeed = 5f;
    public int armLayer = 1;
    public int headLayer = 2;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (PlayerManager.ControlledAnimator is not { } animator) return;
        Blend(armLayer, armPower);
        Blend(headLayer, headPower);

        void Blend(int layer, float power)
        {
            var weight = animator.GetLayerWeight(layer);
            if (!isTalking && weight <= 0f) return;
            weight += ((isTalking ? power : 0f) - weight) * Math.Clamp(Time.Delta * transitionSpeed, 0f, 1f);
            // The layer's weight approaches 0 more and more slowly. Below this value, the difference is invisible, so the weight is set to
            // 0.
            animator.SetLayerWeight(layer, !isTalking && weight < 0.002f ? 0f : weight);
        }
    }
}
