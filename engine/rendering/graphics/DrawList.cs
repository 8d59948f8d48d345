using System;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// All items that a camera draws, in drawing order. Solid items are grouped by shader, material and mesh, so that the graphics card's state
/// changes as rarely as possible. Transparent items are sorted from far to near.
/// </summary>
internal sealed class DrawList
{
    private readonly InstanceBuffer instances = new();
    private DrawItem[] items = new DrawItem[256];
    private ulong[] keys = new ulong[256];
    private int[] order = new int[256];
    private Matrix4x4[] placements = new Matrix4x4[256];
    private int count, placementCount;

    public StreamBuffer Stream { get; } = new();

    public Camera Camera { get; private set; } = null!;

    public Vector3 Eye { get; private set; }
    public Vector3 Ahead { get; private set; }

    /// <summary>Returns the direction from a point to the camera.</summary>
    public Vector3 ToEye(Vector3 point) => Camera.Orthographic ? -Ahead : Eye - point;

    /// <summary>The total number of items. The first <see cref="SolidCount"/> of them are solid.</summary>
    public int Count => count;

    public int SolidCount { get; private set; }

    public void Begin(Camera camera)
    {
        Array.Clear(items, 0, count);
        count = placementCount = 0;
        instances.Clear();
        Stream.Clear();
        Camera = camera;
        Eye = camera.Transform.Position;
        Ahead = camera.Transform.Forward;
    }

    /// <summary>Adds all parts of a mesh, each with its own material.</summary>
    public void Add(Renderer renderer, Mesh mesh, in Matrix4x4 placement, int bones = -1)
    {
        var materials = renderer.ShownMaterials;
        var parts = mesh.SubMeshes;
        if (materials.Length == 0 || parts.Length == 0) return;
        var place = AddPlacement(in placement);
        var isMirrored = IsMirrored(in placement);
        // Sorted by the centre of the bounds, because the object's position can be at the mesh's edge or completely outside it.
        var center = Visibility.BoxOf(renderer).center;
        // If there are more materials than parts, the last part is drawn again with each extra material. Parts without a material aren't
        // drawn.
        for (var i = 0; i < materials.Length; i++)
        {
            if (materials[i] is not { IsDestroyed: false } material) continue;
            ref readonly var part = ref parts[Math.Min(i, parts.Length - 1)];
            if (part.count == 0) continue;
            ref var item = ref Next(renderer, material, center, mesh.InstanceId);
            item.Mesh = mesh;
            item.Start = part.start;
            item.Count = part.count;
            item.Placement = place;
            item.Bones = bones;
            item.IsMirrored = isMirrored;
        }
    }

    /// <summary>
    /// Adds a part of a renderer's mesh with another material. If <paramref name="subMesh"/> is -1, the whole mesh is added.
    /// </summary>
    public void Add(Renderer renderer, Material material, int subMesh)
    {
        if (renderer.Shape(this, out var bonesAt) is not { VertexCount: > 0 } mesh || subMesh >= mesh.SubMeshCount) return;
        var placement = renderer.Transform.DrawnLocalToWorld;
        var part = subMesh < 0 ? new SubMesh(0, mesh.Triangles.Length) : mesh.SubMeshes[subMesh];
        ref var item = ref Next(renderer, material, placement.Position, mesh.InstanceId);
        item.Mesh = mesh;
        (item.Start, item.Count) = (part.start, part.count);
        item.Placement = AddPlacement(in placement);
        item.Bones = bonesAt;
        item.IsMirrored = IsMirrored(in placement);
    }

    /// <summary>
    /// Adds quads, which are drawn with each material of a renderer. Returns the buffer that the caller must fill with their vertices, in
    /// world space.
    /// </summary>
    public Span<StreamVertex> AddQuads(Renderer renderer, int quads, Vector3 center)
    {
        var start = Stream.Count;
        var vertices = Stream.Add(quads * 4);
        foreach (var material in renderer.ShownMaterials)
        {
            if (!material.Exists()) continue;
            ref var item = ref Next(renderer, material, center, renderer.InstanceId);
            item.Start = start;
            item.Count = quads * 4;
            item.Placement = 0;
            item.Bones = -1;
        }

        return vertices;
    }

    /// <summary>Adds bone matrices, and returns the index of the first one.</summary>
    public int AddBones(ReadOnlySpan<Matrix4x4> bones) => instances.AddBones(bones);

