/*
 * Draws a grid of turning, lit boxes into a texture and then that texture into the window with a
 * glow. The constructor compiles both programs, uploads the cube and creates the texture with its
 * framebuffer, so that Draw only has to bind, set uniforms and draw. The host's window must exist
 * before an instance is made. PlainLevel compiles its own program with Link, too.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Engine;
using Silk.NET.OpenGL;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Benchmarks;

/// <summary>The baseline for <see cref="BoxScene"/>: the same frame with as few plain OpenGL calls as possible.</summary>
internal sealed unsafe class PlainBoxes
{
    /// <summary>
    /// The locations must match the attribute pointers set in the constructor. mat3(matModel) is
    /// enough for the normals because the boxes are scaled evenly and the fragment shader
    /// normalizes them again.
    /// </summary>
    private const string BoxVertex = """
        #version 330 core
        layout(location=0) in vec3 vertexPosition; layout(location=1) in vec2 vertexTexCoord; layout(location=2) in vec3 vertexNormal;
        uniform mat4 mvp; uniform mat4 matModel;
        out vec3 wpos; out vec3 nrm; out vec2 uv;
        void main()
        {
            wpos = (matModel * vec4(vertexPosition, 1)).xyz;
            nrm = mat3(matModel) * vertexNormal;
            uv = vertexTexCoord;
            gl_Position = mvp * vec4(vertexPosition, 1);
        }
        """;

    private const string BoxFragment = """
        #version 330 core
        in vec3 wpos; in vec3 nrm; in vec2 uv; out vec4 color;
        uniform vec3 albedo; uniform float gloss; uniform float stripes; uniform float tint; uniform vec3 eye;
        void main(){
          vec3 n=normalize(nrm), l=normalize(vec3(0.4,0.8,0.5)), v=normalize(eye-wpos), h=normalize(l+v);
          vec3 a=albedo*tint*mix(1.0, step(0.5,fract(uv.x*6.0))*0.5+0.5, stripes);
          color=vec4(a*(0.25+0.75*max(dot(n,l),0.0))+vec3(pow(max(dot(n,h),0.0),gloss))*0.5,1);
        }
        """;

    /// <summary>
    /// Needs no vertex buffer: the IDs 0, 1 and 2 give uv (0,0), (2,0) and (0,2), and so the
    /// positions (-1,-1), (3,-1) and (-1,3). This single triangle covers the whole picture, with uv
    /// running from 0 to 1 over the visible part.
    /// </summary>
    private const string PostVertex = """
        #version 330 core
        out vec2 uv;
        void main(){ uv=vec2((gl_VertexID<<1)&2, gl_VertexID&2); gl_Position=vec4(uv*2.0-1.0,0,1); }
        """;

    /// <summary>
    /// The glow sums what exceeds 0.7 in 25 samples, two texels apart. No code here assigns
    /// texture0, so it keeps its initial value 0 and reads texture unit 0.
    /// </summary>
    private const string PostFragment = """
        #version 330 core
        in vec2 uv; out vec4 color; uniform sampler2D texture0; uniform vec2 texel;
        void main(){
          vec3 c=texture(texture0,uv).rgb, g=vec3(0);
          for(int x=-2;x<=2;x++) for(int y=-2;y<=2;y++) g+=max(texture(texture0,uv+vec2(x,y)*texel*2.0).rgb-0.7,0.0);
          float d=distance(uv,vec2(0.5)); color=vec4((c+g*0.08)*smoothstep(0.85,0.35,d),1);
        }
        """;

    private readonly GL gl = GL.GetApi(GameLoop.Host.Window!.FindFunction);
    private readonly uint box, post, boxArray, emptyArray, framebuffer, texture;
    private readonly int mvp, model, albedo, gloss, stripes, tint, eye, texel;
    /// <summary>
    /// System.Numerics multiplies row vectors, so the view comes before the projection. Draw
    /// repeats the camera's place (0, 11, 20) as the eye uniform; change both together, or the
    /// highlights no longer fit the view.
    /// </summary>
    private readonly System.Numerics.Matrix4x4 viewProjection =
        System.Numerics.Matrix4x4.CreateLookAt(new(0, 11, 20), new(0, -1, 0), System.Numerics.Vector3.UnitY) *
        System.Numerics.Matrix4x4.CreatePerspectiveFieldOfView(0.9f, BoxScene.Width / (float)BoxScene.Height, 0.1f, 100f);

    private int frame;

    public PlainBoxes()
    {
        box = Link(gl, BoxVertex, BoxFragment);
        post = Link(gl, PostVertex, PostFragment);
        (mvp, model, albedo) = (gl.GetUniformLocation(box, "mvp"), gl.GetUniformLocation(box, "matModel"),
            gl.GetUniformLocation(box, "albedo"));
        (gloss, stripes, tint, eye) = (gl.GetUniformLocation(box, "gloss"), gl.GetUniformLocation(box, "stripes"),
            gl.GetUniformLocation(box, "tint"), gl.GetUniformLocation(box, "eye"));
        texel = gl.GetUniformLocation(post, "texel");

        var cube = Shapes.Cube(size: 2f);
        var vertices = new List<float>();
        for (var i = 0; i < cube.VertexCount; i++)
        {
            var (place, normal, uv) = (cube.Vertices[i], cube.Normals[i], cube.Uvs[i]);
            vertices.AddRange([place.x, place.y, place.z, normal.x, normal.y, normal.z, uv.x, uv.y]);
        }

        boxArray = gl.GenVertexArray();
        // The core profile requires a bound vertex array even for a draw without attributes, as in
        // the second pass.
        emptyArray = gl.GenVertexArray();
        // Must be bound before the steps below, because it records the element buffer and the
        // attribute pointers.
        gl.BindVertexArray(boxArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, gl.GenBuffer());
        gl.BufferData<float>(BufferTargetARB.ArrayBuffer, vertices.ToArray(), BufferUsageARB.StaticDraw);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
        gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, Array.ConvertAll(cube.Triangles, index => (ushort)index),
            BufferUsageARB.StaticDraw);
        // Each vertex takes 8 floats, or 32 bytes: the position at byte 0, the normal at 12 and
        // the uv at 24.
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, 32, (void*)0);
        gl.VertexAttribPointer(2, 3, VertexAttribPointerType.Float, false, 32, (void*)12);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, 32, (void*)24);
        for (uint i = 0; i < 3; i++) gl.EnableVertexAttribArray(i);

        framebuffer = gl.GenFramebuffer();
        texture = gl.GenTexture();
        var depth = gl.GenRenderbuffer();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, BoxScene.Width, BoxScene.Height, 0, PixelFormat.Rgba,
            PixelType.UnsignedByte, null);
        // The default filter reads mipmaps, which this texture doesn't have; without this line it
        // would be incomplete and couldn't be sampled properly.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depth);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, BoxScene.Width, BoxScene.Height);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment,
            RenderbufferTarget.Renderbuffer, depth);
    }

    public void Draw()
    {
        // Time follows the number of calls and not the clock: the first frame is at 0, the 61st at
        // 1.
        var t = frame++ / 60f;
        // The engine caches the state of the same OpenGL context, so its cache is reset at the end of this method.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.Viewport(0, 0, BoxScene.Width, BoxScene.Height);
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.CullFace);
        gl.ClearColor(0.05f, 0.07f, 0.12f, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        gl.UseProgram(box);
        gl.BindVertexArray(boxArray);
        gl.Uniform3(eye, 0f, 11f, 20f);
        // Draws the boxes grouped by material, so that the material's uniforms are set three times
        // per frame instead of once per box. Material 0 takes the boxes 0, 3, 6 and so on.
        for (var m = 0; m < 3; m++)
        {
            gl.Uniform3(albedo, 0.9f - m * 0.2f, 0.3f + m * 0.2f, 0.2f);
            gl.Uniform1(gloss, 8f * (m + 1));
            // The integer division gives 0, 0 and 1, so only the third material has stripes.
            gl.Uniform1(stripes, (float)(m / 2));
            for (var i = m; i < BoxScene.Boxes; i += 3)
            {
                // Scales, turns and then moves; moving before turning would swing the boxes around
                // the origin. Box 30 is the sixth in the second row, at x = (5 - 12) * 1.5 = -10.5
                // and z = (1 - 10) * 1.5 = -13.5.
                var placement = System.Numerics.Matrix4x4.CreateScale(0.6f)
                    * System.Numerics.Matrix4x4.CreateFromYawPitchRoll(t + i * 0.1f, t * 0.5f + i, 0)
                    * System.Numerics.Matrix4x4.CreateTranslation((i % 25 - 12) * 1.5f, MathF.Sin(i * 0.7f) * 0.8f, (i / 25 - 10) * 1.5f);
                var whole = placement * viewProjection;
                // No transposing is needed: GLSL reads as columns what System.Numerics stores as
                // rows, which fits the shader's order of matrix times vertex.
                gl.UniformMatrix4(model, 1, false, (float*)&placement);
                gl.UniformMatrix4(mvp, 1, false, (float*)&whole);
                // Varies the brightness from 0.6 to 0.996 in a fixed pattern: box 3 gets 111 % 100
                // = 11 and so 0.644.
                gl.Uniform1(tint, 0.6f + 0.4f * (i * 37 % 100 / 100f));
                gl.DrawElements(PrimitiveType.Triangles, 36, DrawElementsType.UnsignedShort, null);
            }
        }

        // The window becomes the target, so that the texture just drawn can be read.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.UseProgram(post);
        gl.BindVertexArray(emptyArray);
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.Uniform2(texel, 1f / BoxScene.Width, 1f / BoxScene.Height);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        DrawState.Begin(gl);
    }

    /// <summary>
    /// Needs a current OpenGL context. If either shader doesn't compile, it throws with the
    /// driver's log as the message.
    /// </summary>
    internal static uint Link(GL gl, string vertex, string fragment)
    {
        var program = gl.CreateProgram();
        foreach (var (type, source) in new[] { (ShaderType.VertexShader, vertex), (ShaderType.FragmentShader, fragment) })
        {
            var shader = gl.CreateShader(type);
            gl.ShaderSource(shader, source);
            gl.CompileShader(shader);
            if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
                throw new InvalidOperationException(gl.GetShaderInfoLog(shader));
            gl.AttachShader(program, shader);
        }

        gl.LinkProgram(program);
        return program;
    }
}
