/*
 * Keeps one byte per story variable in an array indexed by the enum's numeric value. The static
 * methods reach this array through Instance, whose object is attached to the persistent root.
 * Saves contain only nonzero values, as pairs that SetState must read in the order in which
 * GetState writes them.
 */
using System;
using System.Linq;
using Engine;
using QuenbyCore.State;

/// <summary>Stores the story variables, which all levels share.</summary>
public sealed class VariableManager : Component, IStateClearable
{
    private static readonly Singleton<VariableManager> Single = new(perScene: false, static manager => manager.Initialize());

    /// <summary>
    /// Sized by the highest enum value, not by the number of names: a maximum of 40 gives 41
    /// elements.
    /// </summary>
    private readonly byte[] variables = new byte[Enum.GetValues<Variable>().Max(static variable => (int)variable) + 1];

    public static VariableManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;
    public static bool Exists => HasInstance;

    public static void EnsureExistence() => Single.Ensure();

    public static byte Get(Variable variable) => Instance.variables[(int)variable];

    public static void Set(Variable variable, byte value)
    {
        Instance.variables[(int)variable] = value;
        AnalyticsManager.OnVariableChanged(variable, value);
    }

    /// <summary>Writes the count of all variables that aren't 0, then the index and value of each.</summary>
    public static void GetState(IWriter writer)
    {
        var variables = Instance.variables;
        // Count and indexes take one byte each. If variable 3 is 1 and variable 7 is 5, the output
        // is 2, 3, 1, 7, 5.
        writer.Write((byte)variables.Count(static value => value != 0));
        for (var i = 0; i < variables.Length; i++)
        {
            if (variables[i] == 0) continue;
            writer.Write((byte)i);
            writer.Write(variables[i]);
        }
    }

    public static void SetState(IReader reader)
    {
        var manager = Instance;
        // Zeros are missing from the save, so old values would survive without this.
        manager.ClearState();
        // The index is evaluated before the assigned value, which matches the written order.
        for (int count = reader.ReadByte(); count > 0; count--) manager.variables[reader.ReadByte()] = reader.ReadByte();
    }

    public void ClearState() => Array.Clear(variables);

    protected override void OnStart() => Single.Claim(this, "Variable Manager");

    private void Initialize() => Transform.SetParent(ManagerRoot.PersistentRoot);
}
