/*
 * Builds a GLB file in memory with SharpGLTF. Write collects the corners ring by ring in parallel
 * lists, stores them as accessors of one mesh, and then adds the skeleton, the skin and an
 * animation of two seconds. The lists must stay in step, because entry i of each describes the
 * same corner. ModelTests calculates the expected shape from the constants, so the geometry and
 * that calculation have to change together.
 */
using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;

namespace Engine.Tests;

using Matrix4x4 = System.Numerics.Matrix4x4;
using Quaternion = System.Numerics.Quaternion;
using Vector3 = System.Numerics.Vector3;
using Vector4 = System.Numerics.Vector4;

/// <summary>A model file made in code: a tube of three joints that bends to the side and grows fat in the middle.</summary>
internal static class PaperArm
{
    /// <summary>
    /// Thirteen rings divide the height of 6 into steps of 0.5, so rings 0, 4 and 8 lie exactly at
    /// the joints.
    /// </summary>
    public const int Rings = 13, Sides = 8;
    public const float Bend = 0.6f;

    public static byte[] Write()
    {
        var root = ModelRoot.CreateModel();
        var scene = root.UseScene("Scene");
        List<Vector3> positions = [], normals = [], fat = [];
        List<byte> joints = [];
        List<Vector4> weights = [];
        List<uint> indices = [];
        for (var ring = 0; ring < Rings; ring++)
        {
            for (var side = 0; side < Sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
                float y = 6f * ring / (Rings - 1), at = y / 2f;
                // Each corner is shared by the joints below and above it. Ring 6 has y = 3 and at
                // = 1.5, so joints 1 and 2 get half each. The limit of 1 keeps joint + 1 within
                // the three joints; above y = 4 the share is clamped to 1 and joint 2 takes
                // everything.
                var joint = Math.Min(1, (int)at);
                var share = Math.Clamp(at - joint, 0f, 1f);
                var normal = new Vector3(cos, 0f, sin);
                positions.Add(normal * 0.5f + new Vector3(0f, y, 0f));
                normals.Add(normal);
                // Only the middle ring grows: its radius goes from 0.5 to 1.5 at full weight.
                fat.Add(ring == Rings / 2 ? normal : default);
                joints.AddRange([(byte)joint, (byte)(joint + 1), 0, 0]);
                weights.Add(new Vector4(1f - share, share, 0f, 0f));
                // The top ring has no ring above it to connect to.
                if (ring == Rings - 1) continue;
                // The remainder closes the tube: side 7 is joined to side 0.
                uint a = (uint)(ring * Sides + side), b = (uint)(ring * Sides + (side + 1) % Sides);
                indices.AddRange([a, a + Sides, b, b, a + Sides, b + Sides]);
            }
        }

        var mesh = root.CreateMesh("Arm");
        // glTF has no field of its own for the names of morph targets; by convention they are kept
        // in the mesh's extras.
        mesh.Extras = new System.Text.Json.Nodes.JsonObject { ["targetNames"] = new System.Text.Json.Nodes.JsonArray("Fat") };
        var part = mesh.CreatePrimitive();
        part.Material = root.CreateMaterial("Card");
        part.DrawPrimitiveType = PrimitiveType.TRIANGLES;
        part.SetVertexAccessor("POSITION", Store(root, positions, positions.Count, DimensionType.VEC3, EncodingType.FLOAT));
        part.SetVertexAccessor("NORMAL", Store(root, normals, normals.Count, DimensionType.VEC3, EncodingType.FLOAT));
        // The list holds four bytes per corner, so the number of positions is the right count, not
        // that of the list.
        part.SetVertexAccessor("JOINTS_0", Store(root, joints, positions.Count, DimensionType.VEC4, EncodingType.UNSIGNED_BYTE));
        part.SetVertexAccessor("WEIGHTS_0", Store(root, weights, weights.Count, DimensionType.VEC4, EncodingType.FLOAT));
        part.SetMorphTargetAccessors(0,
            new Dictionary<string, Accessor> { ["POSITION"] = Store(root, fat, fat.Count, DimensionType.VEC3, EncodingType.FLOAT) });
        mesh.SetMorphWeights([0f]);
        var order = root.CreateAccessor();
        order.SetIndexData(root.UseBufferView(Bytes(indices), 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER), 0, indices.Count,
            IndexEncodingType.UNSIGNED_INT);
        part.SetIndexAccessor(order);

        var skeleton = new Node[3];
        for (var i = 0; i < 3; i++)
        {
            skeleton[i] = i == 0 ? scene.CreateNode("Joint0") : skeleton[i - 1].CreateNode($"Joint{i}");
            // Relative to the parent, which puts the joints at heights 0, 2 and 4.
            skeleton[i].LocalTransform = Matrix4x4.CreateTranslation(0f, i == 0 ? 0f : 2f, 0f);
        }

        var skin = root.CreateSkin("Skin");
        // Binding takes the joints' present positions as the rest pose, so they must be placed
        // before.
        skin.BindJoints(skeleton);
        var arm = scene.CreateNode("Arm");
        arm.Mesh = mesh;
        arm.Skin = skin;
        // Both upper joints turn by the same angle relative to their parent, so the last piece is
        // turned by twice the bend.
        var wave = root.CreateAnimation("Wave");
        // Towards the file's +x, which is our left.
        for (var i = 1; i < 3; i++)
            wave.CreateRotationChannel(skeleton[i], new Dictionary<float, Quaternion>
            {
                [0f] = Quaternion.Identity, [1f] = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -Bend), [2f] = Quaternion.Identity
            });
        // Peaks together with the bend, so one sample at one second shows both.
        wave.CreateMorphChannel(arm, new Dictionary<float, float[]> { [0f] = [0f], [1f] = [1f], [2f] = [0f] }, 1);
        return root.WriteGLB().ToArray();
    }

    /// <summary>
    /// Copies the raw memory of the items, which the unmanaged constraint makes possible.
    /// </summary>
    private static byte[] Bytes<T>(List<T> values) where T : unmanaged =>
        MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(values)).ToArray();

    /// <summary>
    /// The count is in corners. The final false keeps joint numbers as plain integers instead of
    /// scaling them to fractions.
    /// </summary>
    private static Accessor Store<T>(ModelRoot root, List<T> values, int count, DimensionType dimensions, EncodingType encoding)
        where T : unmanaged
    {
        var accessor = root.CreateAccessor();
        accessor.SetVertexData(root.UseBufferView(Bytes(values), 0, null, 0, BufferMode.ARRAY_BUFFER), 0, count,
            new AttributeFormat(dimensions, encoding, false));
        return accessor;
    }
}
