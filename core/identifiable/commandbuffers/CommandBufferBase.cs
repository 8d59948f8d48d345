using System;
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace QuenbyCore.Rendering;

/// <summary>
/// Runs a list of drawing commands on a camera while the component is enabled. The list is created again each time it is attached to the
/// camera.
/// </summary>
public abstract class CommandBufferBase : Component, IDisposable
{
    private static Mesh? QUAD;
    private static Mesh? FLIPPED_QUAD;

    public Camera? camera;
    public CameraEvent cameraEvent = CameraEvent.BeforeImageEffects;

    private CommandBuffer? commandBuffer;

    // The camera and event to which the buffer is attached; the configured ones may have changed since.
    private (Camera Camera, CameraEvent Event)? attached;

    static CommandBufferBase() => CleanStart.Register(static () => QUAD = FLIPPED_QUAD = null);

    /// <summary>Whether the buffer should be attached to the camera.</summary>
    public virtual bool Active => IsActiveAndEnabled;

    public CommandBuffer CommandBuffer
    {
        get
        {
            if (commandBuffer is not null) return commandBuffer;
            commandBuffer = new CommandBuffer();
            SetupCommandBuffer(commandBuffer);
            EnsureCommandBufferName(commandBuffer);
            return commandBuffer;
        }
    }

    /// <summary>Recreates the list of drawing commands. Call this after a change of settings.</summary>
    public void SetCommandBufferDirty()
    {
        Dispose();
        if (Active) AddCommandBuffer();
    }

    public void AddCommandBuffer() => AddCommandBuffer(camera, cameraEvent);

    public void AddCommandBuffer(Camera? camera, CameraEvent cameraEvent)
    {
        if (!camera.Exists()) return;
        Dispose();
        camera.AddCommandBuffer(cameraEvent, CommandBuffer);
        attached = (camera, cameraEvent);
    }

    /// <summary>Detaches the buffer from its camera and releases it.</summary>
    [SuppressMessage("Usage", "CA1816", Justification = "No code waits for the finalizer.")]
    public virtual void Dispose()
    {
        if (attached is { } at && commandBuffer is not null) at.Camera.RemoveCommandBuffer(at.Event, commandBuffer);
        attached = null;
        commandBuffer?.Dispose();
        commandBuffer = null;
    }

    public static Mesh GetQuad(QuadMode mode) =>
        mode == QuadMode.HorizontalFlip ? FLIPPED_QUAD ??= CreateQuad(mode) : QUAD ??= CreateQuad(mode);

    /// <summary>Creates a quad that covers the whole screen.</summary>
    public static Mesh CreateQuad(QuadMode mode)
    {
        var quad = new Mesh($"Quad {mode}");
        quad.SetVertices([new Vector3(-1f, -1f), new Vector3(1f, -1f), new Vector3(-1f, 1f), new Vector3(1f, 1f)]);
        quad.SetUvs(GetQuadUvs(mode));
        quad.SetTriangles([0, 1, 2, 1, 3, 2]);
        quad.RecalculateNormals();
        return quad;
    }

    public static Vector2[] GetQuadUvs(QuadMode mode)
    {
        var bottom = mode == QuadMode.HorizontalFlip ? 1f : 0f;
        return [new Vector2(0f, bottom), new Vector2(1f, bottom), new Vector2(0f, 1f - bottom), new Vector2(1f, 1f - bottom)];
    }

    protected static void DrawMesh(CommandBuffer commandBuffer, Mesh mesh, Material material, int shaderPass = -1) =>
        commandBuffer.DrawMesh(mesh, Matrix4x4.Identity, material, 0, shaderPass);

    protected static void DrawQuad(CommandBuffer commandBuffer, Material material, QuadMode mode, int shaderPass = -1) =>
        DrawMesh(commandBuffer, GetQuad(mode), material, shaderPass);

    protected abstract void SetupCommandBuffer(CommandBuffer commandBuffer);

    protected override void OnReset() => camera = Get<Camera>();
    protected override void OnEnabled() => SetCommandBufferDirty();
    protected override void OnDisabled() => Dispose();

    private void EnsureCommandBufferName(CommandBuffer commandBuffer)
    {
        if (commandBuffer.Name.Length == 0) commandBuffer.Name = GetType().Name;
    }
}
