using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Shows the pictures that the hero finds: small as he finds them, and large to whoever stops before one.</summary>
public sealed class CollectibleUIController : ErrorLessStateBehaviour
{
    public CollectibleUI small = null!;
    public CollectibleUI large = null!;

    /// <summary>The player steers the large card, and not the hero.</summary>
    private bool hasMenuInput;

    private int openedInFrame = -1;

    public CollectibleUI Small => small;
    public CollectibleUI Large => large;

    /// <summary>For a finger that taps the picture.</summary>
    public void CloseLargeUI() => ShowLargeUI(false);

    public void ShowLargeUI(bool active) => ShowLargeUI(active, null);

    public void ShowLargeUI(bool active, Collectible? collectible)
    {
        // Whoever closes what is not open must not free a hero whom something else holds.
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
        // The press that opened it must not close it.
        var isClosed = large.IsVisible && openedInFrame != Time.FrameCount
            && (InputManager.MenuAction.Select.WasPressed || InputManager.UseKeyWentDown || InputManager.MenuAction.Back.WasPressed);
        var hasGone = hasMenuInput && !large.IsVisible;
        if (isClosed || hasGone) ShowLargeUI(false);
    }

    /// <summary>After a load he may have to find it again.</summary>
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
