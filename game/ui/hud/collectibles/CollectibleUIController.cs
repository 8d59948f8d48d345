using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Shows the collectible pictures: a small card when the hero finds one, and a large card when he looks at one.</summary>
public sealed class CollectibleUIController : ErrorLessStateBehaviour
{
    public CollectibleUI small = null!;
    public CollectibleUI large = null!;

    /// <summary>Whether the player's input controls the large card of a picture instead of the hero.</summary>
    private bool hasMenuInput;

    private int openedInFrame = -1;

    public CollectibleUI Small => small;
    public CollectibleUI Large => large;

    /// <summary>Closes the large card. Called when the player taps the picture.</summary>
    public void CloseLargeUI() => ShowLargeUI(false);

    public void ShowLargeUI(bool active) => ShowLargeUI(active, null);

    public void ShowLargeUI(bool active, Collectible? collectible)
    {
        // Closing a card that isn't open must not enable the hero's controls, because another component may have disabled them.
        if (!active && !hasMenuInput && !large.IsVisible) return;
        hasMenuInput = active;
        if (active) openedInFrame = Time.FrameCount;
        InputManager.DeactivateInputSet(InputManager.InputSet);
        InputManager.ActivateInputSet(active ? InputManager.MenuInputSet : InputManager.GameInputSet);
        large.SetVisible(active, collectible);
    }

    protected override void OnStart()
    {
        base.OnStart();
        CollectibleManager.OnCollectiblesChanged += ShowFound;
        SaveManager.OnPreLoad += PutAway;
    }

    protected override void OnDestroyed()
    {
        CollectibleManager.OnCollectiblesChanged -= ShowFound;
        SaveManager.OnPreLoad -= PutAway;
    }

    protected override void OnFrame()
    {
        // The button press that has opened the card must not close it again.
        var isClosed = large.IsVisible && openedInFrame != Time.FrameCount
            && (InputManager.MenuAction.Select.WasPressed || InputManager.UseKeyWentDown || InputManager.MenuAction.Back.WasPressed);
        var hasGone = hasMenuInput && !large.IsVisible;
        if (isClosed || hasGone) ShowLargeUI(false);
    }

    /// <summary>
    /// Closes the small card before a save is loaded, because the hero may not have found the card's picture yet when the game was saved.
    /// </summary>
    private void PutAway() => small.SetVisible(false, null);

    private void ShowFound(Collectible? found, bool isFound)
    {
        if (found is not null) small.SetVisible(isFound, found);
    }

    public override void SetState(IReader reader)
    {
        small.SetState(reader);
        large.SetState(reader);
        if (hasMenuInput && !large.IsVisible) ShowLargeUI(false);
    }

    public override void GetState(IWriter writer)
    {
        small.GetState(writer);
        large.GetState(writer);
    }
}
