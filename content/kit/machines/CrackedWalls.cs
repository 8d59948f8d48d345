using System;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Adds walls that the hero can break with his sword.</summary>
public static class CrackedWalls
{
    /// <summary>
    /// Adds a wall of loose stones across a path along z. Each hit removes a row of stones; the last hit opens the path permanently.
    /// </summary>
    /// <returns>Raised when the wall falls.</returns>
    public static Signal CrackedWall(this Scenery scenery, string name, Vector3 at, float degrees = 0f, float width = 2f, int blows = 3)
    {
        const float row = 0.5f, deep = 0.4f;
        var height = blows * row;
        var holder = new SceneObject(name) { Transform = { Position = at, Rotation = Quaternion.Euler(0f, degrees, 0f) } };
        var stones = holder.Below(name + " stones");
        var rows = new Renderer[blows];
        for (var i = 0; i < blows; i++)
            rows[i] = scenery.Place($"{name} row {i + 1}", Row(scenery, at, i, width, row, deep), default, 0f, stones.Transform)
            .Get<Renderer>()!;
        // Not baked into the floor like other shadows, because it disappears with the lowest row. Its projector is just above the floor, so
        // that the shadow doesn't fall on the stones.
        if (FoeEffects.Shadow is { } shadow)
            rows[0].Object.Below("Foot", Vector3.Down * 0.8f).Add<BlobShadowCreator>().blobShadowTemplate = shadow;

        var shaken = stones.Add<ControlledTransform>();
        shaken.Identifier = (short)Identifier.Ignore;
        var shakes = stones.Add<ObjectShakePingable>();
        shakes.target = shaken;
        shakes.power = 0.06f;
        shakes.interpolation = new ExtendedCurve(Curve.Linear(0f, 1f, 1f, 0f));

        Barriers.Shut(holder, new Vector3(0f, 1f, 0f), new Vector3(width, 2f, deep));
        var body = holder.Add<ActivatableCollider>();
        body.enabledByDefault = true;
        var struck = scenery.Strikeable(holder.Below(name + " face"), new Vector3(0f, height / 2f, 0f), new Vector3(width, height, 1.2f),
            StrikeEffect2.ParticleGreySplinters);
        struck.Struck.Then(Order.Amount(shakes, 0.25f), holder.Voice("HitStone").Play);

        var falls = scenery.Count(name + " blows", struck.Struck, [.. Enumerable.Range(1, blows)]);
        for (var i = 0; i < blows; i++)
        {
            // The rows of stones disappear from top to bottom.
            var gone = Machine.Part<RendererPingableMultipleTargets>(holder.Transform, $"{name} row {blows - i} breaks");
            (gone.targets, gone.active) = ([rows[blows - 1 - i]], true);
            falls[i].Then(Order.Switch(gone, false));
            if (Bursts.Dust is not { } dust) continue;
            var puff = Machine.Part<OneShotParticleSystemPingable>(holder.Transform, $"{name} dust {blows - i}",
                new Vector3(0f, (blows - 0.5f - i) * row, -deep));
            puff.particles = dust;
            falls[i].Then(Order.To(puff));
        }

        return falls[^1].Then(struck.Rest, Order.Follow(body, isOn: false), holder.Voice("WallFalls").Play);
    }

    /// <summary>Builds a row of irregular stones with dark cracks between them.</summary>
    private static Card Row(Scenery scenery, Vector3 at, int number, float width, float high, float deep)
    {
        var palette = scenery.Palette;
        var chance = Scenery.ChanceOf("Cracked wall", at + Vector3.Up * number);
        var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(palette.Stone, Color.Black, 0.55f))
            .Box(new Vector3(-width / 2f + 0.04f, number * high, -deep * 0.36f),
            new Vector3(width / 2f - 0.04f, (number + 1) * high - 0.05f,
                deep * 0.36f));
        for (var x = -width / 2f; x < width / 2f - 0.1f;)
        {
            var end = Math.Min(x + chance.Range(0.34f, 0.7f), width / 2f);
            if (width / 2f - end < 0.2f) end = width / 2f;
            var out_ = deep / 2f + chance.Range(-0.05f, 0.05f);
            card.At((x + end) / 2f, 0f, 0f, chance.Range(-5f, 5f)).Paint(Color.Lerp(palette.Stone, palette.Path, chance.Range(0.05f, 0.5f)))
                .Block(0f, number * high, 0f, end - x - 0.05f, high - chance.Range(0.03f, 0.09f), out_ * 2f).At(0f, 0f, 0f);
            x = end;
        }

        return card;
    }
}
