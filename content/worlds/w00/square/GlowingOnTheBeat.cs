using Engine;

namespace Vimbrel.Content.W00;

/// <summary>Makes lamps and windows light up on the first beat of each bar and fade until the next one.</summary>
public sealed class GlowingOnTheBeat : Component
{
    private static readonly ShaderProperty Glow = "_GlowAmt";

    public Band music = null!;

    /// <summary>The material that all glowing objects of the level share.</summary>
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
