/*
 * Turns a value into a pair of type name and text, and back. Of chooses plain invariant text for
 * primitives and strings and JSON for the rest, and ToObject must make the same choice through
 * IsValueTypeOrPrimitive, or stored text would be read in the wrong format. The pair itself
 * travels as JSON through ToString and FromString.
 */
using System;
using System.Globalization;
using Engine;
using QuenbyCore.Reflection;
using QuenbyCore.Utility;

namespace QuenbyCore.Persistence;

public abstract partial class MetadataBase
{
    /// <summary>A metadata entry: the name of its type and its value as text.</summary>
    [Serializable]
    public record struct Data
    {
        public string type;
        public string value;

        public Data(string type, string value)
        {
            this.type = type;
            this.value = value;
        }

        public readonly Type? Type => System.Type.GetType(type) ?? ReflectionUtility.GetType(type);

        public static Data Of(object value)
        {
            var type = value.GetType();
            var text = IsValueTypeOrPrimitive(type) ? Convert.ToString(value, CultureInfo.InvariantCulture)!
                : QuenbyJsonUtility.ToJson(value);
            // Types from the core library are stored by full name, such as "System.Int32", which
            // Type.GetType resolves without an assembly name. Other types get their name from
            // TypeLookup.
            return new Data(type.Assembly == typeof(string).Assembly ? type.FullName! : TypeLookup.NameOf(type), text);
        }

        public static Data FromString(string text) => QuenbyJsonUtility.FromJson<Data>(text);
        /// <summary>
        /// Enums and structs such as decimal aren't primitive in .NET, so they are stored as JSON.
        /// </summary>
        public static bool IsValueTypeOrPrimitive(Type type) => type.IsPrimitive || type == typeof(string);

        /// <summary>Returns the typed value. Integers are returned with 32 or 64 bits, whatever their declared type.</summary>
        public readonly object? ToObject()
        {
            var resolved = Type ?? throw new TypeLoadException($"A metadata value has an unknown type: \"{type}\".");
            if (IsValueTypeOrPrimitive(resolved)) return ConvertValue(value);
            if (!typeof(DataAsset).IsAssignableFrom(resolved)) return FieldJson.Read(value, resolved);
            // An asset is created first and then filled from the JSON, while other types are built
            // by the reader itself.
            var asset = DataAsset.Create(resolved);
            QuenbyJsonUtility.FromJsonOverwrite(value, asset);
            return asset;
        }

        /// <summary>
        /// The arms share no common type, so each result is boxed as it is and an int isn't widened
        /// to double. A byte stored as "200" comes back as the int 200.
        /// </summary>
        public readonly object ConvertValue(string text) => System.Type.GetTypeCode(Type) switch
        {
            TypeCode.Boolean => bool.Parse(text),
            TypeCode.Char or TypeCode.String => text,
            TypeCode.SByte or TypeCode.Byte or TypeCode.Int16 or TypeCode.UInt16 or TypeCode.Int32 or TypeCode.UInt32 =>
                int.Parse(text, CultureInfo.InvariantCulture),
            TypeCode.Int64 or TypeCode.UInt64 => long.Parse(text, CultureInfo.InvariantCulture),
            TypeCode.Single => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture),
            TypeCode.Double => double.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture),
            _ => throw new InvalidCastException($"The value of type \"{type}\" cannot be deserialized"),
        };

        /// <summary>Returns the entry as JSON, starting with its type.</summary>
        public override readonly string ToString() => QuenbyJsonUtility.ToJson(this);
    }
}
