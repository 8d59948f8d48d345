using System;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Converts draw lists, meshes and images to draw calls.</summary>
internal static unsafe class Painter
{
    private static readonly int StencilId = ShaderProperty.Of("_Stencil");
    private static readonly int StencilMaskId = ShaderProperty.Of("_StencilMask");
    private static readonly int StencilWriteMaskId = ShaderProperty.Of("_StencilWriteMask");
    private static readonly int MainTextureId = ShaderProperty.Of("_MainTex");
    private static readonly InstanceBuffer Single = new();
    private static readonly DrawList Again = new();
    private static readonly PropertyBlock PictureBlock = new();
    private static readonly Mesh WholePicture = MakeWholePicture();

    /// <summary>Draws a renderer's mesh in its current pose, with another material.</summary>
    public static void Draw(Renderer renderer, Material material, int subMesh, int pass)
    {
        if (Camera.Current is not { } camera) return;
        Again.Begin(camera);
        Again.Add(renderer, material, subMesh);
        Again.Finish();
        Draw(Again, 0, Again.Count, onlyPass: pass);
    }

    /// <summary>Draws some items of a draw list. Identical consecutive ones are combined into one draw call.</summary>
    public static void Draw(DrawList list, int from, int to, Shader? replacement = null, string tag = "", int onlyPass = -1)
    {
        if (from >= to) return;
        list.Bind();
        Material? material = null;
        Shader? shader = null;
        var (plainVariant, isReady, readyBends) = (0, false, false);
        for (var i = from; i < to;)
        {
            ref readonly var item = ref list[i];
            var isPlain = item.Block is null && item.Mesh is not null;
            if (isReady && isPlain && ReferenceEquals(item.Material, material) && item.Bones >= 0 == readyBends)
            {
                // The previous item had the same material, so the graphics card needs no new setup for this item and the identical ones
                // that follow.
                var alike = CountAlike(list, i, to);
                DrawState.SetFirst(DrawList.InstanceOf(i), item.Bones < 0 ? 0 : list.BoneBase + item.Bones);
                DrawMesh(list, in item, alike, Drawing.Current.ViewProjection);
                i += alike;
                continue;
            }

            isReady = false;
            if (!ReferenceEquals(item.Material, material))
            {
                material = item.Material;
                shader = ShaderFor(material, replacement, tag);
                plainVariant = shader?.Variant(material, null) ?? 0;
            }

            var length = isPlain ? CountAlike(list, i, to) : 1;
            if (shader is not null)
            {
                var isDrawn = DrawRun(list, i, length, shader, item.Block is null ? plainVariant : shader.Variant(material, item.Block),
                    onlyPass);
                (isReady, readyBends) = (isDrawn && isPlain && shader.PassCount == 1, item.Bones >= 0);
            }

            i += length;
        }
    }

    /// <summary>Draws an item again with another material. Parts outside the volume may be skipped.</summary>
    public static void DrawAgain(DrawList list, int index, Material material, PropertyBlock block, in Matrix4x4 volume)
    {
        if (material.Shader is not { } shader) return;
        list.Bind();
        ref readonly var item = ref list[index];
        var variant = shader.Variant(material, block) | (item.Bones >= 0 ? ShaderProgram.Skinned : 0);
        for (var pass = 0; pass < shader.PassCount; pass++)
        {
            if (!Prepare(shader, pass, variant, material, block, DrawList.InstanceOf(index), item.Bones < 0
                ? 0 : list.BoneBase + item.Bones))
                continue;
            DrawMesh(list, in item, 1, in volume);
        }
    }

    /// <summary>
    /// Prepares the material's shader before it is needed, by drawing a single triangle with each pass that hasn't been compiled yet.
    /// </summary>
    public static void Prepare(Material material, PropertyBlock? block, bool bends)
    {
        if (material.Shader is not { } shader) return;
        var variant = shader.Variant(material, block) | (bends ? ShaderProgram.Skinned : 0);
        for (var pass = 0; pass < shader.PassCount; pass++)
        {
            if (shader.IsReady(pass, variant)) continue;
            SetSingle(Matrix4x4.Identity);
            if (!Prepare(shader, pass, variant, material, block, 0)) continue;
            WholePicture.Bind();
            Graphics.Gl.DrawElements(PrimitiveType.Triangles, 3, DrawElementsType.UnsignedInt, null);
        }
    }

