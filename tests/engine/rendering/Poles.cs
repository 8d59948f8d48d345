/*
 * Builds a skinned test object from a cube: a pole whose lower half follows the bone "Foot" and
 * whose upper half follows its child "Top".
 */
using Vimbrel.Tests.Kit;

namespace Engine.Tests;

internal static class Poles
{
    /// <summary>Creates a pole with two bones, which bends in the middle, and a blend shape that makes it thicker.</summary>
    public static SkinnedRenderer Make(Color color)
    {
        var mesh = Shapes.Cube();
        var places = (Vector3[])mesh.Vertices.Clone();
        var weights = new BoneWeight[places.Length];
        var moves = new Vector3[places.Length];
        for (var i = 0; i < places.Length; i++)
        {
            weights[i] = new BoneWeight { bone0 = (byte)(places[i].y > 0f ? 1 : 0), weight0 = 1f };
            // Must come before the vertex is made thinner: x = 0.5 ends at 0.2, and the full blend
            // shape moves it on by 0.5 to 0.7.
            moves[i] = new Vector3(places[i].x, 0f, 0f);
            places[i] = new Vector3(places[i].x * 0.4f, places[i].y * 2f, places[i].z * 0.4f);
        }

        mesh.Vertices = places;
        mesh.BoneWeights = weights;
        mesh.AddBlendShape(new BlendShape("Swell", moves));
        var renderer = new SceneObject("Pole").Add<SkinnedRenderer>();
        Transform foot = new SceneObject("Foot").Transform, top = new SceneObject("Top").Transform;
        foot.SetParent(renderer.Transform, false);
        top.SetParent(foot, false);
        // Taken while the bones are at rest, and in the same order as Bones, because the weights
        // refer to both by index.
        mesh.BindPoses = [foot.WorldToLocal, top.WorldToLocal];
        renderer.SharedMesh = mesh;
        renderer.Bones = [foot, top];
        renderer.SharedMaterial = new Material("Level/Paper") { Color = color };
        return renderer;
    }
}
