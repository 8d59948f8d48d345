using System;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Remembers how the card is set, so that nothing is set twice, and counts what did change.</summary>
internal static class DrawState
{
    public const int TextureUnits = 16;

    /// <summary>Where textures are bound to be changed, so that no shader loses its own.</summary>
    private const int UploadUnit = TextureUnits - 2;

    private static readonly uint[] Textures = new uint[TextureUnits];
    private static GL gl = null!;
    private static PassState pass;
    private static uint program, vertexArray, framebuffer;
    private static int activeUnit, firstInstance, firstBone;
    private static bool mirrored;

    /// <summary>Programs, textures, vertex arrays and pass settings changed since the frame began.</summary>
    public static int Changes { get; set; }

    /// <summary>Draw calls since the frame began.</summary>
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

    /// <summary>Makes a texture the one that the next calls change.</summary>
    public static void BindToChange(TextureTarget target, uint id)
    {
        BindTexture(UploadUnit, target, id);
        // It may have been bound before, and other units used since.
        Activate(UploadUnit);
    }

    /// <summary>Sets where the placements and the bones of the next draw begin.</summary>
    public static void SetFirst(int instance, int bone)
    {
        if (instance == firstInstance && bone == firstBone) return;
        gl.VertexAttrib2(VertexAttribute.First, (float)(firstInstance = instance), firstBone = bone);
    }

    /// <summary>Lifts what is thrown onto a surface by as much as before in a picture of any height: in a small one a slope climbs more
    /// from pixel to pixel, and shadows would come up through thin card.</summary>
    public static void SetOffset(int pictureHeight) => gl.PolygonOffset(-Math.Min(pictureHeight / 720f, 1f), -4f);

    /// <summary>Things turned inside out by a negative scale show the other face.</summary>
    public static void SetMirrored(bool value)
    {
        if (value == mirrored) return;
        mirrored = value;
        ApplyWinding();
    }

    /// <summary>Limits drawing to a rectangle in pixels from the bottom left.</summary>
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
            // Without the test depth is not written either, so "always" stays a test.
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

    /// <summary>The masks that limit drawing also limit clearing.</summary>
    public static void OpenMasks()
    {
        gl.DepthMask(true);
        gl.StencilMask(255);
        pass.DepthWrite = true;
        // Like no test there is: the next one is set anew.
        pass.Stencil.comparison = (StencilComparison)(-1);
    }

    /// <summary>The card may give a deleted name again, to something else.</summary>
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

    // The level is left-handed and the card's picture is not: what is clockwise there is clockwise on the screen.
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
