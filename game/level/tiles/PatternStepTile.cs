using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using TileType = PatternStepTileController.TileLayout.TileType;

/// <summary>
/// A floor tile that sinks under the hero and glows. Its controller decides whether a step was correct, and saves the tile.
/// </summary>
public sealed partial class PatternStepTile : ErrorLessStateBehaviour, IPoolable, IActivationNode
{
    /// <summary>
    /// Square of the distance in metres within which the hero can be on this tile. Farther away, he must be on another tile.
    /// </summary>
    private const float sqrSize = 4f;

    /// <summary>
    /// How much larger the area of a tile is while the hero stands on it. Otherwise, he would leave the tile at its edge before he reaches
    /// the next one, and turning back there would count as a second step.
    /// </summary>
    private const float GripOnHero = 1.5f;

    /// <summary>The blocker at a corner is only enabled if more than this number of tiles meet there.</summary>
    private const int TilesAtCorner = 2;

    private static readonly Collider[] FoundBlockers = new Collider[16];

    public BehaviourTriggerCollection onTileActivate = new();
    public BehaviourTriggerCollection onTileDeactivate = new();
    public BehaviourTriggerCollection onTileVisualize = new();
    public BehaviourTriggerCollection onTileVisualizeEnd = new();

    public Renderer renderer = null!;

    /// <summary>
    /// Notifies the tile when it becomes visible or invisible, because invisible tiles are inactive. If null, the tile is always active.
    /// </summary>
    public ControlledRenderer? controlledRenderer;

    /// <summary>The area in which the hero counts as standing on the tile.</summary>
    public BoxCollider trigger = null!;

    /// <summary>Tween that moves the tile up at a value of 0 and down at 1.</summary>
    public TInterpolator moveInterpolator = null!;

    public Component?[] activeWhenVisible = [];
    public string colorGlowProperty = "_ExtraColor";
    public ExtendedCurve colorInterpolation = new();
    public Color colorDown;
    public float colorChangeSpeed = 0.5f;
    public string[] collidableTags = [];

    /// <summary>Colliders that keep the hero from crossing a corner of the tile.</summary>
    public Collider?[] cornerBlockers = [];

    public bool riseOnExit = true;

    [ReadOnly] public bool isHighlighted;
    [ReadOnly] public TileState state = TileState.Up;
    [ReadOnly] public TileType type;

    private StepTileController? controller;
    private TileState? nextState;
    private Vector3 permanentPosition;
    private bool lastHit;
    private bool isOccupied;

    public enum TileState
    {
        Down = 0,
        Up = 1,
        Locked = 2,
    }

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Managed;

    public IEnumerable<IActivationNode> Receivers =>
        onTileActivate.Receivers.Concat(onTileDeactivate.Receivers).Concat(onTileVisualize.Receivers).Concat(onTileVisualizeEnd.Receivers);

    public void Allocate()
    {
        (state, type) = (TileState.Up, TileType.Invalid);
        // The tile may have been used at another position before it was taken from the pool.
        permanentPosition = Transform.Position;
        (lastHit, isOccupied) = (false, false);
    }

    public void Free()
    {
        moveInterpolator.OnStateChanged -= HandleMove;
        StopAllRoutines();
    }

    public void SetUp(StepTileController controller, TileType type, TileState state) => SetUp(controller, type, state, colorDown);

    public void SetUp(StepTileController controller, TileType type, TileState state, Color activationColor)
    {
        moveInterpolator.OnStateChanged -= HandleMove;
        moveInterpolator.OnStateChanged += HandleMove;
        (this.controller, this.type, colorDown) = (controller, type, activationColor);
        SetTileState(state);
        Object.SetActive(type != TileType.NonExistant);
    }

    /// <summary>Moves the tile up or down. The new state applies on arrival.</summary>
    public void SetTileState(TileState state)
    {
        nextState = state;
        moveInterpolator.SetTarget(state == TileState.Down ? 1f : 0f);
    }

    public void Lock(bool locked)
    {
        nextState = null;
        isHighlighted = false;
        ResetAppearance();
        foreach (var blocker in cornerBlockers)
            if (blocker.Exists()) blocker.Enabled = !locked;
        state = locked ? TileState.Locked : TileState.Up;
    }

