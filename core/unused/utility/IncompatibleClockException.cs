using System;
using System.Globalization;

namespace QuenbyCore.Utility;

/// <summary>Two moments on different clocks cannot be added.</summary>
public sealed class IncompatibleClockException(Clock a, Clock b)
    : Exception(string.Format(CultureInfo.InvariantCulture, MESSAGE_FORMAT, a, b))
{
    public const string MESSAGE_FORMAT = "Clock: '{0}' is not compatible with clock: '{1}'";
}
