using Engine;

/// <summary>Draws a rope through several points. Its texture moves when the length changes.</summary>
public sealed class HookStringRenderer : Component
{
    public Transform[] stringPoints = [];

    private LineRenderer? line;
    private Material? material;

    /// <summary>Length of the rope when its texture was last moved.</summary>
    private float shown = float.NaN;

    public float GetStringLength() => LineRendererPointTransforms.GetDistanceFromPointArray(stringPoints);

    protected override void OnStart()
    {
        line = Get<LineRenderer>();
        material = line?.Material;
        line?.PointCount = stringPoints.Length;
    }

    protected override void OnAfterFrame()
    {
        if (!line.Exists()) return;
        for (var i = 0; i < stringPoints.Length; i++) line.SetPoint(i, stringPoints[i].Position);
        var length = GetStringLength();
        if (length == shown) return;
        shown = length;
        material?.SetTextureOffset("_MainTex", new Vector2(length, 1f));
    }
}
