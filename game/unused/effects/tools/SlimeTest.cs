/*
 * Replays one projector effect by animating two shader values of its material. On each key press,
 * OnFrame sets both values to 0, replays the particles and replaces any running routine with a new
 * Run. Run raises _Step to 1 frame by frame, waits, then raises _Fade to 1 in the same way, with
 * Advance calculating each new share.
 */
using System.Collections;
using Engine;
using QuenbyCore.Utility;

/// <summary>Shows a splash of slime when the space bar is pressed. The splash spreads, waits and fades out.</summary>
public sealed class SlimeTest : Component
{
    private static readonly ShaderProperty Step = "_Step", Fade = "_Fade";

    /// <summary>Seconds in which the splash spreads.</summary>
    public float stepTime = 1f;
    public float waitBeforeFade = 1f;
    public float fadeTime = 0.2f;

    public Projector projector = null!;
    public ParticleSystem? particleSys;

    protected override void OnFrame()
    {
        if (!Keyboard.WentDown(Key.Space) || projector.Material is not { } material) return;
        material.SetFloat(Step, 0f);
        material.SetFloat(Fade, 0f);
        particleSys.OrNull()?.Play(withChildren: true);
        // Without this, an earlier splash that is still running would keep writing to the same two
        // shader values as the new one.
        StopAllRoutines();
        StartRoutine(Run(material));
    }

    private IEnumerator Run(Material material)
    {
        for (var spread = 0f; spread < 1f;)
        {
            material.SetFloat(Step, spread = Advance(spread, stepTime));
            yield return Wait.FrameEnd;
        }

        yield return Wait.Seconds(waitBeforeFade);
        for (var faded = 0f; faded < 1f;)
        {
            material.SetFloat(Fade, faded = Advance(faded, fadeTime));
            yield return Wait.FrameEnd;
        }
    }

    private static float Advance(float share, float seconds) =>
        MathUtility.MoveTowards(share, 1f, MathUtility.Inverse(seconds), Time.Delta);
}
