using System;
using Engine;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Benchmarks;

/// <summary>A test scene: 500 rotating boxes with three materials, a tint for each box and one full-screen effect.</summary>
internal sealed class BoxScene
{
    public const int Width = 1280, Height = 720, Boxes = 500;

    private const string BoxShader = """
        #include "frame.glsl"
        property vec4 _Albedo = vec4(1.0);
        property float _Gloss = 8.0;
        property float _Stripes = 0.0;
        property float _Tint = 1.0;
        varying vec3 place;
        varying vec3 facing;
        varying vec2 at;
        #ifdef VERTEX
        void main()
        {
            Placement box = placement();
            place = toWorld(box, position);
            facing = normalToWorld(box, normal);
            at = uv;
            gl_Position = _ViewProjection * vec4(place, 1.0);
        }
        #else
        void main()
        {
            vec3 n = normalize(facing), l = normalize(vec3(0.4, 0.8, 0.5)), v = normalize(_Eye.xyz - place), h = normalize(l + v);
            vec3 a = _Albedo.rgb * _Tint * mix(1.0, step(0.5, fract(at.x * 6.0)) * 0.5 + 0.5, _Stripes);
            pixel = vec4(a * (0.25 + 0.75 * max(dot(n, l), 0.0)) + vec3(pow(max(dot(n, h), 0.0), _Gloss)) * 0.5, 1.0);
        }
        #endif
        """;

    private const string PostShader = """
        #pragma pass test=always write=off cull=off
        #include "picture.glsl"
        #ifndef VERTEX
        void main()
        {
            vec3 c = texture(_MainTex, place).rgb, g = vec3(0.0);
            for (int x = -2; x <= 2; x++) for (int y = -2; y <= 2; y++)
                g += max(texture(_MainTex, place + vec2(x, y) * _Size.zw * 2.0).rgb - 0.7, 0.0);
            pixel = vec4((c + g * 0.08) * smoothstep(0.85, 0.35, distance(place, vec2(0.5))), 1.0);
        }
        #endif
        """;

    private readonly Transform[] boxes = new Transform[Boxes];
    private int frame;

    public BoxScene()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.Position = new Vector3(0f, 11f, -20f);
        camera.Transform.Rotation = Quaternion.Euler(new Vector3(31f, 0f, 0f));
        camera.FieldOfView = 51.6f;
        var post = new CommandBuffer { Name = "Post" };
        post.Blit(RenderTarget.Camera, RenderTarget.Camera, new Material(Shader.FromText("post", PostShader)));
        camera.AddCommandBuffer(CameraEvent.BeforeImageEffects, post);

        var shader = Shader.FromText("box", BoxShader);
        var materials = new Material[3];
        for (var i = 0; i < 3; i++)
        {
            materials[i] = new Material(shader);
            materials[i].SetVector("_Albedo", new Vector4(0.9f - i * 0.2f, 0.3f + i * 0.2f, 0.2f, 1f));
            materials[i].SetFloat("_Gloss", 8f * (i + 1));
            materials[i].SetFloat("_Stripes", i / 2);
        }

        var mesh = Shapes.Cube(size: 2f);
        var block = new PropertyBlock();
        for (var i = 0; i < Boxes; i++)
        {
            var box = new SceneObject("Box");
            boxes[i] = box.Transform;
            boxes[i].LocalScale = new Vector3(0.6f, 0.6f, 0.6f);
            box.Add<MeshFilter>().SharedMesh = mesh;
            var renderer = box.Add<MeshRenderer>();
            renderer.SharedMaterial = materials[i % 3];
            block.SetFloat("_Tint", 0.6f + 0.4f * (i * 37 % 100 / 100f));
            renderer.SetPropertyBlock(block);
        }
    }

    public void Draw()
    {
        Move();
        Drawing.DrawFrame();
    }

    public void Move()
    {
        var t = frame++ / 60f;
        for (var i = 0; i < Boxes; i++)
        {
            boxes[i].LocalPosition = new Vector3((i % 25 - 12) * 1.5f, MathF.Sin(i * 0.7f) * 0.8f, (i / 25 - 10) * 1.5f);
            boxes[i].LocalRotation = Quaternion.Euler(new Vector3((t * 0.5f + i) * 57.3f, (t + i * 0.1f) * 57.3f, 0f));
        }
    }
}
