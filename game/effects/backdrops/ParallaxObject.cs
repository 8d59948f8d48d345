using System.Collections;
using Engine;

/// <summary>Base class of small objects that drift endlessly across the backdrop.</summary>
public abstract class ParallaxObject : Component
{
    /// <summary>Distance beyond the edge of the backdrop at which an object reappears on the opposite side.</summary>
    private const float Margin = 1f;

    public ParallaxLayer parallaxLayer;

    /// <summary>Whether the object becomes a child of its backdrop layer and moves with it.</summary>
    public bool useParallax = true;

    public float speed = 1f;
    public Vector3 direction;

    /// <summary>Index of the object's type in the controller's list.</summary>
    public int controllerIndex;

    public ParallaxObjectController? controller;

    /// <summary>Whether to log the object's distance from its controller in every frame.</summary>
    public bool debug;

    [ReadOnly] public bool outOfRotation;
    [ReadOnly] public bool parked;

    protected float myTime;

    /// <summary>A random value from 0 to 1, so that no two objects move alike.</summary>
    protected float animationOffset;

    public enum ParallaxLayer
    {
        FarLayer = 0,
        MiddleLayer = 1,
        NearLayer = 2,
        ForeLayer = 3,
        NearNearLayer = 4,
        ForeLayer2 = 5,
        ForeLayer3 = 6,
    }

    /// <summary>Random factor from 1 to 2 for the object's speed. <see cref="Narrow"/> is a similar factor from 1 to 1.1.</summary>
    protected float Wide => 1f + animationOffset;
    protected float Narrow => 1f + 0.1f * animationOffset;

    protected virtual void Move() => Transform.LocalPosition += direction * (Time.Delta * speed);

    /// <summary>Called when the object has left the backdrop and reappeared on the opposite side.</summary>
    protected virtual void GotKilled()
    {
    }

    /// <summary>Called when the object has been attached to its layer.</summary>
    protected virtual void ParentGotSet()
    {
    }

    public void Kill(FrumstrumEdge edge)
    {
        if (!controller.Exists())
        {
            this.Debug("Destroyed {0}, because it had no assigned controller", Name);
            Object.Destroy();
            return;
        }

        controller.ResetObject(Transform, edge, Transform.Position.z);
        if (controllerIndex < controller.parallaxObjectTypes.Length
            && controller.parallaxObjectTypes[controllerIndex] is { poolRotationCurrentAmount: > 0 } type)
        {
            type.poolRotationCurrentAmount--;
            StartRoutine(WaitForRotation(controller, type.outOfRotationTime));
        }

        GotKilled();
    }

    protected override void OnStart()
    {
        animationOffset = SharedRandom.Value;
        StartRoutine(SetParent());
    }

    protected override void OnAfterFrame()
    {
        myTime = Time.Now + animationOffset;
        CheckDestroyability();
        if (!outOfRotation && !parked && !IsDestroyed) Move();
    }

    // An object that leaves the backdrop at one edge is immediately moved to the opposite edge. The checks of the remaining edges therefore
    // read its position again.
    private void CheckDestroyability()
    {
        if (!controller.Exists())
        {
            Kill(FrumstrumEdge.Top);
            return;
        }

        if (Transform.Position.y > controller.topLeftSpawn.Position.y + Margin) Kill(FrumstrumEdge.Top);
        if (Transform.Position.y < controller.bottomLeftSpawn.Position.y - Margin) Kill(FrumstrumEdge.Bottom);
        if (Transform.Position.x < controller.topLeftSpawn.Position.x - Margin) Kill(FrumstrumEdge.Left);
        if (Transform.Position.x > controller.topRightSpawn.Position.x + Margin) Kill(FrumstrumEdge.Right);
        if (debug && controller.Transform.Position - Transform.Position is var away) this.Debug("x: {0} y: {1}", away.x, away.y);
    }

    private IEnumerator SetParent()
    {
        yield return Wait.Seconds(1f);
        if (useParallax && controller.Exists()) Transform.SetParent(controller.parallaxLayers[(int)parallaxLayer]);
        ParentGotSet();
    }

    private IEnumerator WaitForRotation(ParallaxObjectController frame, float seconds)
    {
        outOfRotation = true;
        Transform.SetParent(frame.outOfRotationParkingLot);
        yield return Wait.Seconds(seconds);
        Transform.SetParent(frame.parallaxLayers[(int)parallaxLayer]);
        outOfRotation = false;
    }
}
