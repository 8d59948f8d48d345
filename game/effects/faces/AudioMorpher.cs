/*
 * Samples each target's curve at the playback time of a labelled audio source every frame and
 * writes the result to the skinned renderer on the same object. Both are looked up once in
 * OnStart, and without either of them nothing moves.
 */
using System;
using Engine;

/// <summary>Makes a figure sing: its blend shapes follow the music, and can emit particles when they open wide.</summary>
public sealed class AudioMorpher : Component, ITInterpolatee
{
    /// <summary>
    /// The gap stops a weight that wavers around one threshold from firing repeatedly: 12, 7, 12
    /// plays the particles once, but 12, 4, 12 plays them twice.
    /// </summary>
    private const float FiresAbove = 10f, ForgetsBelow = 5f;

    public ControlledAudioSourceLabel targetControlledAudioSource;
    public AudioMorphTarget[] morphTargets = [];
    public float weightFactor = 1f;

    private ControlledSkinnedMeshRenderer? skinRenderer;
    private LabeledControlledAudioSource? targetAudioSource;

    public LabeledControlledAudioSource? Target => targetAudioSource;

    public float T
    {
        get => weightFactor;
        set => weightFactor = value;
    }

    protected override void OnStart()
    {
        targetAudioSource = LabeledControlledAudioSource.GetLabeledControlledAudioSource(targetControlledAudioSource);
        skinRenderer = Get<ControlledSkinnedMeshRenderer>();
        if (targetAudioSource is null) this.Error("No audiosource with target label found in scene");
        if (skinRenderer is null) this.Error("AudioMorpher needs a ControlledSkinnedMeshRenderer on the same object.");
    }

    protected override void OnFrame()
    {
        if (!skinRenderer.Exists() || !targetAudioSource.Exists()) return;
        foreach (var target in morphTargets)
        {
            // A curve value of 0.3 with a factor of 0.5 gives 15. The factor is applied after
            // clamping. Pausing gives 0, which closes the mouth and lets the particles fire again.
            var weight = TimeManager.IsPaused
                ? 0f : weightFactor * Math.Clamp(target.morphCurve.Evaluate((float)targetAudioSource.CachedTime) * 100f, 0f, 100f);
            skinRenderer.SetBlendShapeWeight(target.blendIndex, weight);
            if (!target.particleSystem.Exists()) continue;
            if (weight > FiresAbove && !target.particleFired)
            {
                target.particleFired = true;
                target.particleSystem.Play(withChildren: true);
            }
            else if (weight < ForgetsBelow)
            {
                target.particleFired = false;
            }
        }
    }
}
