using System;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Stores the graphics card's state, so that only changes are sent, and counts these.</summary>
internal static class DrawState
{
    public const int TextureUnits = 16;

    /// <summary>The texture unit for uploads, so that the textures of shaders stay bound.</summary>
    private const int UploadUnit = TextureUnits - 2;

    private static readonly uint[] Textures = new uint[TextureUnits];
    private static GL gl = null!;
    private static PassState pass;
    private static uint program, vertexArray, framebuffer;
    private static int activeUnit, firstInstance, firstBone;
    private static bool mirrored;

    /// <summary>The number of changed programs, textures, vertex arrays and pass settings in this frame.</summary>
    public static int Changes { get; set; }

    /// <summary>The number of draw calls in this frame.</summary>
    public static int Draws { get; set; }

    public static void Begin(GL newGl)
    {
        gl = newGl;
        program = vertexArray = framebuffer = 0;
        activeUnit = 0;
        firstInstance = firstBone = -1;
        mirrored = false;
        Array.Clear(Textures);
        gl.Disable(EnableCap.Dither);
        gl.Enable(EnableCap.DepthTest);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        VertexAttribute.SetDefaults(gl);
        Apply(PassState.Default, force: true);
    }

    public static void UseProgram(uint id)
    {
        if (id == program) return;
        gl.UseProgram(program = id);
        Changes++;
    }

    public static void BindVertexArray(uint id)
    {
        if (id == vertexArray) return;
        gl.BindVertexArray(vertexArray = id);
        Changes++;
    }

