namespace Engine;

/// <summary>Input written by a test, frame by frame; it enters where real events enter.</summary>
public sealed class FakeInput : IInputSource
{
}
