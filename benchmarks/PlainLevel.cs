/*
 * Records the meshes, placements and particle counts of the current level once and then replays
 * them. The constructor reads Visibility.All, so it must run after the level is built, and it uses
 * the engine's number of draws to work out how many extra passes to imitate. Draw doesn't follow
 * later movement: it sends the recorded placements again each time. Since it shares the engine's
 * OpenGL object, both the constructor and Draw end by resetting the engine's cached state.
 */
using System;
using System.Collections.Generic;
using Engine;
using Silk.NET.OpenGL;
using Matrix = System.Numerics.Matrix4x4;

namespace Vimbrel.Benchmarks;

/// <summary>
/// The baseline for a full level: draws all objects one after another with plain OpenGL calls and a matrix for each. Bones and particles
/// are uploaded in every frame, too. Each of the engine's remaining draw calls is replaced by a full-screen triangle.
/// </summary>
internal sealed unsafe class PlainLevel
{
    /// <summary>
    /// The term with model adds nothing to the position; it makes the shader refer to the matrix
    /// that Draw uploads for each thing.
    /// </summary>
    private const string Vertex = """
        #version 330 core
        layout(location=0) in vec3 place;
        uniform mat4 model; uniform mat4 whole;
        void main(){ gl_Position=whole*vec4(place,1)+model[3]*0.0; }
        """;

    private const string Fragment = """
        #version 330 core
        out vec4 color; uniform vec4 tint; uniform sampler2D picture;
        void main(){ color=tint*texture(picture,vec2(0.5)); }
        """;

    private readonly GL gl = Graphics.Gl;
    private readonly List<(uint Array, uint Count, Matrix Place, int Bones)> things = [];
    private readonly List<int> particles = [];
    /// <summary>
    /// Room for 1,000 particles per system, with four corners of six floats each. Draw throws if a
    /// recorded system has more, and likewise if a thing has more than the 256 bones that fit
    /// below.
    /// </summary>
    private readonly float[] corners = new float[1000 * 4 * 6];
    private readonly float[] bones = new float[256 * 12];
    private readonly uint program, cornerBuffer, boneBuffer, cornerArray;
    private readonly uint[] framebuffers = new uint[2], pictures = new uint[2];
    private readonly int model, whole, tint, passes;

