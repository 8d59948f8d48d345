using Engine;

/// <summary>Shows makers of levels the places that an object holds, such as the points of a way.</summary>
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
