using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Draws the level along the forward axis of its object.</summary>
public sealed class Camera : Component
{
    private static readonly List<Camera> Active = [];

    private readonly List<(CameraEvent When, CommandBuffer Buffer)> buffers = [];
    [Serialized] private RenderTexture? target;

    static Camera() => CleanStart.Register(Active.Clear);

    /// <summary>The first active camera tagged "MainCamera".</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in Active)
                if (!camera.IsDestroyed && camera.Object.Tag == "MainCamera") return camera;
            return null;
        }
    }

    /// <summary>The camera that is drawing, or null.</summary>
    public static Camera? Current => Drawing.Current.Camera;

    /// <summary>The drawing order. Cameras with lower values draw first.</summary>
    [field: Serialized] public float Order { get; set; }

    /// <summary>The layers that the camera draws, with one bit per layer.</summary>
    [field: Serialized] public int LayerMask { get; set; } = -1;

    [field: Serialized] public CameraClear Clear { get; set; }
    [field: Serialized] public Color ClearColor { get; set; } = new(0.19f, 0.3f, 0.47f, 0f);
    [field: Serialized] public float Near { get; set; } = 0.3f;
    [field: Serialized] public float Far { get; set; } = 1000f;
    [field: Serialized] public bool Orthographic { get; set; }

    /// <summary>Half the height of an orthographic view, in units.</summary>
    [field: Serialized] public float OrthographicSize { get; set; } = 5f;

    /// <summary>The vertical field of view in degrees.</summary>
    [field: Serialized] public float FieldOfView { get; set; } = 60f;

    [field: Serialized] public DepthTextureMode DepthTexture { get; set; }

    /// <summary>The texture into which the camera draws, or null for the screen.</summary>
    public RenderTexture? Target
    {
        get => target.OrNull();
        set => target = value;
    }

    public int PixelWidth => Target?.Width ?? Display.Width;
    public int PixelHeight => Target?.Height ?? Display.Height;

    /// <summary>The width of the target divided by its height.</summary>
    public float Aspect => (float)PixelWidth / PixelHeight;

    /// <summary>Transforms camera space, in which the camera looks along -z, to world space.</summary>
    public Matrix4x4 CameraToWorld => Projections.ViewToWorld(Transform.Position, Transform.Rotation);

    public Matrix4x4 WorldToCamera => CameraToWorld.Inverse;

    /// <summary>
    /// Like <see cref="WorldToCamera"/>, but for the interpolated position in the current frame, which may lie between two physics steps.
    /// </summary>
    internal Matrix4x4 DrawnWorldToCamera => Projections.DrawnView(Transform);

    /// <summary>Transforms camera space to clip space, which ranges from -1 to 1 on all axes.</summary>
    public Matrix4x4 Projection => Orthographic
        ? Projections.Orthographic(OrthographicSize, Aspect, Near, Far)
        : Projections.Perspective(FieldOfView, Aspect, Near, Far);

    internal Shader? ReplacementShader { get; private set; }
    internal string ReplacementTag { get; private set; } = "";

    /// <summary>
    /// Converts a point in the world to screen pixels, counted from the bottom left. z is the distance in front of the camera.
    /// </summary>
    public Vector3 WorldToScreen(Vector3 point) => Vector3.Scale(WorldToViewport(point), new Vector3(PixelWidth, PixelHeight, 1f));

    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(new Vector3(point.x / PixelWidth, point.y / PixelHeight, point.z));

    /// <summary>Like <see cref="WorldToScreen"/>, but returns fractions of the view from 0 to 1.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var seen = Quaternion.Inverse(Transform.Rotation) * (point - Transform.Position);
        var half = HalfView(seen.z);
        return new Vector3(seen.x / half.x * 0.5f + 0.5f, seen.y / half.y * 0.5f + 0.5f, seen.z);
    }

    public Vector3 ViewportToWorld(Vector3 point)
    {
        var half = HalfView(point.z);
        return Transform.Position + Transform.Rotation * new Vector3((point.x * 2f - 1f) * half.x, (point.y * 2f - 1f) * half.y, point.z);
    }

    /// <summary>Returns the ray from the near plane through a screen pixel.</summary>
    public Ray ScreenRay(Vector3 point)
    {
        var start = ScreenToWorld(new Vector3(point.x, point.y, Near));
        return new Ray(start, Orthographic ? Transform.Forward : ScreenToWorld(new Vector3(point.x, point.y, 1f)) - Transform.Position);
    }

    /// <summary>Adds a command buffer that runs whenever the camera draws. Buffers run in the order in which they were added.</summary>
    public void AddCommandBuffer(CameraEvent when, CommandBuffer buffer) => buffers.Add((when, buffer));

    public void RemoveCommandBuffer(CameraEvent when, CommandBuffer buffer) => buffers.Remove((when, buffer));

    /// <summary>Adds the command buffers of an event to the caller's list.</summary>
    public void GetCommandBuffers(CameraEvent when, List<CommandBuffer> results)
    {
        foreach (var (moment, buffer) in buffers)
            if (moment == when) results.Add(buffer);
    }

    /// <summary>
    /// Replaces the shader of all materials. If a tag is given, only materials that have the same value for this tag as the shader are
    /// drawn.
    /// </summary>
    public void SetReplacementShader(Shader? shader, string tag = "") => (ReplacementShader, ReplacementTag) = (shader, tag);

    /// <summary>Draws an image into the target immediately, even if the camera is disabled.</summary>
    public void Render()
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        Drawing.DrawNow(this);
    }

    protected internal override void OnEnabled() => Active.Add(this);

    protected internal override void OnDisabled() => Active.Remove(this);

    /// <summary>Adds all cameras of this frame to the list, in drawing order.</summary>
    internal static void InOrder(List<Camera> cameras)
    {
        foreach (var camera in Active)
        {
            if (camera.IsDestroyed) continue;
            var at = cameras.Count;
            while (at > 0 && cameras[at - 1].Order > camera.Order) at--;
            cameras.Insert(at, camera);
        }
    }

    /// <summary>Returns half the width and height of the view at a distance in front of the camera.</summary>
    private Vector2 HalfView(float distance)
    {
        var height = Orthographic ? OrthographicSize : MathF.Tan(Angles.ToRadians(FieldOfView) * 0.5f) * distance;
        // Avoids a division by zero at the camera's own position.
        if (height == 0f) height = 1e-6f;
        return new Vector2(height * Aspect, height);
    }
}
