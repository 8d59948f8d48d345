using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Simulates a keyboard with the default key bindings.</summary>
public sealed class KeyHands(FakeInput input) : Hands
{
    /// <summary>
    /// A key is pressed if the direction's component towards its side exceeds this value. It is the sine of 22.5°, so that diagonals press
    /// two keys.
    /// </summary>
    private const float Diagonal = 0.38f;

    private readonly HashSet<Key> pressed = [];

    public override void Steer(Vector3 way)
    {
        var direction = way.Normalized;
        Hold(Key.D, direction.x > Diagonal);
        Hold(Key.A, direction.x < -Diagonal);
        Hold(Key.W, direction.z > Diagonal);
        Hold(Key.S, direction.z < -Diagonal);
    }

    public override void Button(DeviceControl button, bool isDown) => Hold(button switch
    {
        DeviceControl.Action2 => Press.Dart,
        DeviceControl.Action3 => Press.Blow,
        DeviceControl.Action4 => Key.Q,
        DeviceControl.Start => Key.Escape,
        _ => Key.E,
    }, isDown);

    private void Hold(Key key, bool isDown)
    {
        if (isDown && pressed.Add(key)) input.Press(key);
        else if (!isDown && pressed.Remove(key)) input.Release(key);
    }
}
