/*
 * Works as a closed enumeration: the private constructor limits the instances to the static ones,
 * so they can be compared by reference. ValueOf starts from the type of a plain value, such as
 * float, whereas Type holds the setting class that wraps it, such as ConfigurationFloat. Enums
 * based on int give null, although their type code is Int32.
 */
using System;
using System.Collections.Generic;

namespace Assets.Scripts.Configuration;

public sealed class ConfigurationTypes
{
    public static readonly ConfigurationTypes BOOL = new("BOOL", typeof(ConfigurationBool));
    public static readonly ConfigurationTypes INT = new("INT", typeof(ConfigurationInt));
    public static readonly ConfigurationTypes FLOAT = new("FLOAT", typeof(ConfigurationFloat));
    public static readonly ConfigurationTypes DOUBLE = new("DOUBLE", typeof(ConfigurationDouble));
    public static readonly ConfigurationTypes STRING = new("STRING", typeof(ConfigurationString));

    private ConfigurationTypes(string name, Type type)
    {
        Name = name;
        Type = type;
    }

    /// <summary>
    /// A new entry must be added here and to ValueOf as well.
    /// </summary>
    public static IEnumerable<ConfigurationTypes> Values => [BOOL, INT, FLOAT, DOUBLE, STRING];
    public string Name { get; }
    public Type Type { get; }

    /// <summary>Returns the setting type that holds values of the given type, or null if there is none.</summary>
    public static ConfigurationTypes? ValueOf(Type type) => System.Type.GetTypeCode(type) switch
    {
        TypeCode.Boolean => BOOL,
        TypeCode.Int32 when !type.IsEnum => INT,
        TypeCode.Single => FLOAT,
        TypeCode.Double => DOUBLE,
        TypeCode.String => STRING,
        _ => null,
    };
}
