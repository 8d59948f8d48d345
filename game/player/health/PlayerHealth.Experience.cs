using System;
using QuenbyCore.Utility;

/// <summary>Baubles that the player collects, and the additional hearts that they give.</summary>
public sealed partial class PlayerHealth
{
    /// <summary>The number of baubles for each additional heart.</summary>
    public int[] XPNeededAtLevel = new int[9];

    private readonly SafeAction<int> maxHealthChanged = new();
    private readonly SafeAction<int> baublesChanged = new();
    private readonly SafeAction<int> baublesNeededChanged = new();
    private int xp;

    public event Action<int> MaxHealthChanged
    {
        add => maxHealthChanged.Subscribe(value);
        remove => maxHealthChanged.Unsubscribe(value);
    }

    public event Action<int> BaublesChanged
    {
        add => baublesChanged.Subscribe(value);
        remove => baublesChanged.Unsubscribe(value);
    }

    public event Action<int> BaublesNeededChanged
    {
        add => baublesNeededChanged.Subscribe(value);
        remove => baublesNeededChanged.Unsubscribe(value);
    }

    /// <summary>
    /// The number of baubles that the hero must collect for the next heart. After the last heart, a number that can't be reached.
    /// </summary>
    public int XPNeededForNextLevel
    {
        get
        {
            var gained = maxHealth - baseMaxHealth;
            return gained < XPNeededAtLevel.Length ? XPNeededAtLevel[Math.Max(gained, 0)] : int.MaxValue;
        }
    }

    public int XP
    {
        get => xp;
        set
        {
            var before = maxHealth;
            if (value > xp)
            {
                wasXPPickedUp = true;
                onXPPickup.Invoke(this, true, 0f);
            }

            xp = value;
            baublesChanged.Invoke(value);
            if (xp >= XPNeededForNextLevel)
            {
                xp -= XPNeededForNextLevel;
                maxHealth++;
                maxHealthChanged.Invoke(maxHealth);
                baublesNeededChanged.Invoke(XPNeededForNextLevel);
                wasLevelUp = true;
                onLevelUp.Invoke(this, true, 0f);
            }

            // A new heart is full from the start.
            Health += maxHealth - before;
        }
    }
}
