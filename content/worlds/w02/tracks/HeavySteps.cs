using Engine;

namespace Vimbrel.Content.W02;

/// <summary>Makes the footsteps of the wind-up man audible and shakes the camera.</summary>
public sealed class HeavySteps : Component
{
    public ControlledAudioSource steps = null!;
    public CameraShake shake = Shakes.Small;

    /// <summary>Called by the animation clips when a foot touches the ground.</summary>
    private void StepHandler(int foot)
    {
        steps.Play();
        CameraManager.CameraController?.SetCameraShake(shake, this);
    }
}
