using Silk.NET.OpenGL;

namespace Engine;

/// <summary>An object on the graphics card, deleted when released or no longer referenced.</summary>
internal sealed class GraphicsHandle(GraphicsHandle.Kind kind, uint id)
{
    private readonly Remains remains = new(kind, id, Graphics.Generation);
    private bool released;

    ~GraphicsHandle() => Release();

    public enum Kind
    {
        Texture,
        Buffer,
        VertexArray,
        Framebuffer,
        Renderbuffer,
        Program,
    }

    public uint Id => id;

    /// <summary>False after its window has closed, or after <see cref="Release"/>.</summary>
    public bool IsValid => !released && remains.Generation == Graphics.Generation;

    public void Release()
    {
        if (released) return;
        released = true;
        Graphics.Discard(remains);
        System.GC.SuppressFinalize(this);
    }

    /// <summary>What the drawing thread needs to delete the object.</summary>
    public readonly record struct Remains(Kind Kind, uint Id, int Generation)
    {
        public void Delete(GL gl)
        {
            switch (Kind)
            {
                case Kind.Texture: gl.DeleteTexture(Id); break;
                case Kind.Buffer: gl.DeleteBuffer(Id); break;
                case Kind.VertexArray: gl.DeleteVertexArray(Id); break;
                case Kind.Framebuffer: gl.DeleteFramebuffer(Id); break;
                case Kind.Renderbuffer: gl.DeleteRenderbuffer(Id); break;
                case Kind.Program: gl.DeleteProgram(Id); break;
            }

            DrawState.Forget(Kind, Id);
        }
    }
}
