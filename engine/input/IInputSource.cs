namespace Engine;

/// <summary>Where raw input comes from: the machine's devices, or a test's script.</summary>
public interface IInputSource
{
}
