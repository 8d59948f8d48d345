using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Notifies the level when the player moves, dodges, attacks or uses the inventory, for the tutorial.</summary>
public sealed class MobileTutorialPingable : ErrorLessStateBehaviour
{
    public BehaviourTriggerCollection OnPlayerMove = new("On Player Move");
    public BehaviourTriggerCollection OnPlayerDodge = new("On Player Dodge");
    public BehaviourTriggerCollection OnPlayerAttack = new("On Player Attack");
    public BehaviourTriggerCollection OnInventoryOpened = new("On Inventory Opened");
    public BehaviourTriggerCollection OnInventoryClosed = new("On Inventory Closed");

    /// <summary>Whether the player has moved the hero. Saved, so that the level is notified of the first movement only once.</summary>
    private bool playerHasMoved;

    public override void GetState(IWriter writer) => writer.Write(playerHasMoved);
    public override void SetState(IReader reader) => playerHasMoved = reader.ReadBoolean();

    protected override void OnStart()
    {
        base.OnStart();
        if (PlayerManager.Inventory is { } wheel) wheel.InventoryChanged += HandleInventory;
    }

    protected override void OnFrame()
    {
        if (!playerHasMoved && InputManager.PrimaryVelocityActive)
        {
            playerHasMoved = true;
            Tell(OnPlayerMove);
        }

        if (InputManager.GameAction.Dodge.IsHeld) Tell(OnPlayerDodge);
        if (InputManager.GameAction.Attack.IsHeld) Tell(OnPlayerAttack);
    }

    private void HandleInventory(InventoryUpdateState state)
    {
        if (state == InventoryUpdateState.Opened) Tell(OnInventoryOpened);
        else if (state == InventoryUpdateState.Closed) Tell(OnInventoryClosed);
    }

    private void Tell(BehaviourTriggerCollection targets) => targets.Invoke(this, true, 0f);
}