    public void ResetAppearance()
    {
        SetGlow(Color.Clear, forceNow: false);
        moveInterpolator.SetTarget(0f);
    }

    /// <summary>Enables only the blockers at corners where at least three tiles meet.</summary>
    public void SetupCornerBlockers()
    {
        foreach (var blocker in cornerBlockers)
        {
            if (!blocker.Exists()) continue;
            var count = Physics.OverlapSphere(blocker.Transform.Position, 1f, FoundBlockers, 1 << GameLayers.CornerBlockers);
            var alike = 0;
            for (var i = 0; i < Math.Min(count, FoundBlockers.Length); i++)
                if (FoundBlockers[i].Name == blocker.Name) alike++;
            blocker.Enabled = alike > TilesAtCorner;
        }
    }

    public bool CheckCollision(Collider collider) =>
        PlayerManager.IsPlayer(collider) || Array.IndexOf(collidableTags, collider.Object.Tag) >= 0;

    /// <summary>Whether the hero is near enough to stand on this tile.</summary>
    internal bool IsPlayerNear => PlayerManager.PlayerExists && (PlayerManager.Position - permanentPosition).SqrLength <= sqrSize;

    protected override void OnCreated()
    {
        base.OnCreated();
        permanentPosition = Transform.Position;
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        if (!controlledRenderer.Exists()) return;
        controlledRenderer.OnBecameVisible += HandleVisible;
        controlledRenderer.OnBecameInvisible += HandleInvisible;
        SetAwake(renderer.IsVisible);
    }

    protected override void OnPhysicsStep()
    {
        if (controller is null || !renderer.Exists() || !renderer.IsVisible || PlayerManager.Collider is not { } hero) return;
        var area = trigger.Bounds.extents * (isOccupied ? GripOnHero : 1f);
        var isHit = IsPlayerNear
            && PhysicsReplacement.CheckBox(trigger.Transform.Position, area, Quaternion.Identity, 1 << GameLayers.Player);
        if (isHit)
        {
            if (controller.OccupyTile(this, true, hero))
            {
                isOccupied = true;
                SetTileState(TileState.Down);
            }
        }
        else if (lastHit)
        {
            isOccupied = false;
            controller.OccupyTile(this, false, hero);
            if (riseOnExit) SetTileState(TileState.Up);
        }

        lastHit = isHit;
    }

    internal void SetAwake(bool awake)
    {
        Enabled = awake;
        foreach (var part in activeWhenVisible)
            if (part.Exists()) part.Enabled = awake;
    }

    private void HandleVisible(SceneObject seen) => SetAwake(true);
    private void HandleInvisible(SceneObject unseen) => SetAwake(false);

    private void HandleMove(TInterpolator interpolator, TInterpolatorState move)
    {
        if (!Object.ActiveInHierarchy || controller is null) return;
        if (move == TInterpolatorState.MovingForward) controller.OnTileStartMove(TileState.Down);
        else if (move == TInterpolatorState.MovingBackwards) controller.OnTileStartMove(TileState.Up);
        else if (move is TInterpolatorState.ForwardReached or TInterpolatorState.BackwardsReached) EndMove(controller);
    }

    private void EndMove(StepTileController controller)
    {
        if (nextState is not { } next || state == TileState.Locked) return;
        var isAccepted = controller.OnTileChangeAttempt(this, state, next);
        // This step may have ended the puzzle, which locks the tile.
        if (state == TileState.Locked) return;
        state = next;
        if (next != TileState.Down) return;
        isHighlighted = isAccepted;
        SetGlow(isAccepted ? colorDown : Color.Clear, forceNow: false);
        onTileActivate.Invoke(controller, isHighlighted, 0f);
        onTileDeactivate.Invoke(controller, !isHighlighted, 0f);
    }

    public void Propagate()
    {
        onTileActivate.Propagate(this, isHighlighted, 0f);
        onTileDeactivate.Propagate(this, !isHighlighted, 0f);
        onTileVisualize.Propagate(this, tileVisualizing, 0f);
        onTileVisualizeEnd.Propagate(this, !tileVisualizing, 0f);
    }
}