    /// <summary>Draws a part of a mesh, or the whole mesh if <paramref name="subMesh"/> is -1.</summary>
    public static void Draw(Mesh mesh, int subMesh, in Matrix4x4 placement, Material material, int pass, PropertyBlock? block)
    {
        if (material.Shader is not { } shader || mesh.IsDestroyed) return;
        SetSingle(in placement);
        var variant = shader.Variant(material, block);
        for (var i = 0; i < shader.PassCount; i++)
        {
            if (pass >= 0 && i != pass) continue;
            if (!Prepare(shader, i, variant, material, block, 0)) continue;
            DrawState.SetMirrored(false);
            mesh.Bind();
            var part = subMesh < 0 ? new SubMesh(0, mesh.Triangles.Length) : mesh.SubMeshes[subMesh];
            Graphics.Gl.DrawElements(PrimitiveType.Triangles, (uint)part.count, DrawElementsType.UnsignedInt,
                (void*)(part.start * sizeof(int)));
            DrawState.Draws++;
        }
    }

    /// <summary>Draws an image through a material over the whole render target.</summary>
    public static void DrawPicture(Texture? source, Material material, int pass)
    {
        PictureBlock.Clear();
        if (source is not null) PictureBlock.SetTexture(MainTextureId, source);
        Draw(WholePicture, 0, Matrix4x4.Identity, material, pass, PictureBlock);
    }

    /// <summary>Draws quads with corners in world space. A given texture replaces the material's.</summary>
    public static void DrawQuads(QuadBuffer buffer, int first, int count, Material material, Texture? texture)
    {
        if (material.Shader is not { } shader) return;
        PictureBlock.Clear();
        if (texture.Exists()) PictureBlock.SetTexture(MainTextureId, texture);
        var variant = shader.Variant(material, PictureBlock);
        for (var pass = 0; pass < shader.PassCount; pass++)
            if (Prepare(shader, pass, variant, material, PictureBlock, 0)) buffer.DrawQuads(first, count);
    }

    /// <summary>Draws an image through one pass of a material, but only inside the given quads, which are in clip space.</summary>
    public static void DrawQuads(StreamBuffer stream, QuadRange quads, Material material, Texture? source, int pass)
    {
        if (material.Shader is not { } shader) return;
        PictureBlock.Clear();
        if (source is not null) PictureBlock.SetTexture(MainTextureId, source);
        if (Prepare(shader, pass, shader.Variant(material, PictureBlock), material, PictureBlock, 0))
            stream.DrawQuads(quads.First * 4, quads.Count * 4);
    }

    public static void DrawLines(StreamBuffer stream, Material material)
    {
        if (material.Shader is { } shader && Prepare(shader, 0, 0, material, null, 0)) stream.DrawLines();
    }

    public static void Clear(bool depth, bool color, Color background, float depthValue)
    {
        var gl = Graphics.Gl;
        DrawState.OpenMasks();
        gl.ClearColor(background.r, background.g, background.b, background.a);
        gl.ClearDepth(depthValue);
        gl.ClearStencil(0);
        var what = (color ? ClearBufferMask.ColorBufferBit : 0) | (depth
            ? ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit : 0);
        if (what != 0) gl.Clear(what);
    }

    private static void SetSingle(in Matrix4x4 placement)
    {
        Single.Clear();
        Single.Reserve(1);
        Single.Set(0, in placement);
        Single.Upload();
    }

    /// <summary>Returns how many successive items, starting at the given index, are identical and can be drawn in one call.</summary>
    private static int CountAlike(DrawList list, int index, int to)
    {
        ref readonly var item = ref list[index];
        var next = index + 1;
        if (item.Bones < 0)
            while (next < to && IsSame(in item, in list[next])) next++;
        return next - index;
    }

    /// <summary>Draws several identical items with one draw call for each shader pass. Returns false if no pass could be drawn.</summary>
    private static bool DrawRun(DrawList list, int index, int length, Shader shader, int variant, int onlyPass)
    {
        var isDrawn = false;
        ref readonly var item = ref list[index];
        if (item.Bones >= 0) variant |= ShaderProgram.Skinned;
        for (var pass = 0; pass < shader.PassCount; pass++)
        {
            if (onlyPass >= 0 && pass != onlyPass) continue;
            if (!Prepare(shader, pass, variant, item.Material, item.Block, item.Mesh is null
                ? 0 : DrawList.InstanceOf(index), item.Bones < 0 ? 0 : list.BoneBase + item.Bones))
                continue;
            isDrawn = true;
            if (item.Mesh is not null)
            {
                DrawMesh(list, in item, length, Drawing.Current.ViewProjection);
                continue;
            }

            DrawState.SetMirrored(item.IsMirrored);
            list.Stream.DrawQuads(item.Start, item.Count);
        }

        return isDrawn;
    }

