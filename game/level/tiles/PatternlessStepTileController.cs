/*
 * Collects the tiles among its children at the start and lets each step toggle one. The first step
 * lights a tile and raises SuccessCount to 1, and the next step on it returns false, upon which
 * the tile drops its highlight and the count is 0 again.
 */
using System.Collections.Generic;
using QuenbyCore.State;
using TileState = PatternStepTile.TileState;
using TileType = PatternStepTileController.TileLayout.TileType;

/// <summary>Floor tiles that the hero switches on and off by stepping on them. There is no pattern to follow.</summary>
public sealed class PatternlessStepTileController : StepTileController
{
    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        var tiles = new List<PatternStepTile>();
        GetAllInChildren(tiles);
        stepTileInstances = [.. tiles];
        foreach (var tile in stepTileInstances) tile.SetUp(this, TileType.PlayerValid, TileState.Up);
        LockAll(false);
        SetTilesActive(true);
    }

    public void SetTilesActive(bool active)
    {
        foreach (var tile in stepTileInstances) tile.SetAwake(active);
    }

    public override bool OnTileChangeAttempt(PatternStepTile tile, TileState lastState, TileState newState)
    {
        if (newState != TileState.Down) return false;
        if (lastState == TileState.Up && !tile.isHighlighted && tile.type != TileType.Invalid)
        {
            SuccessCount++;
            SendTileActivated();
            return true;
        }

        // An unlit tile gets here if the hero returns before it has risen, as its last state is
        // still Down. It was never counted, so the count must stay.
        if (!tile.isHighlighted) return false;
        SuccessCount--;
        SendTileDeactivated();
        return false;
    }

    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        // The save holds no tile count or names, so the tiles must be read in the order in which
        // GetState wrote them.
        foreach (var tile in stepTileInstances) tile.SetState(reader);
    }

    public override void GetState(IWriter writer)
    {
        base.GetState(writer);
        foreach (var tile in stepTileInstances) tile.GetState(writer);
    }
}
