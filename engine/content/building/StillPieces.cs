using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Sews the meshes of a level together that never move, by area and material: two thousand pieces of scenery would else be as many things
/// to cull and draw. A piece is still when nothing lies on it or above it that could move it, and nobody in the level knows it.
/// </summary>
internal sealed class StillPieces
{
    /// <summary>Pieces of one square of the level are sewn together; cameras still leave out what they don't see.</summary>
    private const float Square = 12f;

    private readonly HashSet<EngineObject> known = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<Key, List<MeshRenderer>> groups = [];
    private readonly List<Key> order = [];

    public static void Merge(IReadOnlyList<SceneObject> roots)
    {
        var pieces = new StillPieces();
        foreach (var root in roots) pieces.NoteReferences(root);
        foreach (var root in roots) pieces.Collect(root);
        foreach (var key in pieces.order)
            if (pieces.groups[key] is { Count: > 1 } group) Sew(key, group);
    }

    private void NoteReferences(SceneObject at)
    {
        foreach (var component in at.ComponentList)
            if (component is not Transform) NoteReferences(component);
        foreach (var child in at.Transform.ChildList) NoteReferences(child.Object);
    }

    private void NoteReferences(object holder)
    {
        foreach (var field in Fields.Of(holder.GetType()))
        {
            if (field.Kind is not (FieldKind.Reference or FieldKind.Plain)) continue;
            var value = field.Info.GetValue(holder);
            if (field.IsCollection && value is System.Collections.IEnumerable all)
            {
                foreach (var element in all) Note(field.Kind, element);
            }
            else
            {
                Note(field.Kind, value);
            }
        }
    }

    private void Note(FieldKind kind, object? value)
    {
        if (value is null) return;
        if (kind == FieldKind.Plain) NoteReferences(value);
        else if (value is Component component) known.Add(component.Object);
        else known.Add((EngineObject)value);
    }

    private void Collect(SceneObject at)
    {
        if (!IsStill(at)) return;
        var scale = at.Transform.LocalScale;
        // What is turned inside out has its triangles the other way round.
        if (scale.x * scale.y * scale.z < 0f) return;
        if (at.Get<MeshRenderer>() is { Enabled: true, ShownBlock: null, SortingOrder: 0 } renderer && renderer.DrawnBy(out var mesh))
        {
            var place = at.Transform.Position;
            var middle = mesh.Bounds.Transformed(at.Transform.LocalToWorld).center;
            // Card knows how high its foot stands: pieces of another height are another mesh.
            var key = new Key(renderer.SharedMaterials, at.Layer, place.y, (int)MathF.Floor(middle.x / Square),
                (int)MathF.Floor(middle.z / Square));
            if (!groups.TryGetValue(key, out var group))
            {
                groups.Add(key, group = []);
                order.Add(key);
            }

            group.Add(renderer);
            renderer.NeverMoves = true;
        }

        foreach (var child in at.Transform.ChildList) Collect(child.Object);
    }

    private bool IsStill(SceneObject at)
    {
        if (!at.ActiveSelf || at.Tag != SceneObject.Untagged || known.Contains(at)) return false;
        foreach (var component in at.ComponentList)
            if (component is not (Engine.Transform or MeshFilter or MeshRenderer or Collider) || component is RectTransform) return false;
        return true;
    }

    private static void Sew(Key key, List<MeshRenderer> group)
    {
        var sewn = new SceneObject("Scenery") { Layer = key.Layer };
        sewn.Transform.Position = new Vector3(0f, key.Height, 0f);
        var (places, normals, uvs, colors, triangles, parts) =
            (new List<Vector3>(), new List<Vector3>(), new List<Vector2>(), new List<Color32>(), new List<int>(), new List<SubMesh>());
        foreach (var renderer in group)
        {
            renderer.DrawnBy(out var mesh);
            var toSewn = sewn.Transform.WorldToLocal * renderer.Transform.LocalToWorld;
            var turned = toSewn.Inverse;
            foreach (var vertex in mesh.Vertices) places.Add(toSewn.MultiplyPoint(vertex));
            // Normals of what is scaled unevenly turn by the inverse's columns.
            foreach (var normal in mesh.Normals)
                normals.Add(new Vector3(
                    turned.m00 * normal.x + turned.m10 * normal.y + turned.m20 * normal.z,
                    turned.m01 * normal.x + turned.m11 * normal.y + turned.m21 * normal.z,
                    turned.m02 * normal.x + turned.m12 * normal.y + turned.m22 * normal.z).Normalized);
            for (var i = 0; i < mesh.VertexCount; i++)
            {
                uvs.Add(i < mesh.Uvs.Length ? mesh.Uvs[i] : default);
                colors.Add(i < mesh.Colors.Length ? mesh.Colors[i] : Color.White);
            }
        }

        // Part by part, since each part has its material.
        for (var part = 0; part < key.Materials.Length; part++)
        {
            var (start, first) = (triangles.Count, 0);
            foreach (var renderer in group)
            {
                renderer.DrawnBy(out var mesh);
                foreach (var corner in mesh.GetTriangles(part)) triangles.Add(first + corner);
                first += mesh.VertexCount;
            }

            parts.Add(new SubMesh(start, triangles.Count - start));
        }

        var whole = new Mesh("Scenery") { Vertices = [.. places], Normals = [.. normals], Uvs = [.. uvs], Colors = [.. colors] };
        whole.SetTriangles([.. triangles], [.. parts]);
        sewn.Add<MeshFilter>().SharedMesh = whole;
        var shown = sewn.Add<MeshRenderer>();
        (shown.SharedMaterials, shown.NeverMoves) = (key.Materials, true);
        foreach (var renderer in group) Remove(renderer);
    }

    /// <summary>What has nothing else on it goes whole.</summary>
    private static void Remove(MeshRenderer renderer)
    {
        var at = renderer.Object;
        if (at.Transform.ChildCount == 0 && at.Get<Collider>() is null)
        {
            at.Destroy();
            return;
        }

        at.Get<MeshFilter>()!.Destroy();
        renderer.Destroy();
    }

    private readonly struct Key(Material?[] materials, int layer, float height, int x, int z) : IEquatable<Key>
    {
        public Material?[] Materials { get; } = materials;
        public int Layer { get; } = layer;
        public float Height { get; } = height;
        private readonly int x = x;
        private readonly int z = z;

        public bool Equals(Key other) =>
            Layer == other.Layer && Height == other.Height && x == other.x && z == other.z
                && Materials.AsSpan().SequenceEqual(other.Materials);

        public override bool Equals(object? other) => other is Key key && Equals(key);

        public override int GetHashCode() =>
            HashCode.Combine(Layer, Height, x, z, Materials.Length > 0 && Materials[0] is { } first
                ? RuntimeHelpers.GetHashCode(first) : 0);
    }
}
