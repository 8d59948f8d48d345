using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// The skeleton of a figure, for posing while the content is built. In the rest pose no bone is rotated, so all offsets are along the
/// figure's own axes: right, up, forwards.
/// </summary>
internal sealed class Puppet
{
    private readonly List<Joint> bones = [];
    private readonly Dictionary<string, int> indices = [];

    public int Count => bones.Count;

    public int this[string name] =>
        indices.TryGetValue(name, out var index) ? index
            : throw new ArgumentException($"Unknown bone: \"{name}\". Known bones: {string.Join(", ", indices.Keys)}.", nameof(name));

    /// <summary>Adds a bone to an existing parent, with the given offset in the rest pose.</summary>
    public Puppet Bone(string name, string parent, float right, float up, float ahead)
    {
        var on = parent.Length == 0 ? -1 : this[parent];
        var at = new Vector3(right, up, ahead);
        indices.Add(name, bones.Count);
        bones.Add(new Joint
        {
            Name = name,
            Path = on < 0 ? name : $"{bones[on].Path}/{name}",
            Parent = on,
            Rest = at,
            RestPlace = on < 0 ? at : bones[on].RestPlace + at,
            Offset = at,
        });
        return this;
    }

    public string PathOf(int bone) => bones[bone].Path;

    /// <summary>Returns the position of a bone in the rest pose, relative to the figure.</summary>
    public Vector3 RestPlace(int bone) => bones[bone].RestPlace;

    /// <summary>Returns all bones to the rest pose.</summary>
    public void Relax()
    {
        foreach (var bone in bones) (bone.Offset, bone.Turn) = (bone.Rest, Quaternion.Identity);
    }

    /// <summary>Returns a bone's position and rotation relative to its parent, as clips store them.</summary>
    public (Vector3 Offset, Quaternion Turn) Local(int bone) => (bones[bone].Offset, bones[bone].Turn);

    public Vector3 RestOffset(int bone) => bones[bone].Rest;

    public Vector3 Place(int bone)
    {
        var at = bones[bone];
        return at.Parent < 0 ? at.Offset : Place(at.Parent) + Rotation(at.Parent) * at.Offset;
    }

    public Quaternion Rotation(int bone)
    {
        var at = bones[bone];
        return at.Parent < 0 ? at.Turn : Rotation(at.Parent) * at.Turn;
    }

    /// <summary>Rotates a bone relative to its parent, in degrees: x nods forwards, y turns right, z tilts left.</summary>
    public void Turn(string bone, Vector3 degrees) => bones[this[bone]].Turn = Quaternion.Euler(degrees);

    public void Turn(int bone, Quaternion turn) => bones[bone].Turn = turn;

    public void Shift(string bone, Vector3 by) => bones[this[bone]].Offset = bones[this[bone]].Rest + by;

    /// <summary>Rotates a bone relative to the whole figure, regardless of its parents.</summary>
    public void Face(int bone, Quaternion rotation)
    {
        var parent = bones[bone].Parent;
        bones[bone].Turn = parent < 0 ? rotation : (Quaternion.Inverse(Rotation(parent)) * rotation).Normalized;
    }

    /// <summary>
    /// Bends a limb of two bones so that its end reaches the target, or gets as close as the limb's length allows. The joint points towards
    /// <paramref name="side"/>; in the rest pose it would point towards <paramref name="restSide"/>.
    /// </summary>
    public void Reach(int upper, int lower, int end, Vector3 target, Vector3 side, Vector3 restSide)
    {
        Vector3 first = bones[lower].Rest, second = bones[end].Rest, from = Place(upper), way = target - from;
        float a = first.Length, b = second.Length;
        // The limb is never stretched completely, because its middle joint would jerk in that position.
        var distance = Math.Clamp(way.Length, MathF.Abs(a - b) + 0.001f, (a + b) * 0.998f);
        way = way.SqrLength > 1e-10f ? way.Normalized : Vector3.Down;
        var hinge = Vector3.Cross(way, side);
        if (hinge.SqrLength < 1e-6f) hinge = Vector3.Cross(way, side + new Vector3(0.01f, 0.02f, 0.03f));
        hinge = hinge.Normalized;
        var along = (a * a + distance * distance - b * b) / (2f * distance);
        var joint = way * along + Vector3.Cross(hinge, way) * MathF.Sqrt(MathF.Max(a * a - along * along, 0f));
        var restHinge = Vector3.Cross((first + second).Normalized, restSide).Normalized;
        Face(upper, Basis(joint, hinge) * Quaternion.Inverse(Basis(first, restHinge)));
        Face(lower, Basis(way * distance - joint, hinge) * Quaternion.Inverse(Basis(second, restHinge)));
    }

    /// <summary>Attaches a skinned mesh to the bones that <see cref="Build"/> has created.</summary>
    public SkinnedRenderer Dress(SceneObject figure, Transform[] built, Mesh skin, Material card)
    {
        var renderer = new SceneObject("Skin").Add<SkinnedRenderer>();
        renderer.Transform.SetParent(figure.Transform, keepWorldPlacement: false);
        renderer.SharedMesh = skin;
        renderer.SharedMaterial = card;
        renderer.Bones = built;
        renderer.RootBone = built[0];
        return renderer;
    }

    private static Quaternion Basis(Vector3 along, Vector3 hinge) => Quaternion.LookRotation(along.Normalized, hinge);

    /// <summary>Creates the bones as objects for an animator.</summary>
    public Transform[] Build(Transform figure)
    {
        var result = new Transform[bones.Count];
        for (var i = 0; i < result.Length; i++)
        {
            result[i] = new SceneObject(bones[i].Name).Transform;
            result[i].SetParent(bones[i].Parent < 0 ? figure : result[bones[i].Parent], keepWorldPlacement: false);
            result[i].LocalPosition = bones[i].Rest;
        }

        return result;
    }

    private sealed class Joint
    {
        public string Name = "", Path = "";
        public int Parent;
        public Vector3 Rest, RestPlace, Offset;
        public Quaternion Turn = Quaternion.Identity;
    }
}
