using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>
/// Draws attention to a musical flower that the hero should hit. The flower thumps every few seconds and leans towards the hero when he is
/// near, until its story variable is set.
/// </summary>
public sealed class Beckoning : Component
{
    /// <summary>The story variable that is set once the hero has played this musical flower.</summary>
    public Variable played;

    /// <summary>
    /// The story variable that makes the flower start to thump. If it is the same as <see cref="played"/>, the flower starts immediately.
    /// </summary>
    public Variable waitsFor;

    public ControlledAudioSource voice = null!;

    /// <summary>
    /// Seconds from one thumping sound of the flower to the next (four strokes of the clock), and the distance in metres within which the
    /// flower leans towards the hero.
    /// </summary>
    private const float Pause = 5.76f, Near = 5f;

    private float sinceBeat;
    private float bow;

    protected override void OnFrame()
    {
        var calls = VariableManager.Get(played) == 0 && (waitsFor == played || VariableManager.Get(waitsFor) != 0);
        var way = PlayerManager.PlayerExists ? (PlayerManager.Position - Transform.Position) with { y = 0f } : default;
        var isNear = calls && way != default && way.Length < Near;
        bow += ((isNear ? 1f : 0f) - bow) * MathF.Min(1f, 4f * Time.Delta);
        sinceBeat += Time.Delta;
        if (calls && sinceBeat >= Pause)
        {
            sinceBeat = 0f;
            voice.Play();
        }

        // Two short thumps that squash the flower.
        var beat = calls ? Thud(sinceBeat) + Thud(sinceBeat - 0.36f) : 0f;
        Transform.LocalScale = new Vector3(1f + 0.16f * beat, 1f - 0.2f * beat, 1f + 0.16f * beat);
        var lean = way == default ? default : way.Normalized * (bow * (11f + 6f * MathF.Sin(Time.Now * MathF.Tau / 1.44f)));
        Transform.LocalRotation = Quaternion.Euler(lean.z, 0f, -lean.x);
    }

    private static float Thud(float since) => since < 0f ? 0f : MathF.Exp(-7f * since);
}
