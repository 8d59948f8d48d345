using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Turns the serialised fields of objects into JSON text and back, by name.</summary>
public static class FieldJson
{
    public static string Write(object value, bool indented = false) => throw new NotImplementedException();

    /// <summary>A new object; what the text does not name keeps the constructor's value. Malformed text raises a <see cref="FormatException"/>.</summary>
    public static T Read<T>(string json) => (T)Read(json, typeof(T));

    public static object Read(string json, Type type) => throw new NotImplementedException();

    /// <summary>Fills the fields that the text names and leaves the others.</summary>
    public static void Fill(string json, object target) => throw new NotImplementedException();

    /// <summary>Reads any object: texts, numbers, truth values, nothing, lists and further maps.</summary>
    public static Dictionary<string, object?> ReadMap(string json) => throw new NotImplementedException();
}
