namespace Engine;

/// <summary>For classes that keep their working state in another form than their serialised fields.</summary>
public interface IFieldCallbacks
{
    /// <summary>Before the fields are written; the holder comes before what it holds.</summary>
    void BeforeWriting();

    /// <summary>After the fields are filled; what is held comes before its holder.</summary>
    void AfterReading();
}