    public PlainLevel(int draws)
    {
        foreach (var renderer in Visibility.All)
        {
            if (renderer is ParticleRenderer)
            {
                particles.Add(renderer.Get<ParticleSystem>()!.ParticleCount);
                continue;
            }

            var skinned = renderer as SkinnedRenderer;
            // A skinned renderer brings its own mesh; others take it from their MeshFilter. A
            // renderer without a mesh is left out of things, so it isn't subtracted from the draws
            // below.
            if ((skinned?.SharedMesh ?? renderer.Get<MeshFilter>()?.SharedMesh) is not { } mesh) continue;
            things.Add((Upload(mesh), (uint)mesh.Triangles.Length, ToPlain(renderer.Transform.LocalToWorld), skinned?.Bones.Length ?? 0));
        }

        program = PlainBoxes.Link(gl, Vertex, Fragment);
        (model, whole, tint) = (gl.GetUniformLocation(program, "model"), gl.GetUniformLocation(program, "whole"),
            gl.GetUniformLocation(program, "tint"));
        (cornerBuffer, boneBuffer, cornerArray) = (gl.GenBuffer(), gl.GenBuffer(), gl.GenVertexArray());
        gl.BindVertexArray(cornerArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, cornerBuffer);
        // A corner takes 24 bytes, of which the shader reads only the first three floats.
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, 24, null);
        gl.EnableVertexAttribArray(0);
        for (var i = 0; i < 2; i++)
        {
            pictures[i] = gl.GenTexture();
            gl.BindTexture(TextureTarget.Texture2D, pictures[i]);
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba16f, BoxScene.Width, BoxScene.Height, 0, PixelFormat.Rgba,
                PixelType.HalfFloat, null);
            framebuffers[i] = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffers[i]);
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D,
                pictures[i], 0);
        }

        // Draws left over after things and particle systems become passes: 2,100 draws, 2,030
        // things and 50 systems leave 20. The result would be negative if the engine needed fewer
        // draws than that, so it stops at 0.
        passes = Math.Max(0, draws - things.Count - particles.Count);
        DrawState.Begin(gl);
    }

    public void Draw()
    {
        var view = Matrix.CreateLookAt(new(0, 25, 34), default, System.Numerics.Vector3.UnitY) * Matrix.CreateOrthographic(78, 44, 1, 90);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffers[0]);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        gl.UseProgram(program);
        foreach (var (array, count, place, boneCount) in things)
        {
            if (boneCount > 0)
            {
                // The shader doesn't read the bones; only the upload itself is imitated. A thing
                // with 20 bones sends 240 floats.
                gl.BindBuffer(BufferTargetARB.ArrayBuffer, boneBuffer);
                gl.BufferData<float>(BufferTargetARB.ArrayBuffer, bones.AsSpan(0, boneCount * 12), BufferUsageARB.StreamDraw);
            }

            Matrix own = place, both = place * view;
            gl.BindVertexArray(array);
            gl.UniformMatrix4(model, 1, false, (float*)&own);
            gl.UniformMatrix4(whole, 1, false, (float*)&both);
            gl.Uniform4(tint, 1f, 0.9f, 0.8f, 1f);
            gl.DrawElements(PrimitiveType.Triangles, count, DrawElementsType.UnsignedInt, null);
        }

        gl.BindVertexArray(cornerArray);
        // The bone uploads may have changed the array buffer binding, which a vertex array doesn't
        // restore, so the corners' buffer is bound again.
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, cornerBuffer);
        foreach (var count in particles)
        {
            // The values are arbitrary, but writing them in every frame takes processor time. 50
            // particles fill 1,200 floats and draw 200 vertices.
            for (var i = 0; i < count * 24; i++) corners[i] = i * 0.01f;
            gl.BufferData<float>(BufferTargetARB.ArrayBuffer, corners.AsSpan(0, count * 24), BufferUsageARB.StreamDraw);
            gl.DrawArrays(PrimitiveType.Triangles, 0, (uint)count * 4);
        }

        for (var i = 0; i < passes; i++)
        {
            // The passes alternate between the two pictures, so that none reads the one it writes:
            // pass 0 reads picture 1 and writes picture 0, and pass 1 does the reverse.
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffers[i % 2]);
            gl.UseProgram(program);
            gl.BindTexture(TextureTarget.Texture2D, pictures[(i + 1) % 2]);
            gl.Uniform4(tint, 1f, 1f, 1f, 1f);
            gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        }

        // The calls above have changed the state of the OpenGL context that the engine uses, too. The engine caches this state, so its
        // cache must be reset.
        DrawState.Begin(gl);
    }

    /// <summary>
    /// The returned vertex array remembers the index buffer and the vertex layout, so Draw only has
    /// to bind this array to draw the mesh.
    /// </summary>
    private uint Upload(Mesh mesh)
    {
        var array = gl.GenVertexArray();
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, gl.GenBuffer());
        gl.BufferData<Vector3>(BufferTargetARB.ArrayBuffer, mesh.Vertices, BufferUsageARB.StaticDraw);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, mesh.Triangles, BufferUsageARB.StaticDraw);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, (uint)sizeof(Vector3), null);
        gl.EnableVertexAttribArray(0);
        return array;
    }

    /// <summary>
    /// Transposes the matrix: the translation in m03, m13 and m23 moves to the last row, where
    /// System.Numerics keeps it for row vectors.
    /// </summary>
    private static Matrix ToPlain(Matrix4x4 m) => new(
        m.m00, m.m10, m.m20, m.m30, m.m01, m.m11, m.m21, m.m31, m.m02, m.m12, m.m22, m.m32, m.m03, m.m13, m.m23, m.m33);
}
