using System;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>
/// Keeps the hero from walking around a post onto a gear's rim. He can still come from there, because he may already be on the rim in an
/// older save. Its state isn't saved.
/// </summary>
public sealed class GatePost : Component
{
    /// <summary>Half the width of a post in metres.</summary>
    private const float Half = 0.2f;

    /// <summary>
    /// Distances in metres from the hero's centre to the post's: closer than the first one, he is inside or behind the post; beyond the
    /// second one, he is far behind it; beyond the third one, he has come out in front of it. From outside, he touches the post's sides at
    /// 0.48 m, but he can slide closer than that along its corners.
    /// </summary>
    private const float Within = 0.42f, Behind = 1.2f, Past = 0.5f;

    public BoxCollider barrier = null!;

    /// <summary>Adds a post. The gear is in front of it.</summary>
    public static void Add(Scenery street, Vector3 at)
    {
        var card = new Card { Fineness = 0.5f }.Paint(TownPaint.Soot).Cone(8, 0.2f, 0.15f, 0f, 0.62f).Paint(street.Palette.Gold)
            .Cone(8, 0.19f, 0.19f, 0.62f, 0.7f).Cone(8, 0.15f, 0f, 0.7f, 0.86f);
        var post = street.Place("Gate post", card, at);
        post.Add<GatePost>().barrier = Barriers.Shut(post, Vector3.Up * 0.8f, new Vector3(Half * 2f, 1.6f, Half * 2f));
    }

    protected override void OnPhysicsStep()
    {
        if (!PlayerManager.PlayerExists) return;
        var hero = Transform.InverseTransformPoint(PlayerManager.Position);
        // In front of the post, it only stays open for a hero who has come from behind.
        var front = barrier.Enabled ? Half : Past;
        barrier.Enabled = MathF.Abs(hero.x) > Within || hero.z < -Behind || hero.z > front;
    }
}
