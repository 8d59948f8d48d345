using System.Text;

namespace QuenbyCore.Utility;

/// <summary>An object that can check its own configuration.</summary>
public interface IErrorCheck
{
    /// <summary>Appends a line for each problem. Returns null if the builder is null and there is no problem.</summary>
    StringBuilder? ErrorCheck(StringBuilder? builder);
}
