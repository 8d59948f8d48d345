using Engine;

namespace Vimbrel.Content;

/// <summary>What all foes are folded from: darker paper, and one bright mark that says where to hit.</summary>
internal static class FoePaper
{
    public static readonly Color Mark = new(1f, 0.66f, 0.12f), Eye = new(0.86f, 0.90f, 0.98f);

    public static Material Card(string name, string fade, float value)
    {
        var card = new Material("Level/Paper") { Name = name };
        card.SetFloat(fade, value);
        return card;
    }
}
