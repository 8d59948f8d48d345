using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Base class of components that evaluate the hero's steps on floor tiles and send signals.</summary>
public abstract class StepTileController : PingableStateBehaviour
{
    public PatternStepTile[] stepTileInstances = [];

    // Two pairs of opposite outputs: switching on one output of a pair switches off the other one.
    public BehaviourTriggerCollection onTileActivate = new();
    public BehaviourTriggerCollection onTileDeactivate = new();
    public BehaviourTriggerCollection onTileDown = new();
    public BehaviourTriggerCollection onTileUp = new();

    [ReadOnly] public bool isLocked;

    protected int successCount;

    /// <summary>The tile on which each object stands.</summary>
    private readonly Dictionary<SceneObject, PatternStepTile> usedTiles = [];

    private bool isTileActivated;
    private bool isTileDeactivated;
    private bool isTileDown;
    private bool isTileUp;

    /// <summary>The number of correct steps so far.</summary>
    public virtual int SuccessCount
    {
        get => successCount;
        set => successCount = value;
    }

    public override IEnumerable<IActivationNode> Receivers =>
        onTileActivate.Receivers.Concat(onTileDeactivate.Receivers).Concat(onTileDown.Receivers).Concat(onTileUp.Receivers);

    /// <summary>Called when a tile has finished moving. Returns whether the tile should light up.</summary>
    public abstract bool OnTileChangeAttempt(PatternStepTile tile, PatternStepTile.TileState lastState, PatternStepTile.TileState newState);

    /// <summary>
    /// Called when an object steps on a tile or leaves it. If it touches two tiles, only the first counts. Returns whether the step counts.
    /// </summary>
    public virtual bool OccupyTile(PatternStepTile tile, bool entering, Collider collider)
    {
        usedTiles.TryGetValue(collider.Object, out var old);
        if (!entering) return ReferenceEquals(old, tile) && usedTiles.Remove(collider.Object);
        // If the hero was moved away by another component, his old tile wasn't notified that he has left it. Therefore, his distance from
        // the old tile is checked.
        if (old.Exists() && old.IsPlayerNear) return false;
        usedTiles[collider.Object] = tile;
        return true;
    }

    public virtual void OnTileStartMove(PatternStepTile.TileState direction)
    {
        if (direction == PatternStepTile.TileState.Up) SendPair(onTileUp, ref isTileUp, onTileDown, ref isTileDown);
        else if (direction == PatternStepTile.TileState.Down) SendPair(onTileDown, ref isTileDown, onTileUp, ref isTileUp);
    }

    /// <summary>Locks all tiles, or unlocks and resets them.</summary>
    public virtual void LockAll(bool state)
    {
        successCount = 0;
        foreach (var tile in stepTileInstances) tile.Lock(state);
        foreach (var tile in stepTileInstances) tile.SetupCornerBlockers();
        isLocked = state;
    }

    protected void SendTileActivated() => SendPair(onTileActivate, ref isTileActivated, onTileDeactivate, ref isTileDeactivated);
    protected void SendTileDeactivated() => SendPair(onTileDeactivate, ref isTileDeactivated, onTileActivate, ref isTileActivated);
    protected void ForgetWhoStandsWhere() => usedTiles.Clear();

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => LockAll(parameter.boolParameter);

    private void SendPair(BehaviourTriggerCollection on, ref bool isOn, BehaviourTriggerCollection off, ref bool isOff)
    {
        (isOn, isOff) = (true, false);
        on.Invoke(this, true, 0f);
        off.Invoke(this, false, 0f);
    }

    public override void Propagate()
    {
        onTileActivate.Propagate(this, isTileActivated, 0f);
        onTileDeactivate.Propagate(this, isTileDeactivated, 0f);
        onTileDown.Propagate(this, isTileDown, 0f);
        onTileUp.Propagate(this, isTileUp, 0f);
    }

    public override void SetState(IReader reader)
    {
        ForgetWhoStandsWhere();
        (isTileActivated, isTileDeactivated, isTileDown, isTileUp) = reader.ReadFlags();
    }

    public override void GetState(IWriter writer) => writer.WriteFlags(isTileActivated, isTileDeactivated, isTileDown, isTileUp);
}
