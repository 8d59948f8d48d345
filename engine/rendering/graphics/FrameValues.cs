using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The values of the current image that all shaders can read. The fields must have the same order as the block "Frame" in "frame.glsl".
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal unsafe struct FrameValues
{
    private static GraphicsHandle? buffer;

    public Matrix4x4 ViewProjection;
    public Matrix4x4 View;
    public Matrix4x4 Projection;
    public Matrix4x4 CameraToWorld;

    /// <summary>The camera's position. w is 1 if its view is orthographic.</summary>
    public Vector4 Eye;

    /// <summary>The camera's direction. w isn't used.</summary>
    public Vector4 Ahead;

    /// <summary>The image's width, height, 1 / width and 1 / height in pixels.</summary>
    public Vector4 Size;

    /// <summary>
    /// x: game time. y: unscaled time. z: duration of the last frame in game time. w: mipmap level of <see cref="PaperGrain"/> that fits
    /// the view, so that it doesn't have to be calculated for each pixel.
    /// </summary>
    public Vector4 Time;

    /// <summary>Whether fog is on (1 or 0), its start, its end, and 1 / (end - start).</summary>
    public Vector4 Fog;

    /// <summary>Factors with which shaders convert values of the depth buffer to distances from the camera.</summary>
    public Vector4 Depth;

    public static FrameValues Of(in Matrix4x4 view, in Matrix4x4 projection, int width, int height)
    {
        var toWorld = view.Inverse;
        var fogLength = ShaderGlobals.FogEnd - ShaderGlobals.FogStart;
        return new FrameValues
        {
            ViewProjection = projection * view,
            View = view,
            Projection = projection,
            CameraToWorld = toWorld,
            Eye = new Vector4(toWorld.m03, toWorld.m13, toWorld.m23, projection.m33),
            Ahead = new Vector4(-toWorld.m02, -toWorld.m12, -toWorld.m22),
            Size = new Vector4(width, height, 1f / width, 1f / height),
            Time = new Vector4(Engine.Time.Now, Engine.Time.UnscaledNow, Engine.Time.Delta, PaperGrain.Level(in projection, height)),
            Fog = new Vector4(ShaderGlobals.Fog ? 1f : 0f, ShaderGlobals.FogStart, ShaderGlobals.FogEnd, fogLength == 0f
                ? 0f : 1f / fogLength),
            Depth = projection.m33 != 0f
                ? new Vector4((projection.m23 + 1f) / projection.m22, -2f / projection.m22, 1f)
                : new Vector4(projection.m23, 0f, projection.m22 - 1f, 2f),
        };
    }

    /// <summary>Makes these values available to all shaders.</summary>
    public readonly void Upload()
    {
        var gl = Graphics.Gl;
        if (buffer is not { IsValid: true }) buffer = new GraphicsHandle(GraphicsHandle.Kind.Buffer, gl.GenBuffer());
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, buffer.Id);
        fixed (FrameValues* values = &this)
            gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(FrameValues), values, BufferUsageARB.StreamDraw);
    }
}
