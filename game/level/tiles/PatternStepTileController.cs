/*
 * Runs a puzzle on a grid of tiles: BuildTiles takes the selected layout, gets tiles from the pool
 * or uses the existing ones, and counts how many must be stepped on. The tiles report finished
 * moves to OnTileChangeAttempt, which adjusts SuccessCount. Reaching successTarget leads to
 * LayoutCompleted, a wrong step in a lockable layout to LayoutFailed, and both send their signals
 * before they lock the floor. LockAll, ShowPath and MakeWave build the floor first if
 * layoutDeployed is false.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using TileState = PatternStepTile.TileState;

/// <summary>A puzzle floor that shows a path. The hero must step on each tile of the path once and on no other tile.</summary>
public sealed partial class PatternStepTileController : StepTileController
{
    /// <summary>
    /// The last direction in which a wave can run across the floor. A greater number makes the whole floor dip at once and turn black.
    /// </summary>
    private const int LastDirection = (int)Direction.Right;

    public BehaviourTriggerCollection onFailure = new();
    public BehaviourTriggerCollection onComplete = new();
    public Color pathColor;
    public Color failColor;
    public Color waveColor;
    public Color tileDownColor;

    /// <summary>Seconds between two tiles when the path is shown.</summary>
    public float timeBetweenGlow = 0.4f;

    public float waveHoldTime = 0.2f;
    public float wavetimeBetweenGlow = 0.1f;
    public float waveRandomness = 0.2f;

    /// <summary>
    /// Whether the floor takes its tiles from the pool. Otherwise, it uses the existing tiles in <c>stepTileInstances</c>.
    /// </summary>
    public bool instantiateTiles;
    public PatternStepTile? tileTemplate;

    /// <summary>Distance between the centres of neighbouring tiles in metres.</summary>
    public float tileOffset = 2f;

    public int currentlySelectedLayout;

    private SavedTileLayouts? storedData;
    private int successTarget;
    /// <summary>
    /// Set by BuildTiles once the tiles are ready and cleared by ClearTiles. While it is false,
    /// SuccessCount can't complete the puzzle and GetState saves no layout, count or tiles.
    /// </summary>
    private bool layoutDeployed;
    private bool isCompleted;
    private bool isFailed;

    /// <summary>The layout that couldn't be built, so that the error is logged only once.</summary>
    private int brokenLayout = -1;

    public enum Direction
    {
        None = 0,
        Up = 1,
        Down = 2,
        Left = 3,
        Right = 4,
    }

    public int CurrentlySelectedLayout
    {
        get => currentlySelectedLayout;
        // Without layouts, the inner Max keeps the upper bound at 0 instead of -1, because
        // Math.Clamp throws if the upper bound is below the lower one.
        set => currentlySelectedLayout = Math.Clamp(value, 0, Math.Max(Layouts.Count - 1, 0));
    }

    public TileLayout? CurrentLayout =>
        currentlySelectedLayout >= 0 && currentlySelectedLayout < Layouts.Count ? Layouts[currentlySelectedLayout] : null;

    public override int SuccessCount
    {
        get => successCount;
        set
        {
            successCount = value;
            // LockAll and ClearTiles reset the successCount field directly, so a reset doesn't run
            // this check. In a lockable layout, LayoutCompleted locks the floor, so the count is
            // already 0 again when the setter returns.
            if (layoutDeployed && value == successTarget) LayoutCompleted();
        }
    }

    public override IEnumerable<IActivationNode> Receivers => base.Receivers.Concat(onComplete.Receivers).Concat(onFailure.Receivers);

    private List<TileLayout> Layouts => (storedData ??= SavedTileLayouts.Load()).savedLayouts;

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.Bool or PingParameterType.Int or PingParameterType.Reset or PingParameterType.Float
            or PingParameterType.BoolExtra1;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.Int when parameter.intParameter >= Layouts.Count:
                Log.ErrorNoContext("The tile-layout number {0} is out of range", parameter.intParameter);
                break;
            case PingParameterType.Int:
                // A negative number passes the check above, and the setter raises it to 0.
                CurrentlySelectedLayout = parameter.intParameter;
                BuildTiles();
                break;
            case PingParameterType.Reset:
                LockAll(true);
                LockAll(false);
                break;
            case PingParameterType.Float:
                MakeWave((int)parameter.floatParameter);
                break;
            case PingParameterType.BoolExtra1:
                ShowPath(parameter.boolParameterExtra1);
                break;
            default:
                LockAll(parameter.boolParameter);
                break;
        }
    }

    /// <summary>Sets up the tiles of the selected layout, row by row.</summary>
    public void BuildTiles()
    {
        if (CurrentLayout is not { } layout) return;
        ClearTiles();
        var count = layout.size.x * layout.size.y;
        if (layout.validTiles.Length != count || (!instantiateTiles && stepTileInstances.Length != count))
        {
            if (brokenLayout != currentlySelectedLayout) Log.ErrorNoContext("Amount of tiles are inconsistent with current layout");
            brokenLayout = currentlySelectedLayout;
            return;
        }

        if (instantiateTiles)
        {
            if (AllocateTiles(layout) is not { } tiles) return;
            stepTileInstances = tiles;
        }

        successTarget = 0;
        for (var i = 0; i < count; i++)
        {
            var type = layout.validTiles[i];
            stepTileInstances[i].SetUp(this, type, TileState.Up, tileDownColor);
            // The mask is 3, so the types 1, 2 and 3 count, while Invalid (0) and NonExistant (4)
            // give 0 and don't.
            if ((type & TileLayout.TileType.PlayerBoxValid) != 0) successTarget++;
        }

        // Must be set before LockAll, which would otherwise call BuildTiles again without end.
        // LockAll also clears the highlight that a pooled tile may have kept, since Allocate
        // doesn't reset it.
        layoutDeployed = true;
        LockAll(false);
    }

    public void ClearTiles()
    {
        successCount = 0;
        // Otherwise, a tile that was given back to the pool could still count as occupied and
        // block the hero's step on a new one.
        ForgetWhoStandsWhere();
        StopAllRoutines();
        if (instantiateTiles)
        {
            foreach (var tile in stepTileInstances) PoolManager.Free(tile);
            stepTileInstances = [];
        }

        layoutDeployed = false;
    }

    public override void LockAll(bool state)
    {
        if (!layoutDeployed) BuildTiles();
        // Unlocking works in every layout, but locking is skipped if the layout isn't lockable, so
        // such a floor stays usable after its completion.
        if (!state || CurrentLayout is { lockable: true }) base.LockAll(state);
    }

    public override bool OnTileChangeAttempt(PatternStepTile tile, TileState lastState, TileState newState)
    {
        // A rising tile gets here too, as does a wave that lowers a tile whose last requested
        // state is Up. Neither is a step.
        if (newState != TileState.Down) return false;
        if (lastState == TileState.Up && !tile.isHighlighted && tile.type != TileLayout.TileType.Invalid)
        {
            // The last correct tile completes the puzzle before this method returns. With a target
            // of 3, going from 2 to 3 sends onComplete and, if the layout is lockable, locks the
            // tile, whose EndMove then ignores the result.
            SuccessCount++;
            SendTileActivated();
            return true;
        }

        SuccessCount--;
        if (CurrentLayout is { lockable: true })
        {
            SuccessCount = 0;
            LayoutFailed();
            // Comes after LayoutFailed, because locking queues Color.Clear for each tile. If the
            // fail colour were queued earlier, that would replace it.
            tile.SetGlow(failColor, forceNow: false);
        }

        SendTileDeactivated();
        return false;
    }

    /// <summary>Lights up the path tile by tile, or switches it off and restarts the puzzle.</summary>
    public void ShowPath(bool active)
    {
        if (!layoutDeployed) BuildTiles();
        if (!active) LockAll(false);
        if (!layoutDeployed || CurrentLayout is not { } layout) return;
        for (var i = 0; i < layout.glowPoints.Count; i++)
        {
            // The index is in range, because SavedTileLayouts.OnLoad drops points outside the grid
            // and BuildTiles checks the number of tiles. On a floor with 5 columns, cell (2, 1) is
            // tile 7.
            var tile = stepTileInstances[layout.IndexOf(layout.glowPoints[i])];
            if (active) tile.SetGlow(pathColor, timeBetweenGlow * i, -1f);
            else tile.StopAllGlow();
        }
    }

    /// <summary>Sends a wave through the floor: the tiles dip and glow one after another.</summary>
    public void MakeWave(int direction)
    {
        if (!layoutDeployed) BuildTiles();
        if (!layoutDeployed || CurrentLayout is not { } layout) return;
        var color = direction > LastDirection ? Color.Black : waveColor;
        for (var i = 0; i < stepTileInstances.Length; i++)
        {
            // With the default values, a tile that is 3 steps away dips after 0.3 seconds, give or
            // take 0.2.
            var steps = layout.StepsOf((Direction)direction, i % layout.size.x, i / layout.size.x);
            stepTileInstances[i].SetWave(wavetimeBetweenGlow * steps + SharedRandom.Range(-waveRandomness, waveRandomness), waveHoldTime,
                color);
        }
    }

    public void LayoutCompleted()
    {
        InvokeComplete(true);
        LockAll(true);
    }

    public void LayoutFailed()
    {
        InvokeFail(true);
        LockAll(true);
    }

    public void InvokeComplete(bool completed)
    {
        isCompleted = completed;
        onComplete.Invoke(this, completed, 0f);
        // Completion and failure exclude each other. The nested call passes false, which ends the
        // mutual recursion after one level.
        if (completed) InvokeFail(false);
    }

    public void InvokeFail(bool failed)
    {
        isFailed = failed;
        onFailure.Invoke(this, failed, 0f);
        if (failed) InvokeComplete(false);
    }

    private PatternStepTile[]? AllocateTiles(TileLayout layout)
    {
        if (!tileTemplate.Exists())
        {
            if (brokenLayout != currentlySelectedLayout) this.Error("There are no tiles, because the field \"tileTemplate\" isn't set.");
            brokenLayout = currentlySelectedLayout;
            return null;
        }

        var tiles = new PatternStepTile[layout.validTiles.Length];
        // On a floor with 3 columns and 2 rows, tile 4 is in column 1, row 1. Its offset is (-0.5,
        // 0, 0), which a tileOffset of 2 turns into 1 metre along -x.
        for (var i = 0; i < tiles.Length; i++)
            tiles[i] = PoolManager.Allocate(tileTemplate, Transform.Position +
                layout.GetPosition(i % layout.size.x, i / layout.size.x) * tileOffset)!;
        return tiles;
    }

    public override void Propagate()
    {
        base.Propagate();
        onFailure.Propagate(this, isFailed, 0f);
        onComplete.Propagate(this, isCompleted, 0f);
    }

    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        ClearTiles();
        (var wasDeployed, isCompleted, isFailed) = reader.ReadFlags();
        if (!wasDeployed) return;
        CurrentlySelectedLayout = reader.ReadInt32();
        BuildTiles();
        // Has to follow BuildTiles, which sets the count to 0. The order of reading mirrors
        // GetState.
        SuccessCount = reader.ReadInt32();
        foreach (var tile in stepTileInstances)
            if (reader.HasMore()) tile.SetState(reader);
    }

    public override void GetState(IWriter writer)
    {
        base.GetState(writer);
        writer.WriteFlags(layoutDeployed, isCompleted, isFailed);
        if (!layoutDeployed) return;
        writer.Write(currentlySelectedLayout);
        writer.Write(SuccessCount);
        foreach (var tile in stepTileInstances) tile.GetState(writer);
    }
}
