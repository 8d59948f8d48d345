using System;
using Engine;
using QuenbyCore.State;

namespace QuenbyCore.Rendering;

/// <summary>Gives access to the materials of a renderer and saves those that have been changed.</summary>
public abstract class MaterialCollection : IMaterialCollection, IState
{
    private const byte End = 255;

    private MaterialWrapper?[]? materials;

    /// <summary>Whether the materials have been accessed yet.</summary>
    public bool Initialized => materials is not null;

    public int Count => Materials.Length;

    public IMaterial this[int index] => WrapperAt(index);

    protected abstract int AllocationCount { get; }

    private MaterialWrapper?[] Materials => materials ??= new MaterialWrapper?[AllocationCount];

    public abstract string? GetName(int index);

    protected abstract MaterialWrapper CreateMaterialWrapper(int index);

    /// <summary>Restores the original shader values of all changed materials.</summary>
    public void SetDefaultState()
    {
        foreach (var material in materials ?? []) material?.SetDefaultState();
    }

    public void GetState(IWriter writer)
    {
        if (Count == 0) return;
        for (var i = 0; i < Count; i++)
        {
            if (Materials[i] is not { } material) continue;
            writer.WriteByte(i);
            material.GetState(writer);
        }

        writer.Write(End);
    }

    /// <summary>Materials that the state doesn't contain are unchanged.</summary>
    public void SetState(IReader reader)
    {
        if (Count == 0) return;
        var index = End;
        for (var next = 0; next < Count; next++)
        {
            index = reader.ReadByte();
            for (; next < Math.Min(index, Count); next++) Materials[next]?.SetDefaultState();
            if (next < Count) WrapperAt(next).SetState(reader);
        }

        if (index != End && reader.ReadByte() != End) EngineLog.Error("Unexpected value for index.");
    }

    private MaterialWrapper WrapperAt(int index) => Materials[index] ??= CreateMaterialWrapper(index);
}
