namespace Engine;

/// <summary>How mixed sound leaves the machine: through a device, into nothing in real time, or stepped by a test.</summary>
public interface ISoundOutput
{
}
