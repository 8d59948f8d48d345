/*
 * Redraws the outline in every frame while debug lines are enabled, choosing the shape by the
 * collider's type. Spheres, capsules and boxes are passed on with their centre in world space and
 * their size scaled, while meshes are drawn edge by edge. Without a matching collider, nothing is
 * drawn.
 */
using Engine;

/// <summary>Draws the outline of its object's collider for level designers.</summary>
public sealed class ColliderGizmo : Component
{
    private static readonly Color Outline = Color.Red.WithAlpha(0.5f);

    protected override void OnAfterFrame()
    {
        if (!DebugLines.Enabled) return;
        var size = Transform.WorldScale;
        switch (Get<Collider>())
        {
            case SphereCollider ball:
                DebugUtility.DrawSphere(Transform.TransformPoint(ball.Center), ball.Radius * size.x, Transform.Rotation, Outline, 0f);
                break;
            case CapsuleCollider capsule:
                // Rotated, because capsules are always drawn along the Y axis.
                var along = capsule.Direction switch
                {
                    0 => Quaternion.Euler(0f, 0f, 90f),
                    2 => Quaternion.Euler(90f, 0f, 0f),
                    _ => Quaternion.Identity,
                };
                // The tilt is the right-hand factor, so it applies in the object's own space,
                // before the object's rotation.
                DebugUtility.DrawCapsule(Transform.TransformPoint(capsule.Center), capsule.Radius * size.x, capsule.Height * size.y,
                    Transform.Rotation * along, Outline, 0f);
                break;
            case BoxCollider box:
                // Half of the scaled size is passed: a size of 2 at scale 3 gives 3.
                DebugUtility.DrawBox(Transform.TransformPoint(box.Center), Vector3.Scale(box.Size, size) * 0.5f, Transform.Rotation,
                    Outline, 0f);
                break;
            case MeshCollider { Mesh: { } mesh }:
                DrawEdges(mesh);
                break;
        }
    }

    private void DrawEdges(Mesh mesh)
    {
        Vector3[] corners = mesh.Vertices;
        var triangles = mesh.Triangles;
        // Each index starts an edge to the next corner of its triangle, and the third leads back
        // to the first: 3 to 4, 4 to 5, 5 to 3. Large meshes are cut off when no room for lines is
        // left.
        for (var i = 0; i < triangles.Length && DebugLines.HasRoom; i++)
            DebugLines.Draw(Transform.TransformPoint(corners[triangles[i]]),
                Transform.TransformPoint(corners[triangles[i % 3 == 2 ? i - 2 : i + 1]]), Outline);
    }
}
