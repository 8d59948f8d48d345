using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Looks at the level along its object's forward axis and draws what it sees.</summary>
public sealed class Camera : Component
{
    [Serialized] private RenderTexture? target;

    /// <summary>The first active camera tagged "MainCamera".</summary>
    public static Camera? Main => throw new NotImplementedException();

    /// <summary>The camera that is drawing right now.</summary>
    public static Camera? Current { get; internal set; }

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

    /// <summary>From the camera's space, looking along -z, to the world.</summary>
    public Matrix4x4 CameraToWorld => throw new NotImplementedException();

    public Matrix4x4 WorldToCamera => CameraToWorld.Inverse;
    public Matrix4x4 Projection => throw new NotImplementedException();

    /// <summary>A point's pixel from the bottom left; z is its distance ahead of the camera.</summary>
    public Vector3 WorldToScreen(Vector3 point) => throw new NotImplementedException();

    public Vector3 ScreenToWorld(Vector3 point) => throw new NotImplementedException();

    /// <summary>As <see cref="WorldToScreen"/>, in shares of the view from 0 to 1.</summary>
    public Vector3 WorldToViewport(Vector3 point) => throw new NotImplementedException();

    public Vector3 ViewportToWorld(Vector3 point) => throw new NotImplementedException();
    public Ray ScreenRay(Vector3 point) => throw new NotImplementedException();

    /// <summary>Runs a buffer in every picture from now on, after those that are already there.</summary>
    public void AddCommandBuffer(CameraEvent when, CommandBuffer buffer) => throw new NotImplementedException();

    public void RemoveCommandBuffer(CameraEvent when, CommandBuffer buffer) => throw new NotImplementedException();

    /// <summary>Adds the buffers of one moment to the caller's list.</summary>
    public void GetCommandBuffers(CameraEvent when, List<CommandBuffer> results) => throw new NotImplementedException();

    /// <summary>Draws with another shader whatever has the same value of the tag as that shader; without a tag, everything.</summary>
    public void SetReplacementShader(Shader? shader, string tag = "") => throw new NotImplementedException();

    /// <summary>Draws one picture into the target at once, also when the camera is disabled.</summary>
    public void Render() => throw new NotImplementedException();
}
