using System;
using Engine;

/// <summary>Base class of data that is loaded from a JSON text resource.</summary>
[Serializable]
public abstract class JSONResource
{
    public TextAsset? AssetRef { get; set; }

    public virtual void OnLoad(string path)
    {
    }

    public virtual void OnSave(string path)
    {
    }

    /// <summary>Loads the data from a text resource. Returns null if it doesn't exist.</summary>
    public static T? LoadAsResource<T>(string resourcePath) where T : JSONResource
    {
        if (Resources.Get<TextAsset>(resourcePath) is not { } text) return null;
        var record = FieldJson.Read<T>(text.Text);
        record.AssetRef = text;
        record.OnLoad(resourcePath);
        return record;
    }
}
