using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>Creates figures of a named kind. All figures of one kind share their mesh, material and controller.</summary>
internal static class FoldedKind
{
    private static readonly Dictionary<string, Parts> Kinds = [];

    static FoldedKind() => CleanStart.Register(Kinds.Clear);

    /// <param name="property">The shader property that is set to <paramref name="value"/> for this kind.</param>
    public static Figure Make(string name, string property, float value, Func<(Puppet Rig, Mesh Body, AnimatorController Moves)> make)
    {
        if (!Kinds.TryGetValue(name, out var parts))
        {
            var (rig, body, moves) = make();
            var card = FigureCard.Make(name);
            card.SetFloat(property, value);
            Kinds.Add(name, parts = new Parts(rig, body, card, moves));
        }

        var figure = new SceneObject(name);
        var skin = parts.Rig.Dress(figure, parts.Rig.Build(figure.Transform), parts.Body, parts.Card);
        var animator = figure.Add<Animator>();
        animator.Controller = parts.Moves;
        return new Figure(figure, skin, animator);
    }

    /// <summary>Creates an enemy. Enemies are dark, so their edges are lightened to stand out against dark ground.</summary>
    public static Figure MakeFoe(string name, string property, float value, Func<(Puppet Rig, Mesh Body, AnimatorController Moves)> make)
    {
        var foe = Make(name, property, value, make);
        foe.Skin.SharedMaterial!.SetFloat("_EdgeLight", 0.9f);
        return foe;
    }

    private sealed record Parts(Puppet Rig, Mesh Body, Material Card, AnimatorController Moves);
}
