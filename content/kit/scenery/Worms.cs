using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds a worm with a suitcase, who has lost his apple and looks for a new home in every room.</summary>
public static class Worms
{
    internal static readonly Color Skin = new(0.94f, 0.62f, 0.58f), Pale = new(1f, 0.82f, 0.74f);

    private static readonly Color Leather = new(0.62f, 0.36f, 0.22f), Ink = new(0.16f, 0.13f, 0.2f);

    /// <summary>
    /// Adds the worm. He speaks his line when the hero comes near for the first time, and whenever the hero talks to him.
    /// </summary>
    public static SceneObject Worm(this Scenery scenery, Vector3 at, string line, float degrees = 20f)
    {
        var card = new Card { Fineness = 0.4f };
        // The worm sits upright, with his tail on the ground.
        ReadOnlySpan<Vector3> rings = [new(0.62f, 0.12f, 0.12f), new(0.42f, 0.14f, 0.06f), new(0.2f, 0.17f, 0f), new(0.04f, 0.32f, -0.02f),
            new(0f, 0.52f, -0.04f), new(0.01f, 0.72f, -0.06f), new(0f, 0.95f, -0.1f)];
        for (var i = 0; i < rings.Length; i++)
            card.Ball(rings[i], i == rings.Length - 1 ? 0.21f : 0.13f + i * 0.008f, i % 2 == 0 ? Skin : Pale, i % 2 == 0 ? Skin : Pale);
        foreach (var side in (float[])[-0.08f, 0.08f])
            card.Paint(Color.White).Block(side, 0.96f, -0.29f, 0.1f, 0.12f, 0.04f).Paint(Ink)
                .Block(side, 0.97f, -0.32f, 0.05f, 0.07f, 0.03f);
        card.At(0f, 1.12f, -0.1f).Paint(Ink).Cone(10, 0.24f, 0.24f, 0f, 0.03f).Cone(10, 0.15f, 0.14f, 0.03f, 0.2f)
            .Paint(scenery.Palette.Cloth).Cone(10, 0.16f, 0.155f, 0.03f, 0.08f);
        card.At(-0.42f, 0f, -0.05f, -12f).Paint(Leather).Block(0f, 0f, 0f, 0.5f, 0.34f, 0.2f).Paint(scenery.Palette.Gold)
            .Block(-0.14f, 0f, -0.01f, 0.05f, 0.36f, 0.2f).Block(0.14f, 0f, -0.01f, 0.05f, 0.36f, 0.2f).Paint(Ink)
            .Block(0f, 0.34f, 0f, 0.16f, 0.06f, 0.05f);
        var worm = scenery.Place("Worm", card, at, degrees);
        var nods = worm.Add<Swaying>();
        (nods.degrees, nods.seconds) = (new Vector3(2f, 6f, 3f), 2.88f);
        scenery.Light.Shade(at, 0.6f);

        var near = scenery.Area("Near the worm", at - new Vector3(2.6f, 0f, 2.6f), at + new Vector3(2.6f, 2f, 2.6f));
        var says = worm.Says(line);
        near.Begins.Then(says, near.Rest);
        var asked = worm.Add<UseableRelay>();
        asked.useType = UseType.Interact;
        Starters.Reach(worm, new Vector3(0f, 0f, -0.9f), "EMPTY", "ACTION_TALK").walkBeforeInteract = InteractType.None;
        new Signal(asked.activations).Then(says);
        return worm;
    }
}
