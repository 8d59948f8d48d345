using Engine;

namespace Vimbrel.Content.W02;

/// <summary>One hears where he treads, and sees it: the picture shakes a little.</summary>
public sealed class HeavySteps : Component
{
    public ControlledAudioSource steps = null!;
    public CameraShake shake = Shakes.Small;

    /// <summary>Called by his clips whenever a foot comes down.</summary>
    private void StepHandler(int foot)
    {
        steps.Play();
        CameraManager.CameraController?.SetCameraShake(shake, this);
    }
}
