using Engine;

namespace Vimbrel.Content.W00;

/// <summary>Lets lamps and windows shine up with the first beat of each bar, and sink until the next.</summary>
public sealed class GlowingOnTheBeat : Component
{
    private static readonly ShaderProperty Glow = "_GlowAmt";

    public Band music = null!;

    /// <summary>What all that shines in the level is made of.</summary>
    public Material lit = null!;

    public float secondsPerBar = 1.5f;
    public float least = 0.5f;
    public float most = 0.95f;

    protected override void OnFrame()
    {
        var left = 1f - music.PlaybackTime / secondsPerBar % 1f;
        lit.SetFloat(Glow, least + (most - least) * left * left);
    }
}
