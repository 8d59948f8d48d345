using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Something that lies on the graphics card. It goes when it is released, or when nothing refers to it any more.</summary>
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

    /// <summary>False after the window closed, or after <see cref="Release"/>.</summary>
    public bool IsValid => !released && remains.Generation == Graphics.Generation;

    public void Release()
    {
        if (released) return;
        released = true;
        Graphics.Discard(remains);
        System.GC.SuppressFinalize(this);
    }

    /// <summary>What is left to delete on the thread that draws.</summary>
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
