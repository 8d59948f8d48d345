using System;

namespace Engine;

/// <summary>Draws a smooth ribbon along the path of two moving points, for example behind a blade.</summary>
public sealed class RibbonTrail() : Trail<(Vector3 Low, Vector3 High)>(seconds: 0.4f)
{
    /// <summary>Segments between two recorded positions.</summary>
    private const int Pieces = 4;

    [Serialized] private Transform? start;
    [Serialized] private Transform? end;
    private bool isRecording;
    private float fade = 1f, fadeSpeed;

    // Set if the object gets another parent after the ribbon has stopped growing: the object's world-to-local matrix at that moment. It
    // makes the ribbon move along with the object.
    private Matrix4x4? anchor;

    /// <summary>The point at one edge of the ribbon. By default, a child object created by this component.</summary>
    public Transform? Start
    {
        get => start.OrNull();
        set => start = value;
    }

    /// <summary>The point at the other edge of the ribbon. By default, a child object created by this component.</summary>
    public Transform? End
    {
        get => end.OrNull();
        set => end = value;
    }

    /// <summary>The width of the ribbon: the distance between the two child objects created for its edges.</summary>
    [field: Serialized] public float Width { get; set; } = 1f;

    [field: Serialized] public Color Color { get; set; } = Color.White;

    public override Bounds Bounds
    {
        get
        {
            if (Samples.IsEmpty) return new Bounds(Transform.Position, default);
            Vector3 min = Samples[0].Place.Low, max = min;
            foreach (var ((low, high), _) in Samples)
            {
                min = Vector3.Min(min, Vector3.Min(low, high));
                max = Vector3.Max(max, Vector3.Max(low, high));
            }

            var bounds = Bounds.FromCorners(min, max);
            // The smoothed curve can extend slightly beyond the recorded positions.
            bounds.Expand(Width * 0.25f);
            return anchor is { } hung ? bounds.Transformed(Transform.DrawnLocalToWorld * hung) : bounds;
        }
    }

    /// <summary>
    /// Creates the two child objects between which the ribbon is drawn, if <see cref="Start"/> and <see cref="End"/> aren't set.
    /// </summary>
    public void Initialize()
    {
        start = Start ?? MakePoint("Start", -0.5f);
        end = End ?? MakePoint("End", 0.5f);
    }

    /// <summary>Removes the previous ribbon and starts a new one.</summary>
    public void Activate()
    {
        Initialize();
        Forget();
        isRecording = true;
        fade = 1f;
        fadeSpeed = 0f;
        anchor = null;
    }

    /// <summary>Removes the ribbon immediately.</summary>
    public void Deactivate()
    {
        isRecording = false;
        Forget();
    }

    /// <summary>Stops the ribbon from growing, and fades it out over some seconds of game time.</summary>
    public void StopSmoothly(float seconds)
    {
        if (seconds <= 0f)
        {
            Deactivate();
            return;
        }

        isRecording = false;
        fadeSpeed = 1f / seconds;
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        isRecording = false;
    }

    protected internal override void OnParentChanged()
    {
        if (!isRecording && !Samples.IsEmpty) anchor ??= Transform.WorldToLocal;
    }

    private protected override void Advance(float delta)
    {
        if (Samples.IsEmpty && !isRecording) return;
        Visibility.MarkStale(this);
        if (!isRecording)
        {
            fade -= fadeSpeed * delta;
            if (fade <= 0f) Forget();
            return;
        }

        if (delta <= 0f) return;
        GrowOlder(delta);
        if (Start is { } low && End is { } high) Remember((low.DrawnLocalToWorld.Position, high.DrawnLocalToWorld.Position));
    }

    internal override void Collect(DrawList list)
    {
        var samples = Samples;
        if (samples.Length < 2) return;
        var toWorld = anchor is { } hung ? Transform.DrawnLocalToWorld * hung : Matrix4x4.Identity;
        // There is one more edge than segments, because the last segment also needs an edge at its end.
        var edges = Edges((samples.Length - 1) * Pieces + 1);
        var length = 0;
        for (var i = 0; i + 1 < samples.Length; i++)
        {
            var a = samples[Math.Max(i - 1, 0)].Place;
            var (b, age) = samples[i];
            var (c, nextAge) = samples[i + 1];
            var d = samples[Math.Min(i + 2, samples.Length - 1)].Place;
            var pieces = i + 2 == samples.Length ? Pieces + 1 : Pieces;
            for (var piece = 0; piece < pieces; piece++)
            {
                var t = piece / (float)Pieces;
                var share = (age + (nextAge - age) * t) / Seconds;
                var color = Color.WithAlpha(Color.a * fade * Math.Clamp(1f - share, 0f, 1f));
                edges[length++] = new RibbonEdge(toWorld.MultiplyPoint(Smooth(a.Low, b.Low, c.Low, d.Low, t)),
                    toWorld.MultiplyPoint(Smooth(a.High, b.High, c.High, d.High, t)), color, share);
            }
        }

        Ribbons.Add(list, this, edges);
    }

    /// <summary>
    /// Returns a point on a smooth curve from b to c. The directions at both ends depend on the neighbouring points a and d.
    /// </summary>
    private static Vector3 Smooth(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        (b * 2f + (c - a) * t + (a * 2f - b * 5f + c * 4f - d) * (t * t) + (b * 3f - a - c * 3f + d) * (t * t * t)) * 0.5f;

    private Transform MakePoint(string name, float side)
    {
        var point = new SceneObject(name).Transform;
        point.SetParent(Transform, false);
        point.LocalPosition = new Vector3(0f, side * Width, 0f);
        return point;
    }
}
