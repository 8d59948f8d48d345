using System.Collections;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// The frame around a backdrop. Objects that leave it reappear on the opposite side, immediately or when the level lets them continue.
/// </summary>
public sealed class ParallaxObjectController : PingableStateBehaviour
{
    /// <summary>The layers, in the order of <see cref="ParallaxObject.ParallaxLayer"/>.</summary>
    public Transform[] parallaxLayers = [];

    public Transform topLeftSpawn = null!;
    public Transform topRightSpawn = null!;
    public Transform bottomLeftSpawn = null!;
    public Transform bottomRightSpawn = null!;
    public ParallaxObjectTypeVar[] parallaxObjectTypes = [];

    /// <summary>
    /// The position of waiting objects. Must be inside the frame, because objects outside it count as having left the backdrop.
    /// </summary>
    public Transform outOfRotationParkingLot = null!;

    public bool parkAllParallaxObjects;

    private readonly Queue<ParkedObject> parkedObjs = [];
    private float parkTime;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    /// <summary>Moves an object that has left the backdrop at the given edge to the opposite edge.</summary>
    public void ResetObject(Transform obj, FrumstrumEdge edge, float z)
    {
        if (parkAllParallaxObjects)
        {
            ParkObject(obj, edge, z);
            return;
        }

        var (from, to) = edge switch
        {
            FrumstrumEdge.Top => (bottomLeftSpawn, bottomRightSpawn),
            FrumstrumEdge.Bottom => (topLeftSpawn, topRightSpawn),
            FrumstrumEdge.Left => (topRightSpawn, bottomRightSpawn),
            _ => (topLeftSpawn, bottomLeftSpawn),
        };
        obj.Position = Vector3.Lerp(from.Position, to.Position, SharedRandom.Value) with { z = z };
    }

    public void ParkObject(Transform obj, FrumstrumEdge edge, float z)
    {
        obj.Get<ParallaxObject>()?.parked = true;
        obj.Position = outOfRotationParkingLot.Position;
        parkedObjs.Enqueue(new ParkedObject(obj, Time.Now - parkTime, edge, z));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var type in parallaxObjectTypes)
            if (type.usePoolRotation) StartRoutine(Refill(type));
    }

    protected override void OnFrame()
    {
        if (parkAllParallaxObjects || !parkedObjs.TryPeek(out var first) || first.parkedTime >= Time.Now - parkTime) return;
        parkedObjs.Dequeue();
        if (!first.obj.Exists()) return;
        first.obj.Get<ParallaxObject>()?.parked = false;
        ResetObject(first.obj, first.edge, first.z);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        parkAllParallaxObjects = parameter.boolParameter;
        parkTime = Time.Now;
    }

    public override void SetState(IReader reader)
    {
        (parkAllParallaxObjects, var isFresh) = reader.ReadFlags();
        parkTime = isFresh ? 0f : reader.ReadSingle();
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(parkAllParallaxObjects, parkTime == 0f);
        if (parkTime != 0f) writer.Write(parkTime);
    }

    private static IEnumerator Refill(ParallaxObjectTypeVar type)
    {
        while (true)
        {
            yield return Wait.Seconds(type.poolRotationTime);
            type.poolRotationCurrentAmount = type.poolRotationAmount;
        }
    }
}
