using System;

namespace Engine;

/// <summary>A smoothed ribbon in the world between two moving points, as a blade leaves it.</summary>
public sealed class RibbonTrail : Renderer, IFrameEffect
{
    /// <summary>Pieces drawn between two remembered places.</summary>
    private const int Pieces = 4;

    [Serialized] private Transform? start;
    [Serialized] private Transform? end;
    private (Vector3 Low, Vector3 High, float Age)[] samples = new (Vector3, Vector3, float)[64];
    private RibbonEdge[] edges = new RibbonEdge[64 * Pieces];
    private int count;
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

    /// <summary>How long a piece of the ribbon lasts, in seconds of game time.</summary>
    [field: Serialized] public float Seconds { get; set; } = 0.4f;

    /// <summary>The authored width: how far apart the ribbon's own two points lie.</summary>
    [field: Serialized] public float Width { get; set; } = 1f;

    [field: Serialized] public Color Color { get; set; } = Color.White;

    public override Bounds Bounds
    {
        get
        {
            if (count == 0) return new Bounds(Transform.Position, default);
            Vector3 min = samples[0].Low, max = min;
            for (var i = 0; i < count; i++)
            {
                min = Vector3.Min(min, Vector3.Min(samples[i].Low, samples[i].High));
                max = Vector3.Max(max, Vector3.Max(samples[i].Low, samples[i].High));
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
        count = 0;
        isRecording = true;
        fade = 1f;
        fadeSpeed = 0f;
        anchor = null;
        Visibility.MarkStale(this);
    }

    /// <summary>Takes the ribbon away at once.</summary>
    public void Deactivate()
    {
        isRecording = false;
        count = 0;
        Visibility.MarkStale(this);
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

    protected internal override void OnCreated()
    {
        if (SharedMaterials.Length == 0) SharedMaterial = PlainMaterials.Line;
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        FrameEffects.Add(this);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        FrameEffects.Remove(this);
        Deactivate();
    }

    protected internal override void OnParentChanged()
    {
        if (!isRecording && count > 0) anchor ??= Transform.WorldToLocal;
    }

    void IFrameEffect.Advance(float delta)
    {
        if (count == 0 && !isRecording) return;
        Visibility.MarkStale(this);
        if (!isRecording)
        {
            fade -= fadeSpeed * delta;
            if (fade <= 0f) count = 0;
            return;
        }

        if (delta <= 0f) return;
        var gone = 0;
        for (var i = 0; i < count; i++)
        {
            samples[i].Age += delta;
            if (samples[i].Age >= Seconds) gone = i + 1;
        }

        if (gone > 0) samples.AsSpan(gone, count - gone).CopyTo(samples);
        count -= gone;
        if (Start is not { } low || End is not { } high) return;
        if (count == samples.Length)
        {
            Array.Resize(ref samples, count * 2);
            edges = new RibbonEdge[samples.Length * Pieces];
        }

        samples[count++] = (low.DrawnLocalToWorld.Position, high.DrawnLocalToWorld.Position, 0f);
    }

    internal override void Collect(DrawList list)
    {
        if (count < 2) return;
        var toWorld = anchor is { } hung ? Transform.DrawnLocalToWorld * hung : Matrix4x4.Identity;
        var length = 0;
        for (var i = 0; i + 1 < count; i++)
        {
            ref readonly var a = ref samples[Math.Max(i - 1, 0)];
            ref readonly var b = ref samples[i];
            ref readonly var c = ref samples[i + 1];
            ref readonly var d = ref samples[Math.Min(i + 2, count - 1)];
            var pieces = i + 2 == count ? Pieces + 1 : Pieces;
            for (var piece = 0; piece < pieces; piece++)
            {
                var t = piece / (float)Pieces;
                var age = (b.Age + (c.Age - b.Age) * t) / Seconds;
                var color = Color.WithAlpha(Color.a * fade * Math.Clamp(1f - age, 0f, 1f));
                edges[length++] = new RibbonEdge(toWorld.MultiplyPoint(Smooth(a.Low, b.Low, c.Low, d.Low, t)), toWorld.MultiplyPoint(Smooth(a.High, b.High, c.High, d.High, t)), color, age);
            }
        }

        Ribbons.Add(list, this, edges.AsSpan(0, length));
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
