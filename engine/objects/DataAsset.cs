using System;

namespace Engine;

/// <summary>Authored data that lives outside every scene and is shared by whoever refers to it.</summary>
public abstract class DataAsset : EngineObject
{
    /// <summary>Called once the fields are filled.</summary>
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
