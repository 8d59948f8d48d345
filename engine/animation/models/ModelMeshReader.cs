/*
 * Converts a glTF mesh, and its skin if there is one, into a Mesh. Read appends the vertices of
 * each primitive to common lists and its triangles as one SubMesh, in the order in which
 * ModelReader lists the materials. Because ModelReader.Vector mirrors x, the corners of triangles
 * are swapped and the bind poses go through Mirror. AddShapes comes last, as it needs the finished
 * vertex count. The checks throw InvalidDataException, which Model.Read turns into a log line and
 * null.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using SharpGLTF.Schema2;

namespace Engine;

/// <summary>Reads the surfaces of a model: all parts of a mesh become one, with a part for each material.</summary>
internal static class ModelMeshReader
{
    /// <summary>
    /// Bone indices are stored as bytes, which reach from 0 to 255.
    /// </summary>
    private const int MostBones = 256;

    public static Mesh Read(SharpGLTF.Schema2.Mesh source, Skin? skin)
    {
        var vertices = new List<Vector3>();
        var normals = new List<Vector3>();
        var uvs = new List<Vector2>();
        var weights = new List<BoneWeight>();
        var indices = new List<int>();
        var parts = new List<SubMesh>();
        foreach (var part in source.Primitives)
        {
            // A primitive counts its vertices from 0, so its indices are moved by those already
            // read: after 100 vertices, the triangle (0, 1, 2) becomes (100, 102, 101).
            var first = vertices.Count;
            vertices.AddRange((part.GetVertexAccessor("POSITION")
                ?? throw new InvalidDataException($"The mesh {source.Name} has no vertices.")).AsVector3Array().Select(ModelReader.Vector));
            var count = vertices.Count - first;
            // Missing normals are filled with zeros for now, to keep the lists parallel.
            normals.AddRange(part.GetVertexAccessor("NORMAL")?.AsVector3Array().Select(ModelReader.Vector) ?? new Vector3[count]);
            // Pictures begin at the top there, at the bottom here.
            uvs.AddRange(part.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array().Select(static uv => new Vector2(uv.X, 1f - uv.Y))
                ?? new Vector2[count]);
            if (skin is not null) weights.AddRange(ReadWeights(part, skin.JointsCount));

            var start = indices.Count;
            // Corners go round the other way there.
            foreach (var (a, b, c) in part.GetTriangleIndices()) indices.AddRange([first + a, first + c, first + b]);
            // The range is that of this part alone, so an index that reaches into another part's
            // vertices is refused too.
            if (indices.Skip(start).Any(index => index < first || index >= vertices.Count))
                throw new InvalidDataException($"The mesh {source.Name} has triangles without vertices.");
            parts.Add(new SubMesh(start, indices.Count - start));
        }

        // Entry i of each list belongs to vertex i, so the lists must be equally long. Without a
        // skin the weights stay empty.
        if (normals.Count != vertices.Count || uvs.Count != vertices.Count || (skin is not null && weights.Count != vertices.Count))
            throw new InvalidDataException($"The vertices of the mesh {source.Name} are incomplete.");
        var mesh = new Mesh(source.Name ?? "")
        {
            Vertices = [.. vertices], Normals = [.. normals], Uvs = [.. uvs], BoneWeights = [.. weights]
        };
        mesh.SetTriangles([.. indices], [.. parts]);
        // One part without normals is enough to have them recalculated for the whole mesh. The
        // triangles must be set before.
        if (source.Primitives.Any(static part => part.GetVertexAccessor("NORMAL") is null)) mesh.RecalculateNormals();
        // The bind poses follow the order of the skin's joints, as do the bone indices of the
        // vertices and ModelNode.Bones.
        if (skin is not null) mesh.BindPoses = [.. skin.InverseBindMatrices.Select(Mirror)];
        AddShapes(source, mesh);
        return mesh;
    }

    private static IEnumerable<BoneWeight> ReadWeights(MeshPrimitive part, int bones)
    {
        if (bones > MostBones) throw new InvalidDataException($"A skin may have {MostBones} bones, not {bones}.");
        var joints = part.GetVertexAccessor("JOINTS_0")?.AsVector4Array()
            ?? throw new InvalidDataException("A skinned mesh has no bone indices.");
        var weights = part.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array()
            ?? throw new InvalidDataException("A skinned mesh has no bone weights.");
        // Zip ends with the shorter list, so missing weights show up in the count check in Read.
        // Bone runs only when Read adds the results to its list.
        return joints.Zip(weights, (joint, weight) => new BoneWeight
        {
            bone0 = Bone(joint.X), bone1 = Bone(joint.Y), bone2 = Bone(joint.Z), bone3 = Bone(joint.W),
            weight0 = weight.X, weight1 = weight.Y, weight2 = weight.Z, weight3 = weight.W,
        });

        // With 20 bones, 19 passes and 20 throws, even if the weight that belongs to it is 0.
        byte Bone(float index) =>
            index >= 0f && index < bones ? (byte)index : throw new InvalidDataException("A vertex hangs on a bone that is not there.");
    }

    private static void AddShapes(SharpGLTF.Schema2.Mesh source, Mesh mesh)
    {
        var names = source.Extras?["targetNames"]?.AsArray();
        // The part with the most shapes sets the number; vertices of parts that lack a shape keep
        // zero offsets.
        for (var shape = 0; shape < source.Primitives.Max(static part => part.MorphTargetsCount); shape++)
        {
            Vector3[] moves = new Vector3[mesh.VertexCount], turns = new Vector3[mesh.VertexCount];
            // The parts must be visited in the same order as in Read. With parts of 100 and 50
            // vertices, the second fills entries 100 to 149.
            var first = 0;
            foreach (var part in source.Primitives)
            {
                var count = part.GetVertexAccessor("POSITION").Count;
                if (shape < part.MorphTargetsCount)
                {
                    var target = part.GetMorphTargetAccessors(shape);
                    if (target.TryGetValue("POSITION", out var positions)) Copy(positions, moves.AsSpan(first, count));
                    if (target.TryGetValue("NORMAL", out var normals)) Copy(normals, turns.AsSpan(first, count));
                }

                // This also counts a part without the shape, or the offsets of later parts would
                // land on the wrong vertices.
                first += count;
            }

            mesh.AddBlendShape(new BlendShape(names is not null && shape < names.Count
                ? names[shape]!.ToString() : $"Shape {shape}", moves, turns));
        }
    }

    private static void Copy(Accessor from, Span<Vector3> to)
    {
        var values = from.AsVector3Array();
        if (values.Count != to.Length) throw new InvalidDataException("A blend shape has another number of vertices than its mesh.");
        for (var i = 0; i < to.Length; i++) to[i] = ModelReader.Vector(values[i]);
    }

    // What leads into and out of the mirrored space on both sides: the signs of one row and one column.
    private static Matrix4x4 Mirror(System.Numerics.Matrix4x4 matrix)
    {
        // m00 lies in both the row and the column, so its sign would change twice and stays. m30
        // is 0 in an affine matrix.
        var mirrored = Matrix4x4.From(matrix);
        mirrored.m01 = -mirrored.m01;
        mirrored.m02 = -mirrored.m02;
        mirrored.m03 = -mirrored.m03;
        mirrored.m10 = -mirrored.m10;
        mirrored.m20 = -mirrored.m20;
        return mirrored;
    }
}
