using System.Collections;
using Engine;

/// <summary>A small thing that drifts over the backdrop for ever.</summary>
public abstract class ParallaxObject : Component
{
    /// <summary>So far outside the frame it turns up on the other side.</summary>
    private const float Margin = 1f;

    public ParallaxLayer parallaxLayer;

    /// <summary>Hangs on its layer, and shares its movement.</summary>
    public bool useParallax = true;

    public float speed = 1f;
    public Vector3 direction;

    /// <summary>Its kind in the controller's list.</summary>
    public int controllerIndex;

    public ParallaxObjectController? controller;

    /// <summary>Writes down in each frame how far it is from where its frame hangs.</summary>
    public bool debug;

    [ReadOnly] public bool outOfRotation;
    [ReadOnly] public bool parked;

    protected float myTime;

    /// <summary>0 to 1: no two move alike.</summary>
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

    /// <summary>A speed that differs much from thing to thing, and one that differs little.</summary>
    protected float Wide => 1f + animationOffset;
    protected float Narrow => 1f + 0.1f * animationOffset;

    protected virtual void Move() => Transform.LocalPosition += direction * (Time.Delta * speed);

    /// <summary>It has come in again.</summary>
    protected virtual void GotKilled()
    {
    }

    /// <summary>It hangs on its layer now.</summary>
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

    // What comes in again is judged by the next sides where it is by then.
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
