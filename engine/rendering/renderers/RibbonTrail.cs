using System;

namespace Engine;

/// <summary>A smoothed ribbon in the world between two moving points, as a blade leaves it.</summary>
public sealed class RibbonTrail() : Trail<(Vector3 Low, Vector3 High)>(seconds: 0.4f)
{
    /// <summary>Pieces drawn between two remembered places.</summary>
    private const int Pieces = 4;

    [Serialized] private Transform? start;
    [Serialized] private Transform? end;
    private bool isRecording;
    private float fade = 1f, fadeSpeed;

    // What the standing ribbon hangs on after its object got another parent.
    private Matrix4x4? anchor;

    /// <summary>One edge of the ribbon; a child of its own unless set.</summary>
    public Transform? Start
    {
        get => start.OrNull();
        set => start = value;
    }

    /// <summary>The other edge.</summary>
    public Transform? End
    {
        get => end.OrNull();
        set => end = value;
    }

    /// <summary>The authored width: how far apart the ribbon's own two points lie.</summary>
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
            // Smoothing swings a little beyond the remembered places.
            bounds.Expand(Width * 0.25f);
            return anchor is { } hung ? bounds.Transformed(Transform.DrawnLocalToWorld * hung) : bounds;
        }
    }

    /// <summary>Makes the two points where none are set.</summary>
    public void Initialize()
    {
        start = Start ?? MakePoint("Start", -0.5f);
        end = End ?? MakePoint("End", 0.5f);
    }

    /// <summary>Begins a new ribbon and forgets the old one.</summary>
    public void Activate()
    {
        Initialize();
        Forget();
        isRecording = true;
        fade = 1f;
        fadeSpeed = 0f;
        anchor = null;
    }

    /// <summary>Takes the ribbon away at once.</summary>
    public void Deactivate()
    {
        isRecording = false;
        Forget();
    }

    /// <summary>Lets the ribbon fade where it is, over so many seconds of game time.</summary>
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
        // The last place closes the band.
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

    /// <summary>A curve through b and c that leaves and arrives in the directions of their neighbours.</summary>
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
