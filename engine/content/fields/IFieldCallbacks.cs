namespace Engine;

/// <summary>Implemented by classes whose serialized fields differ from the data they use at runtime.</summary>
public interface IFieldCallbacks
{
    /// <summary>Called before the fields are written, for outer objects before those they contain.</summary>
    void BeforeWriting();

    /// <summary>Called after the fields have been read. If the object contains other objects, their methods are called first.</summary>
    void AfterReading();
}
