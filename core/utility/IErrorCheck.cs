using System.Text;

namespace QuenbyCore.Utility;

/// <summary>Something that can tell what is wrong with its set-up.</summary>
public interface IErrorCheck
{
    /// <summary>Adds a line for each problem. Nothing in, nothing out means that all is well.</summary>
    StringBuilder? ErrorCheck(StringBuilder? builder);
}
