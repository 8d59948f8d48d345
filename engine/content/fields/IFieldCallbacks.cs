namespace Engine;

/// <summary>Implemented by classes whose serialized fields differ from the data they use at runtime.</summary>
public interface IFieldCallbacks
{
    /// <summary>Called before the fields are written. Outer objects are notified before the objects they contain.</summary>
    void BeforeWriting();

    /// <summary>Called after the fields are read. Contained objects are notified before the outer object.</summary>
    void AfterReading();
}
