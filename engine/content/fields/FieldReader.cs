/*
 * Fills an existing object from a JSON object by matching property names to the serialized fields
 * that Fields.Of returns. Fill passes each matching property to TryReadField, which handles nulls,
 * lists and packed lists, and TryRead converts a single value, calling Fill again for nested plain
 * objects. These calls share the path list: an entry is added before a value is read and removed
 * afterwards, so that Report can name the place. An exception that escapes leaves entries behind,
 * so the reader can't be used again after one.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>Sets the serialized fields of objects from JSON. An invalid value is reported and leaves the field unchanged.</summary>
/// <param name="report">Called with the path of the field and a description of the problem.</param>
/// <param name="findReference">Resolves references. If null, fields with references are left unchanged.</param>
internal sealed class FieldReader(Action<string, string> report, FindReference? findReference = null)
{
    // The current position as field names and list indices. Converted to text only for error messages.
    private readonly List<(string? Name, int Index)> path = [];

    public void Fill(object holder, JsonElement json)
    {
        // With the wrong kind of value nothing is set, and AfterReading isn't called either.
        if (json.ValueKind != JsonValueKind.Object)
        {
            Report($"expected an object, found {Describe(json)}");
            return;
        }

        var fields = Fields.Of(holder.GetType());
        var next = 0;
        foreach (var property in json.EnumerateObject())
        {
            // With the fields a, b, c and the properties a, c, the property c is first compared
            // with b, then found by the search at index 2. Properties without a field are skipped
            // silently, and of two properties with the same name the later one wins.
            var index = IndexOf(fields, property, next);
            if (index < 0) continue;
            next = index + 1;
            var field = fields[index];
            // This check has to come first, because TryRead calls findReference without testing it
            // for null.
            if (field.Kind == FieldKind.Reference && findReference is null) continue;
            path.Add((field.Name, 0));
            if (TryReadField(field, holder, property.Value, out var value)) field.Info.SetValue(holder, value);
            path.RemoveAt(path.Count - 1);
        }

        (holder as IFieldCallbacks)?.AfterReading();
    }

    private bool TryReadField(SerializedField field, object holder, JsonElement json, out object? value)
    {
        // Returning true with a null value makes Fill assign null, which without findReference
        // happens even to required fields. A null for a value type such as int passes this check
        // and is reported further down.
        value = null;
        // A null in the content must not replace a required value.
        if (json.ValueKind == JsonValueKind.Null && !field.Type.IsValueType) return field.MayBeAbsent || findReference is null;
        if (!field.IsCollection)
        {
            // A plain value is filled in place, so that fields missing from the JSON keep their
            // values. For a struct, GetValue returns a boxed copy, which only takes effect when
            // Fill sets it back into the holder.
            var present = field.Kind == FieldKind.Plain ? field.Info.GetValue(holder) : null;
            return TryRead(field.Kind, field.Type, json, present, out value);
        }

        if (json.ValueKind == JsonValueKind.String && PackedArray.IsPackable(field.ElementType)) return TryUnpack(field, json, out value);
        if (json.ValueKind != JsonValueKind.Array)
        {
            Report($"expected a list, found {Describe(json)}");
            return false;
        }

        // Entries start as the default of the element type: the JSON [1, "x", 3] for an int array
        // reports the entry [1] and gives 1, 0, 3.
        var array = Array.CreateInstance(field.ElementType, json.GetArrayLength());
        var index = 0;
        foreach (var element in json.EnumerateArray())
        {
            // An invalid entry stays empty, so that the indices of the other entries don't change.
            path.Add((null, index));
            if (TryRead(field.Kind, field.ElementType, element, null, out var entry) && entry is not null) array.SetValue(entry, index);
            path.RemoveAt(path.Count - 1);
            index++;
        }

        // The array becomes the single constructor argument of the list type.
        value = field.Type.IsArray ? array : Activator.CreateInstance(field.Type, array);
        return true;
    }

    /// <summary>
    /// Returns the index of a field by its name. The expected index is tried first, because the fields are usually in the order in which
    /// they were written.
    /// </summary>
    private static int IndexOf(SerializedField[] fields, JsonProperty property, int expected)
    {
        if (expected < fields.Length && property.NameEquals(fields[expected].Name)) return expected;
        for (var i = 0; i < fields.Length; i++)
            if (property.NameEquals(fields[i].Name)) return i;
        return -1;
    }

    private bool TryUnpack(SerializedField field, JsonElement json, out object? value)
    {
        // Invalid Base64 and bytes that can't be unpacked both end as null, so one report covers
        // them and the field keeps its value.
        value = json.TryGetBytesFromBase64(out var bytes) ? PackedArray.Unpack(bytes, field.ElementType) : null;
        if (value is null) Report("the list isn't valid Base64 text or its last element is incomplete");
        else if (!field.Type.IsArray) value = Activator.CreateInstance(field.Type, value);
        return value is not null;
    }

    private bool TryRead(FieldKind kind, Type type, JsonElement json, object? present, out object? value)
    {
        value = null;
        switch (kind)
        {
            case FieldKind.Reference:
                if (json.ValueKind == JsonValueKind.Null) return true;
                // A reference that can't be resolved still returns true, so the field is set to
                // null instead of keeping its old target.
                value = findReference!(json, type, out var problem);
                if (problem is not null) Report(problem);
                return true;
            case FieldKind.Plain:
                // Reached for null entries of a list, which stay null. A null for a struct goes on
                // to Fill, which reports it.
                if (json.ValueKind == JsonValueKind.Null && !type.IsValueType) return true;
                // List entries have no present value, so each gets a new object.
                value = present ?? Create(type);
                Fill(value, json);
                return true;
            case FieldKind.Text:
                if (json.ValueKind == JsonValueKind.Null) return true;
                if (json.ValueKind == JsonValueKind.String) value = json.GetString();
                else Report($"expected a string, found {Describe(json)}");
                return value is not null;
            default:
                // Enums are read as their underlying type, so 300 is refused for an enum based on
                // byte. Numbers without a named member are accepted.
                value = ReadNumber(type.IsEnum ? Enum.GetUnderlyingType(type) : type, json);
                if (value is null) Report($"expected {Expected(type)}, found {Describe(json)}");
                else if (type.IsEnum) value = Enum.ToObject(type, value);
                return value is not null;
        }
    }

    private object Create(Type type)
    {
        var created = Fields.Create(type);
        // Must run before the JSON is applied, so that strings and lists the document doesn't
        // mention end up empty instead of null.
        if (findReference is not null) AbsentFields.Fill(created);
        return created;
    }

    private void Report(string problem)
    {
        // The entries items, index 2 and name give "items[2].name". A problem with the outermost
        // value gives an empty path.
        var text = new StringBuilder();
        foreach (var (name, index) in path)
        {
            if (name is null) text.Append(CultureInfo.InvariantCulture, $"[{index}]");
            else text.Append(text.Length > 0 ? "." : "").Append(name);
        }

        report(text.ToString(), problem);
    }

    private static object? ReadNumber(Type type, JsonElement json)
    {
        if (type == typeof(bool)) return json.ValueKind is JsonValueKind.True or JsonValueKind.False ? json.GetBoolean() : null;
        if (type == typeof(float)) return json.ValueKind == JsonValueKind.Number ? json.GetSingle() : (float?)NotFinite(json);
        if (type == typeof(double)) return json.ValueKind == JsonValueKind.Number ? json.GetDouble() : NotFinite(json);
        if (json.ValueKind != JsonValueKind.Number) return null;
        // Fails for fractions such as 1.5 and for numbers out of range, such as 3000000000; null
        // makes TryRead report them.
        if (type == typeof(int)) return json.TryGetInt32(out var integer) ? integer : null;
        // Read separately, because the upper half of the ulong range doesn't fit into the long
        // used below.
        if (type == typeof(ulong)) return json.TryGetUInt64(out var large) ? large : null;
        // The remaining integer types are narrowed from a long. A value that doesn't fit, such as
        // 300 for a byte or 70000 for a char, throws an OverflowException and becomes null.
        if (!json.TryGetInt64(out var number)) return null;
        try
        {
            // Characters are stored as numbers, and .NET can only convert an integer to a character.
            return type == typeof(char) ? checked((char)number) : Convert.ChangeType(number, type, CultureInfo.InvariantCulture);
        }
        catch (OverflowException)
        {
            return null;
        }
    }

    /// <summary>
    /// JSON has no number literals for these values, so they are stored as the texts that
    /// FieldWriter produces. The comparison is case-sensitive.
    /// </summary>
    private static double? NotFinite(JsonElement json)
    {
        if (json.ValueKind != JsonValueKind.String) return null;
        if (json.ValueEquals("Infinity")) return double.PositiveInfinity;
        if (json.ValueEquals("-Infinity")) return double.NegativeInfinity;
        return json.ValueEquals("NaN") ? double.NaN : null;
    }

    private static string Expected(Type type) =>
        type == typeof(bool) ? "a truth value" : type == typeof(float) || type == typeof(double)
            ? "a number" : $"a whole number ({type.Name})";

    private static string Describe(JsonElement json) => json.ValueKind switch
    {
        JsonValueKind.Object => "an object",
        JsonValueKind.Array => "a list",
        JsonValueKind.String => $"the text \"{json}\"",
        JsonValueKind.Null => "nothing",
        _ => json.ToString(),
    };
}
