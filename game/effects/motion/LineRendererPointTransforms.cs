/*
 * OnStart finds the renderer and sizes the position buffer, then OnFrame copies the points'
 * current positions into that buffer and hands them to the line. The shader gets the length only
 * in OnStart, so later movement of the points doesn't update it.
 */
using Engine;

/// <summary>Draws a line through the positions of several objects. Can pass the line's initial length to the shader.</summary>
public sealed class LineRendererPointTransforms : Component
{
    public LineRenderer? lineRenderer;
    public Transform[] lineRendererPoints = [];
    public bool setMaterialLengthProperty;
    public float lengthPropertyMultiplier = 1f;
    public string propertyName = "_PropertyName";

    /// <summary>
    /// Sized once in OnStart. SetPoints runs over this length, so lineRendererPoints must not
    /// become shorter afterwards.
    /// </summary>
    private Vector3[] positions = [];

    /// <summary>
    /// Adds up the straight segments between neighbours: points at 0, 3 and 7 on one axis give 3 +
    /// 4 = 7. Fewer than two points give 0.
    /// </summary>
    public static float GetDistanceFromPointArray(Transform[] points)
    {
        var length = 0f;
        for (var i = 1; i < points.Length; i++) length += (points[i].Position - points[i - 1].Position).Length;
        return length;
    }

    public void SetPoints()
    {
        for (var i = 0; i < positions.Length; i++) positions[i] = lineRendererPoints[i].Position;
        lineRenderer!.SetPoints(positions);
    }

    public void SetMaterialLengthProperty()
    {
        var block = new PropertyBlock();
        // Reads the current block first, so that writing it back keeps the renderer's other
        // properties.
        lineRenderer!.GetPropertyBlock(block);
        block.SetFloat(propertyName, GetDistanceFromPointArray(lineRendererPoints) * lengthPropertyMultiplier);
        lineRenderer.SetPropertyBlock(block);
    }

    protected override void OnStart()
    {
        if (!lineRenderer.Exists()) lineRenderer = Get<LineRenderer>();
        if (lineRenderer is null)
        {
            this.Error("No linerenderer attached");
            return;
        }

        positions = new Vector3[lineRendererPoints.Length];
        lineRenderer.PointCount = positions.Length;
        SetPoints();
        if (setMaterialLengthProperty) SetMaterialLengthProperty();
    }

    protected override void OnFrame()
    {
        if (lineRenderer.Exists()) SetPoints();
    }
}
