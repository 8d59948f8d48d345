using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Merges the static meshes of a level by area and material, because culling and drawing two thousand separate pieces would be too slow. A
/// piece counts as static if neither the object nor its parents have components that could move it, and no component refers to it. Each
/// material gets its own meshes, so that walls can stay static even if their windows flicker.
/// </summary>
internal sealed class StillPieces
{
    /// <summary>
    /// Size in metres of the squares into which the level is divided. Pieces are only merged within a square, so that cameras can still
    /// skip invisible squares.
    /// </summary>
    private const float Square = 12f;

    private readonly HashSet<EngineObject> known = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<Key, List<Part>> groups = [];
    private readonly List<Key> order = [];

    public static void Merge(IReadOnlyList<SceneObject> roots)
    {
        var pieces = new StillPieces();
        foreach (var root in roots) pieces.NoteReferences(root);
        foreach (var root in roots) pieces.Collect(root);
        var sewn = new HashSet<MeshRenderer>(ReferenceEqualityComparer.Instance);
        foreach (var key in pieces.order)
        {
            var group = pieces.groups[key];
            if (group is [{ Renderer.SharedMaterials.Length: 1 }]) continue;
            Sew(key, group);
            foreach (var part in group) sewn.Add(part.Renderer);
        }

        foreach (var renderer in sewn) Remove(renderer);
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
        // Mirrored pieces aren't merged, because a negative scale reverses the order of the triangles' vertices.
        if (scale.x * scale.y * scale.z < 0f) return;
        if (at.Get<MeshRenderer>() is { Enabled: true, ShownBlock: null, SortingOrder: 0 } renderer && renderer.DrawnBy(out var mesh))
        {
            var place = at.Transform.Position;
            var middle = mesh.Bounds.Transformed(at.Transform.LocalToWorld).center;
            // The card material depends on the height of the object's base, so only pieces at the same height can be merged.
            for (var i = 0; i < renderer.SharedMaterials.Length; i++)
            {
                var key = new Key(renderer.SharedMaterials[i], at.Layer, place.y, (int)MathF.Floor(middle.x / Square),
                    (int)MathF.Floor(middle.z / Square));
                if (!groups.TryGetValue(key, out var group))
                {
                    groups.Add(key, group = []);
                    order.Add(key);
                }

                group.Add(new Part(renderer, i));
            }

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

    private static void Sew(Key key, List<Part> group)
    {
        var sewn = new SceneObject("Scenery") { Layer = key.Layer };
        sewn.Transform.Position = new Vector3(0f, key.Height, 0f);
        var (places, normals, uvs, colors, triangles) =
            (new List<Vector3>(), new List<Vector3>(), new List<Vector2>(), new List<Color32>(), new List<int>());
        foreach (var (renderer, number) in group)
        {
            renderer.DrawnBy(out var mesh);
            var toSewn = sewn.Transform.WorldToLocal * renderer.Transform.LocalToWorld;
            var turned = toSewn.Inverse;
            var corners = new Dictionary<int, int>();
            foreach (var corner in mesh.GetTriangles(number))
            {
                if (!corners.TryGetValue(corner, out var known))
                {
                    corners.Add(corner, known = places.Count);
                    places.Add(toSewn.MultiplyPoint(mesh.Vertices[corner]));
                    // With non-uniform scaling, normals must be transformed by the transposed inverse matrix.
                    var normal = mesh.Normals[corner];
                    normals.Add(new Vector3(
                        turned.m00 * normal.x + turned.m10 * normal.y + turned.m20 * normal.z,
                        turned.m01 * normal.x + turned.m11 * normal.y + turned.m21 * normal.z,
                        turned.m02 * normal.x + turned.m12 * normal.y + turned.m22 * normal.z).Normalized);
                    uvs.Add(corner < mesh.Uvs.Length ? mesh.Uvs[corner] : default);
                    colors.Add(corner < mesh.Colors.Length ? mesh.Colors[corner] : Color.White);
                }

                triangles.Add(known);
            }
        }

        sewn.Add<MeshFilter>().SharedMesh = new Mesh("Scenery")
            { Vertices = [.. places], Normals = [.. normals], Uvs = [.. uvs], Colors = [.. colors], Triangles = [.. triangles] };
        var shown = sewn.Add<MeshRenderer>();
        (shown.SharedMaterial, shown.NeverMoves) = (key.Material, true);
    }

    /// <summary>Removes a merged renderer, together with its object if nothing else uses that object.</summary>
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

    /// <summary>A submesh of a renderer, with its own material.</summary>
    private readonly record struct Part(MeshRenderer Renderer, int Number);

    private readonly struct Key(Material? material, int layer, float height, int x, int z) : IEquatable<Key>
    {
        public Material? Material { get; } = material;
        public int Layer { get; } = layer;
        public float Height { get; } = height;
        private readonly int x = x;
        private readonly int z = z;

        public bool Equals(Key other) =>
            ReferenceEquals(Material, other.Material) && Layer == other.Layer && Height == other.Height && x == other.x && z == other.z;

        public override bool Equals(object? other) => other is Key key && Equals(key);

        public override int GetHashCode() =>
            HashCode.Combine(Layer, Height, x, z, Material is null ? 0 : RuntimeHelpers.GetHashCode(Material));
    }
}
