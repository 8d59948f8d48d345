using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Tells the level what the player has just learnt to do.</summary>
public sealed class MobileTutorialPingable : ErrorLessStateBehaviour
{
    public BehaviourTriggerCollection OnPlayerMove = new("On Player Move");
    public BehaviourTriggerCollection OnPlayerDodge = new("On Player Dodge");
    public BehaviourTriggerCollection OnPlayerAttack = new("On Player Attack");
    public BehaviourTriggerCollection OnInventoryOpened = new("On Inventory Opened");
    public BehaviourTriggerCollection OnInventoryClosed = new("On Inventory Closed");

    /// <summary>He needs to be told only once, also after a load.</summary>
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
