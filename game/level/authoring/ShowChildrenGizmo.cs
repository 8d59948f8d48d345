using Engine;

/// <summary>Draws the positions of an object's children for level designers, for example the points of a path.</summary>
public sealed class ShowChildrenGizmo : Component
{
    private const float Radius = 0.2f;

    private static readonly Color Yellow = new(1f, 0.92156863f, 0.015686275f, 1f);

    protected override void OnAfterFrame()
    {
        if (!DebugLines.Enabled) return;
        for (var i = 0; i < Transform.ChildCount; i++)
            DebugUtility.DrawSphere(Transform.GetChild(i).Position, Radius, Quaternion.Identity, Yellow, 0f);
    }
}