    /// <summary>Sorts all items, and uploads the matrices and quads to the graphics card.</summary>
    public void Finish()
    {
        keys.AsSpan(0, count).Sort(order.AsSpan(0, count));
        var firstTransparent = (ulong)RenderQueue.FirstTransparent << 52;
        SolidCount = count;
        while (SolidCount > 0 && keys[SolidCount - 1] >= firstTransparent) SolidCount--;
        KeepEqualsInOrder();
        if (!Graphics.IsOpen) return;
        instances.Reserve(count + 1);
        instances.Set(0, Matrix4x4.Identity);
        for (var i = 0; i < count; i++)
        {
            ref var item = ref items[order[i]];
            if (item.Mesh is not null) instances.Set(i + 1, in placements[item.Placement]);
        }

        instances.Upload();
        Stream.Upload();
    }

    /// <summary>The item at a position in the drawing order.</summary>
    public ref readonly DrawItem this[int index] => ref items[order[index]];

    /// <summary>Returns the index of an item's matrix on the graphics card. Consecutive items have consecutive matrices.</summary>
    public static int InstanceOf(int index) => index + 1;

    /// <summary>Returns a view's frustum in the space of an item's mesh.</summary>
    public Frustum ViewOf(in DrawItem item, in Matrix4x4 view) => new(view * placements[item.Placement]);

    public ref readonly Matrix4x4 PlacementOf(in DrawItem item) => ref placements[item.Placement];

    public void Bind() => instances.Bind();

    public int BoneBase => instances.BoneBase;

    private ref DrawItem Next(Renderer renderer, Material material, Vector3 center, int group)
    {
        if (count == items.Length)
        {
            Array.Resize(ref items, count * 2);
            Array.Resize(ref keys, count * 2);
            Array.Resize(ref order, count * 2);
        }

        keys[count] = Key(renderer, material, center, group);
        order[count] = count;
        ref var item = ref items[count++];
        item.Material = material;
        item.Block = renderer.ShownBlock;
        item.Renderer = renderer;
        return ref item;
    }

    private ulong Key(Renderer renderer, Material material, Vector3 center, int group)
    {
        var queue = (ulong)Math.Clamp(material.RenderQueue, 0, 4095) << 52;
        // The bits of positive floats have the same order as their values, so they can be part of the sort key.
        var distance = Math.Max(Vector3.Dot(center - Eye, Ahead), 0f);
        if (queue < (ulong)RenderQueue.FirstTransparent << 52)
        {
            // Materials with near objects are drawn first, because these objects hide others behind them. IDs that are too large for their
            // bits are truncated, which only makes the grouping less efficient.
            var shader = (ulong)((material.Shader?.InstanceId ?? 0) & 0xFF) << 44;
            var nearest = (ulong)(BitConverter.SingleToUInt32Bits(material.NoteDistance(distance)) >> 19) << 32;
            return queue | shader | nearest | (ulong)(material.InstanceId & 0xFFFF) << 16 | (uint)(group & 0xFFFF);
        }

        var sorting = (ulong)(Math.Clamp(renderer.SortingOrder, short.MinValue, short.MaxValue) - short.MinValue) << 36;
        return queue | sorting | (ulong)(uint.MaxValue - BitConverter.SingleToUInt32Bits(distance)) << 4;
    }

    /// <summary>
    /// Keeps transparent items at the same distance in the order in which they were added. Otherwise, for example, the parts of a mesh
    /// could cover each other differently in each frame.
    /// </summary>
    private void KeepEqualsInOrder()
    {
        for (int i = SolidCount, next; i < count; i = next)
        {
            next = i + 1;
            while (next < count && keys[next] == keys[i]) next++;
            order.AsSpan(i, next - i).Sort();
        }
    }

    private int AddPlacement(in Matrix4x4 placement)
    {
        if (placementCount == placements.Length) Array.Resize(ref placements, placementCount * 2);
        placements[placementCount] = placement;
        return placementCount++;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static bool IsMirrored(in Matrix4x4 m) =>
        m.m00 * (m.m11 * m.m22 - m.m12 * m.m21) - m.m01 * (m.m10 * m.m22 - m.m12 * m.m20) + m.m02 * (m.m10 * m.m21 - m.m11 * m.m20) < 0f;
}
