using Engine;

namespace Vimbrel.Content;

/// <summary>Where the camera looks while something happens.</summary>
public static class Looks
{
    /// <summary>As long as the hero is between two corners, the picture shows one place, so many metres above and below it.</summary>
    public static void View(this Scenery scenery, string name, Vector3 low, Vector3 high, Vector3 middle, float halfHeight)
    {
        var place = scenery.Area(name, low, high);
        place.Begins.Then(Order.Follow(scenery.Look(name + " view", middle, halfHeight)));
    }

    /// <summary>A look at a place, for whatever switches it on.</summary>
    public static CameraBehaviourActivatable Look(this Scenery scenery, string name, Vector3 middle, float halfHeight, float seconds = 1f)
    {
        var look = Machine.Part<CameraBehaviourActivatable>(null, name);
        (look.priority, look.cameraTarget) = (10f, At(look.Transform, middle, halfHeight, seconds));
        return look;
    }

    /// <summary>What a camera is asked to show: a place, so many metres above and below it.</summary>
    internal static CameraBehaviour At(Transform holder, Vector3 middle, float halfHeight, float seconds) =>
        At(Machine.Part<Gazed>(holder, "Middle", middle).Transform, halfHeight, seconds);

    /// <summary>The same for what moves.</summary>
    internal static CameraBehaviour At(Transform seen, float halfHeight, float seconds) => new()
    {
        target = new CameraTarget
        {
            targets = [seen],
            targetOffsetHasValue = true,
            targetOffset = Views.PlaceFor(Vector3.Zero),
            orthoGraphicSizeHasValue = true,
            orthographicSize = halfHeight,
        },
        moveDuration = seconds,
        zoomDuration = seconds,
    };

    /// <summary>Marks a place that somebody looks at, so that nothing sews it away.</summary>
    private sealed class Gazed : Component;
}
