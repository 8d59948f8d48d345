using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>
/// Shows on the spiders' nest how often it has torn. This isn't saved but derived from the counted hits, so that the nest also looks right
/// in saves from before it had visible tears.
/// </summary>
public sealed class NestTears : Component
{
    private static readonly Color Edge = new(1f, 0.98f, 0.94f), Inside = new(0.13f, 0.07f, 0.19f), Lining = new(0.70f, 0.58f, 0.80f);

    public PingableCounterMultipleTargets blows = null!;

    /// <summary>The holes with their rags, of which only the latest is shown. Each belongs to the counter's target at its index.</summary>
    public SceneObject[] tears = [];

    /// <summary>Adds the tears to the nest's bag, a ball with a radius of 0.8 m that is stretched to a height of 2 m.</summary>
    public static void Add(Scenery orchard, SceneObject bag, PingableCounterMultipleTargets blows)
    {
        var first = Hole("First tear", new(-0.3f, 0f), new(-0.50f, 0.50f), new(-0.36f, 0.34f), new(-0.28f, 0.38f), new(-0.24f, 0.16f),
            new(-0.12f, 0.12f), new(-0.14f, -0.06f), new(-0.04f, -0.14f), new(-0.10f, -0.26f), new(-0.08f, -0.42f), new(-0.24f, -0.30f),
            new(-0.36f, -0.28f), new(-0.38f, -0.12f), new(-0.52f, -0.04f), new(-0.48f, 0.12f), new(-0.58f, 0.26f), new(-0.48f, 0.30f));
        // The second hole continues the left edge of the first one, so that it seems to have grown.
        var second = Hole("Second tear", new(0.15f, 0.12f), new(-0.50f, 0.50f), new(-0.30f, 0.46f), new(-0.18f, 0.60f), new(0f, 0.52f),
            new(0.14f, 0.70f), new(0.30f, 0.52f), new(0.50f, 0.52f), new(0.50f, 0.28f), new(0.68f, 0.14f), new(0.58f, -0.04f),
            new(0.70f, -0.24f), new(0.56f, -0.34f), new(0.54f, -0.58f), new(0.40f, -0.48f), new(0.28f, -0.66f), new(0.17f, -0.34f),
            new(0.08f, -0.20f), new(-0.10f, -0.26f), new(-0.24f, -0.30f), new(-0.36f, -0.28f), new(-0.38f, -0.12f), new(-0.52f, -0.04f),
            new(-0.48f, 0.12f), new(-0.58f, 0.26f), new(-0.48f, 0.30f));
        foreach (var hole in (SceneObject[])[first, second]) Rag(hole, new Vector2(-0.32f, -0.2f), 0.22f, 0f);
        Rag(second, new Vector2(0.42f, -0.46f), 0.34f, 0.4f);
        var shown = bag.Add<NestTears>();
        (shown.blows, shown.tears) = (blows, [first, second]);

        SceneObject Hole(string name, Vector2 middle, params ReadOnlySpan<Vector2> outline)
        {
            Span<Vector3> edge = stackalloc Vector3[outline.Length + 2], inside = stackalloc Vector3[edge.Length];
            (edge[0], inside[0]) = (OnBag(middle, 0.08f), OnBag(middle, 0.14f));
            for (var i = 1; i < edge.Length; i++)
            {
                var corner = outline[(i - 1) % outline.Length];
                edge[i] = OnBag(corner + (corner - middle).Normalized * 0.05f, 0.08f);
                inside[i] = OnBag(corner, 0.14f);
            }

            return orchard.Place(name, new Card().Paint(Edge).Side(edge).Paint(Inside).Side(inside), default, 0f, bag.Transform);
        }

        void Rag(SceneObject hole, Vector2 at, float width, float phase)
        {
            var half = width / 2f;
            var card = new Card().Paint(Lining)
                .Cutout(0.03f, new(-half * 0.8f, -0.54f), new(-half, 0f), new(half, 0f), new(half * 0.7f, -0.45f))
                .Cutout(0.03f, new(-half * 0.2f, -0.9f), new(-half * 0.8f, -0.54f), new(half * 0.7f, -0.45f));
            var rag = orchard.Place("Rag", card, OnBag(at, 0.2f), 0f, hole.Transform).Add<Swaying>();
            (rag.degrees, rag.seconds, rag.phase) = (new Vector3(6f, 0f, 9f), 1.44f, phase);
        }
    }

    protected override void OnStart() => Show();
    protected override void OnFrame() => Show();

    /// <summary>Returns a point on the side of the bag that faces the camera.</summary>
    /// <param name="seen">Where the camera sees the point, in metres to the right of the bag's centre and above it.</param>
    /// <param name="nearer">Metres by which the point is moved towards the camera. This doesn't change where it is seen.</param>
    private static Vector3 OnBag(Vector2 seen, float nearer)
    {
        // Intersects the camera's line of sight with the ball before it is stretched.
        Vector3 from = Views.Rotation * new Vector3(seen.x, seen.y), way = Views.Rotation * Vector3.Back, ball = new(1.25f, 1f, 1.25f);
        Vector3 start = Vector3.Scale(from, ball), along = Vector3.Scale(way, ball);
        var half = Vector3.Dot(start, along) / along.SqrLength;
        return from + way * (MathF.Sqrt(half * half - (start.SqrLength - 1f) / along.SqrLength) - half + nearer);
    }

    private void Show()
    {
        for (var i = 0; i < tears.Length; i++) tears[i].SetActive(IsTorn(i) && (i == tears.Length - 1 || !IsTorn(i + 1)));
    }

    private bool IsTorn(int index) => blows.counterCurrent >= blows.targets[index].counterTarget;
}