    public static void BindFramebuffer(uint id)
    {
        if (id == framebuffer) return;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer = id);
    }

    public static void BindTexture(int unit, TextureTarget target, uint id)
    {
        if (Textures[unit] == id) return;
        Activate(unit);
        gl.BindTexture(target, Textures[unit] = id);
        Changes++;
    }

    /// <summary>Binds a texture, so that the following calls modify it.</summary>
    public static void BindToChange(TextureTarget target, uint id)
    {
        BindTexture(UploadUnit, target, id);
        // BindTexture does nothing if the texture was already bound, so the upload unit must be activated here.
        Activate(UploadUnit);
    }

    /// <summary>Sets the first placement matrix and the first bone matrix for the next draw call.</summary>
    public static void SetFirst(int instance, int bone)
    {
        if (instance == firstInstance && bone == firstBone) return;
        gl.VertexAttrib2(VertexAttribute.First, (float)(firstInstance = instance), firstBone = bone);
    }

    /// <summary>
    /// Sets how far projected shadows are raised from the surface on which they lie. In small images, depth changes more from pixel to
    /// pixel, so the offset must be smaller. Otherwise, shadows would show through thin card.
    /// </summary>
    public static void SetOffset(int pictureHeight) => gl.PolygonOffset(-Math.Min(pictureHeight / 720f, 1f), -4f);

    /// <summary>Sets whether objects are mirrored by a negative scale, which reverses the front and back of their triangles.</summary>
    public static void SetMirrored(bool value)
    {
        if (value == mirrored) return;
        mirrored = value;
        ApplyWinding();
    }

    /// <summary>Restricts drawing to a rectangle in pixels, counted from the bottom left. Null removes the restriction.</summary>
    public static void SetClip(Rect? area)
    {
        if (area is not { } clip)
        {
            gl.Disable(EnableCap.ScissorTest);
            return;
        }

        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor((int)clip.x, (int)clip.y, (uint)Math.Max(0f, clip.width), (uint)Math.Max(0f, clip.height));
    }

    public static void Apply(in PassState next, bool force = false)
    {
        var changed = force;
        if (force || next.Blend != pass.Blend)
        {
            changed = true;
            SetBlend(next.Blend);
        }

        if (force || next.DepthWrite != pass.DepthWrite)
        {
            changed = true;
            gl.DepthMask(next.DepthWrite);
        }

        if (force || next.IgnoresDepth != pass.IgnoresDepth)
        {
            changed = true;
            // A depth test that always succeeds is used instead of a disabled test, because a disabled test would also prevent writing the
            // depth.
            gl.DepthFunc(next.IgnoresDepth ? DepthFunction.Always : DepthFunction.Lequal);
        }

        if (force || next.ShowsBothSides != pass.ShowsBothSides)
        {
            changed = true;
            Switch(EnableCap.CullFace, !next.ShowsBothSides);
        }

        if (force || next.Offset != pass.Offset)
        {
            changed = true;
            Switch(EnableCap.PolygonOffsetFill, next.Offset);
        }

        if (force || !Same(next.Stencil, pass.Stencil))
        {
            changed = true;
            SetStencil(next.Stencil);
        }

        pass = next;
        if (force) ApplyWinding();
        if (changed) Changes++;
    }

    /// <summary>
    /// Enables writing to all bits of the depth and stencil buffers. Must be called before clearing, because write masks also restrict what
    /// is cleared.
    /// </summary>
    public static void OpenMasks()
    {
        gl.DepthMask(true);
        gl.StencilMask(255);
        pass.DepthWrite = true;
        // Invalid, so that the next stencil test is always applied.
        pass.Stencil.comparison = (StencilComparison)(-1);
    }

    /// <summary>Removes a deleted object from the stored state, because the graphics card can reuse its ID.</summary>
    public static void Forget(GraphicsHandle.Kind kind, uint id)
    {
        switch (kind)
        {
            case GraphicsHandle.Kind.Program when program == id: program = 0; break;
            case GraphicsHandle.Kind.VertexArray when vertexArray == id: vertexArray = 0; break;
            case GraphicsHandle.Kind.Framebuffer when framebuffer == id: framebuffer = 0; break;
            case GraphicsHandle.Kind.Texture:
                for (var i = 0; i < Textures.Length; i++)
                    if (Textures[i] == id) Textures[i] = 0;
                break;
        }
    }

    // Front faces are clockwise, as in the level's left-handed coordinates.
    private static void ApplyWinding() => gl.FrontFace(mirrored ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);

    private static void Activate(int unit)
    {
        if (unit != activeUnit) gl.ActiveTexture(TextureUnit.Texture0 + (activeUnit = unit));
    }

    private static void SetBlend(BlendMode mode)
    {
        Switch(EnableCap.Blend, mode != BlendMode.None);
        switch (mode)
        {
            case BlendMode.Alpha:
                gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One,
                    BlendingFactor.OneMinusSrcAlpha);
                break;
            case BlendMode.Premultiplied:
                gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
                break;
            case BlendMode.Additive:
                gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.One, BlendingFactor.Zero, BlendingFactor.One);
                break;
            case BlendMode.Multiply:
                gl.BlendFuncSeparate(BlendingFactor.DstColor, BlendingFactor.Zero, BlendingFactor.Zero, BlendingFactor.One);
                break;
            case BlendMode.Twofold:
                gl.BlendFunc(BlendingFactor.One, BlendingFactor.Src1Color);
                break;
        }
    }

    private static void SetStencil(in StencilTest test)
    {
        Switch(EnableCap.StencilTest, test.comparison != StencilComparison.Always || test.writeMask != 0);
        var function = test.comparison switch
        {
            StencilComparison.Equal => StencilFunction.Equal,
            StencilComparison.NotEqual => StencilFunction.Notequal,
            StencilComparison.Less => StencilFunction.Less,
            StencilComparison.LessOrEqual => StencilFunction.Lequal,
            StencilComparison.Greater => StencilFunction.Greater,
            StencilComparison.GreaterOrEqual => StencilFunction.Gequal,
            StencilComparison.Never => StencilFunction.Never,
            _ => StencilFunction.Always,
        };
        gl.StencilFunc(function, test.reference, test.readMask);
        gl.StencilMask(test.writeMask);
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Replace);
    }

    private static bool Same(in StencilTest a, in StencilTest b) =>
        a.comparison == b.comparison && a.reference == b.reference && a.readMask == b.readMask && a.writeMask == b.writeMask;

    private static void Switch(EnableCap what, bool on)
    {
        if (on) gl.Enable(what);
        else gl.Disable(what);
    }
}
