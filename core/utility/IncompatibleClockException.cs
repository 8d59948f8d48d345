using System;
using System.Globalization;

namespace QuenbyCore.Utility;

/// <summary>Thrown when time values of different clocks are combined.</summary>
public sealed class IncompatibleClockException(Clock a, Clock b)
    : Exception(string.Format(CultureInfo.InvariantCulture, MESSAGE_FORMAT, a, b))
{
    public const string MESSAGE_FORMAT = "Clock: '{0}' is not compatible with clock: '{1}'";
}
