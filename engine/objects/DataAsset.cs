using System;

namespace Engine;

/// <summary>Base class of data assets, which exist outside scenes and can be shared.</summary>
public abstract class DataAsset : EngineObject
{
    /// <summary>Called after the fields have been set.</summary>
    protected internal virtual void OnLoaded()
    {
    }

    public static T Create<T>() where T : DataAsset, new() => (T)Create(typeof(T));

    public static DataAsset Create(Type type)
    {
        var asset = (DataAsset)Activator.CreateInstance(type)!;
        AbsentFields.Fill(asset);
        asset.OnLoaded();
        return asset;
    }
}
