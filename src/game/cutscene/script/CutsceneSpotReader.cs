/*
 * Turns the lines nested under a "spots in" setting into PlaceSpot entries of the cutscene, keyed
 * by place and name. Each line is split at its colon into a name and a description, which is
 * parsed and checked before it is stored. A FormatException from any of these steps is raised
 * within the attempt for that line.
 */
using System.Globalization;
using System.Numerics;
using actor;
using dialog;
using environment;

namespace cutscene;

/// <summary>
/// Reads the spots that a cutscene defines, such as <c>the ribbon: 534 158, looks left</c>. The numbers are drawing units from
/// the lower left corner of the place.
/// </summary>
internal static class CutsceneSpotReader
{
    private const string Looks = "looks ", Lift = "lift ", OutOfReach = "out of reach";

    public static void Read(ScriptLine heading, SceneData place, CutsceneScript cutscene, ContentScript script)
    {
        foreach (ScriptLine line in heading.Lines)
        {
            line.RejectLinesBelow(script);
            (string name, string text) = StageDirection.SplitAtColon(line.Text);
            script.Attempt(line.Number, () =>
            {
                PlaceSpot spot = Read(text);
                // A place without a layout skips this check, because null is not equal to false.
                if (!spot.isOutOfReach && place.layout?.IsReachable(spot.at) == false)
                {
                    throw new FormatException($"\"{name}\" is not walkable. If nobody walks there, write \"{OutOfReach}\" behind it");
                }
                // The first spot of a name is kept. The same name may occur again in another
                // place.
                if (!cutscene.Spots.TryAdd((place, name), spot)) throw new FormatException($"there are two spots \"{name}\"");
            });
        }
    }

    /// <exception cref="FormatException">The line has another format.</exception>
    private static PlaceSpot Read(string text)
    {
        string[] parts = text.Split(',', StringSplitOptions.TrimEntries);
        // For "534 158, looks left", parts[0] is "534 158", which gives "534" and "158". A line
        // without a colon arrives as empty text, gives one entry and is rejected.
        string[] coordinates = parts[0].Split(' ');
        if (coordinates.Length != 2) throw new FormatException($"\"{text}\" does not begin with two numbers, such as 534 158");

        FaceDirection direction = default;
        Posture posture = default;
        float lift = 0;
        bool isOutOfReach = false;
        // The parts after the numbers can have any order. A word that matches no keyword is read
        // as a posture, so a misspelled keyword is reported with the list of postures.
        foreach (string part in parts.Skip(1))
        {
            if (part == OutOfReach) isOutOfReach = true;
            else if (part.StartsWith(Looks, StringComparison.Ordinal)) direction = ReadEnum<FaceDirection>(part[Looks.Length..]);
            else if (part.StartsWith(Lift, StringComparison.Ordinal)) lift = ReadNumber(part[Lift.Length..]);
            else posture = ReadEnum<Posture>(part);
        }
        return new PlaceSpot
        {
            at = new Vector2(ReadNumber(coordinates[0]), ReadNumber(coordinates[1])),
            looks = direction,
            posture = posture,
            lift = lift,
            isOutOfReach = isOutOfReach,
        };
    }

    /// <summary>
    /// The invariant culture keeps the point as decimal separator, whatever the system's language.
    /// </summary>
    private static float ReadNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// Ignores case, so that files can write "left" for a value named Left.
    /// </summary>
    private static T ReadEnum<T>(string text) where T : struct, Enum => Enum.TryParse(text, ignoreCase: true, out T value)
        ? value
        : throw new FormatException($"\"{text}\" is none of these: {string.Join(", ", Enum.GetNames<T>())}");
}
