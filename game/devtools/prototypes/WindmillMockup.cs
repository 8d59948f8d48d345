/*
 * Turns the object towards a chosen heading and switches gas clouds to match. OnStart records the
 * headings; TurnIn, TurnOut and ToggleRotation merely replace curRot, and OnFrame does the turning
 * over the following frames. ToggleRotation and SetActivated also call UpdateGas, because the
 * clouds depend on both curDirection and activated.
 */
using Engine;

/// <summary>The first prototype of the windmill. Rotates to one of several directions and blows away the gas clouds there.</summary>
public sealed class WindmillMockup : Component, IMockup
{
    public bool activated;
    public Transform? target;

    /// <summary>Rotation speed of the windmill in radians per second.</summary>
    public float speed = 1f;

    public Direction[] directions = [];
    public int curDirection;
    public Transform[] wings = [];

    /// <summary>Rotation speed of the wings in degrees per second.</summary>
    public float wingSpeed = 90f;

    public RotationAxis wingRotationAxis = RotationAxis.X;

    private Vector3 initRot;
    private Vector3 destRot;
    /// <summary>
    /// The heading that OnFrame turns towards, not the rotation reached so far.
    /// </summary>
    private Vector3 curRot;
    private Vector3 axis;

    public enum RotationAxis
    {
        X = 1,
        Y = 2,
        Z = 3,
    }

    public void TurnIn() => curRot = destRot;
    public void TurnOut() => curRot = initRot;

    public void ToggleRotation()
    {
        if (directions.Length == 0) return;
        // Advances before use, so with three directions the indices run 1, 2, 0 when starting from
        // 0.
        curDirection = (curDirection + 1) % directions.Length;
        curRot = WayTo(directions[curDirection].target);
        UpdateGas();
    }

    public void Activate() => SetActivated(true);
    public void Deactivate() => SetActivated(false);

    protected override void OnStart()
    {
        if (wings.Length == 0 && Transform.Search("Wings") is { } found) wings = [found];
        axis = wingRotationAxis switch
        {
            RotationAxis.X => Vector3.Right,
            RotationAxis.Y => Vector3.Up,
            RotationAxis.Z => Vector3.Forward,
            _ => default,
        };
        initRot = curRot = Transform.Forward;
        // Measured once, so TurnIn doesn't follow a target that moves later.
        destRot = WayTo(target);
    }

    protected override void OnFrame()
    {
        // A place at the windmill's own position yields a zero vector, which has no heading, so
        // the rotation is then kept.
        if (curRot != default)
            Transform.Rotation = Quaternion.RotateTowards(Transform.Rotation, Quaternion.LookRotation(curRot),
                Angles.ToDegrees(speed * Time.Delta));
        if (!activated) return;
        foreach (var wing in wings)
            if (wing.Exists()) wing.LocalRotation *= Quaternion.AngleAxis(wingSpeed * Time.Delta, axis);
    }

    private Vector3 WayTo(Transform? place) => place.Exists() ? place.Position - Transform.Position : Transform.Forward;

    private void SetActivated(bool active)
    {
        activated = active;
        UpdateGas();
    }

    private void UpdateGas()
    {
        // Switching all on first brings back the clouds of the direction just left; in reverse
        // order, a cloud listed under two directions would end up on.
        foreach (var direction in directions) Switch(direction, isOn: true);
        if (curDirection < directions.Length) Switch(directions[curDirection], !activated);
    }

    private static void Switch(Direction direction, bool isOn)
    {
        foreach (var cloud in direction.gasClouds)
            if (cloud.Exists()) cloud.Object.SwitchMockups(isOn);
    }
}