    private static void DrawMesh(DrawList list, in DrawItem item, int times, in Matrix4x4 view)
    {
        DrawState.SetMirrored(item.IsMirrored);
        var sections = item.Mesh!.Bind();
        if (sections is not null && times == 1 && item.Bones < 0)
        {
            DrawSections(sections, in item, list.ViewOf(in item, in view));
            return;
        }

        var start = (void*)(item.Start * sizeof(int));
        if (times == 1) Graphics.Gl.DrawElements(PrimitiveType.Triangles, (uint)item.Count, DrawElementsType.UnsignedInt, start);
        else
            Graphics.Gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)item.Count, DrawElementsType.UnsignedInt, start, (uint)times);
        DrawState.Draws++;
    }

    private static void DrawSections(MeshSections sections, in DrawItem item, in Frustum view)
    {
        const int most = 64;
        Span<(int Start, int Count)> seen = stackalloc (int, int)[most];
        var number = sections.Find(in view, item.Start, item.Count, seen);
        if (number == 0) return;
        var counts = stackalloc uint[most];
        var starts = stackalloc nint[most];
        for (var i = 0; i < number; i++) (counts[i], starts[i]) = ((uint)seen[i].Count, seen[i].Start * sizeof(int));
        Graphics.Gl.MultiDrawElements(PrimitiveType.Triangles, counts, DrawElementsType.UnsignedInt, (void**)starts, (uint)number);
        DrawState.Draws++;
    }

    private static bool Prepare(Shader shader, int pass, int variant, Material material, PropertyBlock? block, int instance, int bones = 0)
    {
        if (shader.Program(pass, variant) is not { } program) return false;
        var state = shader.Pass(pass);
        if (material.Stencil is { } own) state.Stencil = own;
        if (Drawing.Current.IgnoresDepth) (state.IgnoresDepth, state.DepthWrite) = (true, false);
        if (state.StencilFromProperties)
        {
            state.Stencil.reference = (byte)material.GetInt(StencilId);
            state.Stencil.readMask = (byte)material.GetInt(StencilMaskId);
        }
        else if (block is not null && block.Values.Numbers.Count > 0)
        {
            if (block.Values.Numbers.TryGet(StencilId, out var reference)) state.Stencil.reference = (byte)reference;
            if (block.Values.Numbers.TryGet(StencilWriteMaskId, out var mask)) state.Stencil.writeMask = (byte)mask;
        }

        DrawState.Apply(in state);
        program.Use(material, block);
        DrawState.SetFirst(instance, bones);
        return true;
    }

    /// <summary>
    /// Returns the shader with which a material is drawn: its own one, or the camera's replacement shader if there is one. Null if the
    /// replacement shader doesn't apply to the material.
    /// </summary>
    public static Shader? ShaderFor(Material material, Shader? replacement, string tag)
    {
        if (replacement is null) return material.Shader;
        return tag.Length == 0 || material.GetTag(tag) == replacement.GetTag(tag) ? replacement : null;
    }

    private static bool IsSame(in DrawItem a, in DrawItem b) =>
        ReferenceEquals(a.Material, b.Material) && ReferenceEquals(a.Mesh, b.Mesh) && b.Block is null && b.Bones < 0 && a.Start == b.Start
            && a.Count == b.Count && a.IsMirrored == b.IsMirrored;

    private static Mesh MakeWholePicture()
    {
        // A single triangle covers the whole image without a seam.
        var mesh = new Mesh("Whole picture")
        {
            Vertices = [new Vector3(-1f, -1f), new Vector3(-1f, 3f), new Vector3(3f, -1f)],
            Uvs = [new Vector2(0f, 0f), new Vector2(0f, 2f), new Vector2(2f, 0f)],
        };
        mesh.SetTriangles([0, 1, 2]);
        return mesh;
    }
}
