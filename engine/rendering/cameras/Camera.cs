using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Looks at the level along its object's forward axis and draws what it sees.</summary>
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

    /// <summary>The camera that is drawing right now.</summary>
    public static Camera? Current => Drawing.Present.Camera;

    /// <summary>Cameras draw from the lowest order to the highest.</summary>
    [field: Serialized] public float Order { get; set; }

    /// <summary>A bit for each layer that the camera sees.</summary>
    [field: Serialized] public int LayerMask { get; set; } = -1;

    [field: Serialized] public CameraClear Clear { get; set; }
    [field: Serialized] public Color ClearColor { get; set; } = new(0.19f, 0.3f, 0.47f, 0f);
    [field: Serialized] public float Near { get; set; } = 0.3f;
    [field: Serialized] public float Far { get; set; } = 1000f;
    [field: Serialized] public bool Orthographic { get; set; }

    /// <summary>Half the height of an orthographic view, in units.</summary>
    [field: Serialized] public float OrthographicSize { get; set; } = 5f;

    /// <summary>The full angle from bottom to top in degrees.</summary>
    [field: Serialized] public float FieldOfView { get; set; } = 60f;

    [field: Serialized] public DepthTextureMode DepthTexture { get; set; }

    /// <summary>Where the camera draws; the screen when there is none.</summary>
    public RenderTexture? Target
    {
        get => target.OrNull();
        set => target = value;
    }

    public int PixelWidth => Target?.Width ?? Display.Width;
    public int PixelHeight => Target?.Height ?? Display.Height;

    /// <summary>The target's width over its height.</summary>
    public float Aspect => (float)PixelWidth / PixelHeight;

    /// <summary>From the camera's space, where it looks along -z, to the world.</summary>
    public Matrix4x4 CameraToWorld => Projections.ViewToWorld(Transform.Position, Transform.Rotation);

    public Matrix4x4 WorldToCamera => CameraToWorld.Inverse;

    /// <summary>The same from where the picture shows the camera's object, which may lie between two physics steps.</summary>
    internal Matrix4x4 DrawnWorldToCamera => Projections.DrawnView(Transform);

    /// <summary>From the camera's space to clip space, -1 to 1 on all axes.</summary>
    public Matrix4x4 Projection => Orthographic
        ? Projections.Orthographic(OrthographicSize, Aspect, Near, Far)
        : Projections.Perspective(FieldOfView, Aspect, Near, Far);

    internal Shader? ReplacementShader { get; private set; }
    internal string ReplacementTag { get; private set; } = "";

    /// <summary>A point's pixel from the bottom left; z is its distance ahead of the camera.</summary>
    public Vector3 WorldToScreen(Vector3 point) => Vector3.Scale(WorldToViewport(point), new Vector3(PixelWidth, PixelHeight, 1f));

    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(new Vector3(point.x / PixelWidth, point.y / PixelHeight, point.z));

    /// <summary>As <see cref="WorldToScreen"/>, in shares of the view from 0 to 1.</summary>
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

    /// <summary>The line of sight through a pixel, from where the view begins.</summary>
    public Ray ScreenRay(Vector3 point)
    {
        var start = ScreenToWorld(new Vector3(point.x, point.y, Near));
        return new Ray(start, Orthographic ? Transform.Forward : ScreenToWorld(new Vector3(point.x, point.y, 1f)) - Transform.Position);
    }

    /// <summary>Runs a buffer in every picture from now on, after those that are already there.</summary>
    public void AddCommandBuffer(CameraEvent when, CommandBuffer buffer) => buffers.Add((when, buffer));

    public void RemoveCommandBuffer(CameraEvent when, CommandBuffer buffer) => buffers.Remove((when, buffer));

    /// <summary>Adds the buffers of one moment to the caller's list.</summary>
    public void GetCommandBuffers(CameraEvent when, List<CommandBuffer> results)
    {
        foreach (var (moment, buffer) in buffers)
            if (moment == when) results.Add(buffer);
    }

    /// <summary>Draws with another shader whatever has the same value of the tag as that shader; without a tag, everything.</summary>
    public void SetReplacementShader(Shader? shader, string tag = "") => (ReplacementShader, ReplacementTag) = (shader, tag);

    /// <summary>Draws one picture into the target at once, also when the camera is disabled.</summary>
    public void Render()
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        Drawing.DrawNow(this);
    }

    protected internal override void OnEnabled() => Active.Add(this);

    protected internal override void OnDisabled() => Active.Remove(this);

    /// <summary>Fills the list with the cameras of this frame in drawing order.</summary>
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

    /// <summary>Half the width and height of the view at a distance ahead.</summary>
    private Vector2 HalfView(float distance)
    {
        var height = Orthographic ? OrthographicSize : MathF.Tan(Angles.ToRadians(FieldOfView) * 0.5f) * distance;
        // In the eye itself every direction is the same point.
        if (height == 0f) height = 1e-6f;
        return new Vector2(height * Aspect, height);
    }
}
